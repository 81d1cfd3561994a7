namespace Quillfen;

/// <summary>A page that fills itself over several frames; the main screen waits for it.</summary>
public interface IEnumeratorPopulate
{
    Steps Populate();
}
