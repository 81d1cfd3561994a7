namespace Quillfen;

/// <summary>What changes the rules for a while. Nothing does yet.</summary>
public sealed class EffectManager : ManagerSingleton<EffectManager>
{
    public List<BaseEffect> ApplyEffects(List<EffectConfig>? effectConfigs, string source, int count) => [];

    public void RemoveEffects(List<BaseEffect>? effects)
    {
    }
}
