namespace Quillfen;

/// <summary>The lobbies that a side brings, below its posters. A tap tells what the pictures are.</summary>
public sealed class CandidateSide : Component
{
    public string alignment = "";

    public void OnClick() =>
        ToolTipManager.instance.ShowToolTip(Object, LocalizationManager.instance.GetText("candidate_choice_lobbies_" + alignment), ToolTipAlignment.Top);
}
