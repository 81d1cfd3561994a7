/*
 * Turns the effects of a politician's card into text for the player. GetPoliticianItemEffectTypes
 * flattens them into keys, and LocalizePoliticianItemEffectDescription goes by how many keys there
 * are: none gives an empty text, one picks a ready text, and more lead to a sentence put together
 * from an action, the lobby names and an aspect. Nothing here changes the state of ItemManager.
 */
namespace Quillfen;

/// <summary>The texts of politicians' cards, whose effects are about lobbies.</summary>
public sealed partial class ItemManager
{
    const string SPEED = "MultiplyInvestmentSpeed";
    const string BONUS = "MultiplyInvestmentBonus";

    /// <summary>The effects of a card, each with the lobby that it is about; null for a card without effects.</summary>
    public List<string>? GetPoliticianItemEffectTypes(ItemConfig item)
    {
        if (item.effects == null)
            return null;
        var types = new List<string>();
        foreach (var effect in item.effects.Where(effect => effect?.effectType != null))
        {
            // The single "investment" is asked for before the list. A speed effect whose
            // "investments" are A and B gives two keys, "MultiplyInvestmentSpeed_A" and
            // "MultiplyInvestmentSpeed_B"; other types go in bare, without a lobby.
            if (effect.effectType is not (SPEED or BONUS))
                types.Add(effect.effectType);
            else if (effect.effectOptions.Written("investment") is { } investment)
                types.Add(effect.effectType + "_" + investment);
            else if (InvestmentsOf(effect) is { } investments)
                types.AddRange(investments.Select(name => effect.effectType + "_" + name));
            else
                Log.Info("Can't get the investments");
        }
        return types;
    }

    /// <summary>
    /// Reads only the list "investments". Without one the answer is an empty list, not null, so
    /// callers can join or count it unchecked.
    /// </summary>
    public List<string> GetAffectedInvestmentsLocalizedNames(EffectConfig effectConfig)
    {
        if (InvestmentsOf(effectConfig) is { } investments)
            return [.. investments.Select(InvestmentManager.instance.GetLocalizedName)];
        Log.Info("This effect config has no investments field in config. Null return.");
        return [];
    }

    public string GetLocalizedLobbyEffectAction(string? effectType) => LobbyEffectText("politician_effect_action_", effectType);

    public string GetLocalizedLobbyEffectAspect(string? effectType) => LobbyEffectText("politician_effect_lobby_aspect_", effectType);

    /// <summary>"Raises Yard Signs and Local Radio income".</summary>
    public string LocalizePoliticianItemEffectDescription(ItemConfig item)
    {
        switch (GetPoliticianItemEffectTypes(item))
        {
            case null:
                return "";
            case []:
                Log.Info("No item effect types detected");
                return "";
            // Counts keys, not effects: one effect on two lobbies has two keys and goes on to the
            // sentence below. The text's key ends with the lobby where there is one.
            case [var only]:
                return LocalizationManager.instance.GetText("politician_effect_desc_" + only);
        }
        var description = "";
        foreach (var effect in item.effects!.Where(effect => effect?.effectType != null))
        {
            if (effect.effectType is not (SPEED or BONUS))
            {
                Log.Error("Invalid effect type");
                continue;
            }
            // Empty when the effect has no list of lobbies; the sentence then leaves out the names
            // together with their space.
            var names = JoinNames(GetAffectedInvestmentsLocalizedNames(effect));
            description = GetLocalizedLobbyEffectAction(SPEED) + (names == "" ? "" : " " + names) + " " + GetLocalizedLobbyEffectAspect(effect.effectType);
        }
        return description;
    }

    /// <summary>
    /// Takes the bare effect type. A key with a lobby at its end, as GetPoliticianItemEffectTypes
    /// makes them, matches neither constant and gives an empty text with a warning, as null does.
    /// </summary>
    static string LobbyEffectText(string prefix, string? effectType)
    {
        if (effectType is SPEED or BONUS)
            return LocalizationManager.instance.GetText(prefix + effectType);
        if (effectType == "")
            Log.Error("Null or empty effect type argument");
        else
            Log.Warning("Invalid effect type argument");
        return "";
    }

    /// <summary>
    /// Both readers of the list come through here and take null to mean that the effect has none.
    /// </summary>
    static List<string>? InvestmentsOf(EffectConfig effect) => effect.effectOptions.Texts("investments");

    /// <summary>"A", "A and B", "A, B and C".</summary>
    static string JoinNames(List<string> names) =>
        names.Count < 2 ? string.Concat(names) : string.Join(", ", names.SkipLast(1)) + " and " + names[^1];
}
