namespace Quillfen;

/// <summary>Which of the two games is meant: the campaign or a limited-time event.</summary>
public enum GameMode
{
    /// <summary>Whichever mode is running.</summary>
    None = 0,
    Default = 1,
    UserEvent = 2,
}
