namespace Bandwagon.Engine;

/// <summary>One of the choices of its <see cref="Tabs"/>. It is on while it is the chosen one.</summary>
public sealed class Tab : Toggle
{
    public override bool OnKey(Key key) => (Object.GetComponentInParent<Tabs>()?.OnKey(key) ?? false) || base.OnKey(key);

    protected override void OnUse() => Object.GetComponentInParent<Tabs>()?.Choose(Object.Name);
}
