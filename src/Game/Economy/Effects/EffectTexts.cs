namespace Quillfen;

public static class EffectTexts
{
    /// <summary>What the effects do, with an empty line between them.</summary>
    public static string Describe(IEnumerable<BaseEffect?>? effects) =>
        (effects ?? []).Where(effect => effect != null).Aggregate("", (text, effect) => StringUtil.AppendWithNewLines(text, effect!.GetLocalizedDescription(), 2));
}
