namespace Quillfen;

/// <summary>Something that comes along or stays behind when a campaign ends, and how much of it.</summary>
public sealed class Belonging : IconAndLabelBehaviour
{
    public Text nameText = null!;

    public void Populate(Thing thing)
    {
        iconSprite = thing.icon;
        labelText = thing.sign + BigIntegerUtil.Abbreviate(thing.amount);
        nameText.Value = LocalizationManager.instance.GetText(thing.nameKey, new() { ["amount"] = thing.amount.ToString() });
    }

    /// <param name="sign">Before the amount, as "$".</param>
    public readonly record struct Thing(string icon, string nameKey, BigInteger amount, string sign = "");
}
