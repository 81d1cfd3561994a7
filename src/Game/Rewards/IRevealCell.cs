namespace Quillfen;

/// <summary>A cell on the stage of a <see cref="RevealDialog"/>. It is there from the beginning, but too small to be seen.</summary>
public interface IRevealCell
{
    void RevealIn();

    void RevealOut();
}
