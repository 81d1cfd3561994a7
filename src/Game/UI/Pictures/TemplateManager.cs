namespace Quillfen;

/// <summary>The templates of dialogs, cells and effects by name, as the game's own rules name them. Each is read when it is first asked for.</summary>
public sealed partial class TemplateManager : ManagerSingleton<TemplateManager>
{
    /// <summary>Null where there is none.</summary>
    public Template? GetTemplateObject(string? name, bool suppressDebugLog = false)
    {
        if (!string.IsNullOrEmpty(name) && Template.Exists(name))
            return Template.Get(name);
        if (!suppressDebugLog)
            Log.Warning($"Could not load resource \"{name}\".");
        return null;
    }

    /// <summary>The little scene of an investment, in the costume of a live event if there is one.</summary>
    public Template? GetInvestmentSprite(string investmentName) =>
        GetTemplateObject(investmentName + "_sprite" + InvestmentManager.instance.config?.investmentSpriteSuffix);
}
