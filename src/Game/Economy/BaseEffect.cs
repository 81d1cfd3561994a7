namespace Quillfen;

/// <summary>One change of the rules.</summary>
public class BaseEffect
{
    public virtual string GetLocalizedDescription() => "";
}
