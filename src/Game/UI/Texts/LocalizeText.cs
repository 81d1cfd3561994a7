namespace Quillfen;

/// <summary>Puts the text of a key into a text field when the screen is made.</summary>
public sealed class LocalizeText : Component
{
    [Missing("Could not localize textfield")]
    public Text textfield = null!;

    [Names(NameKind.TextKey)]
    public string localizationKey = "";

    protected override void OnCreate()
    {
        if (localizationKey == "")
            Log.Warning("Could not localize textfield");
        else
            textfield.Value = LocalizationManager.instance.GetText(localizationKey);
    }
}
