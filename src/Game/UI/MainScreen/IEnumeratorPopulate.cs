namespace Quillfen;

/// <summary>A page that fills itself once it is asked to, over several frames if it has to.</summary>
public interface IEnumeratorPopulate
{
    Steps Populate();
}
