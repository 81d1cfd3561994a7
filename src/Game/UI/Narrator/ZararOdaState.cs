/*
 * ZararOdaPanel picks a template, and for some a move, by these.
 */
namespace Quillfen;

/// <summary>The narrator's poses.</summary>
public enum ZararOdaState
{
    Neutral_Idle = 0,
    Neutral_Hatsoff = 1,
    Aggressive_Idle = 2,
    Aggressive_Fist = 3,
    CTA_Idle = 4,
}
