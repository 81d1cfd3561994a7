namespace Quillfen;

/// <summary>An effect by the name of its class, with its options.</summary>
public sealed class EffectConfig
{
    public string effectType = "";
    public Parameters? effectOptions;
}
