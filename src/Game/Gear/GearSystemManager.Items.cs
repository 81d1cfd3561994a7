/*
 * Changes the counts in Model.items and turns the names that boxes draw into pieces. A draw
 * changes nothing in the model; the piece counts as owned once GrantGearItems has added it, told
 * the listeners, checked the sets and saved. Copies leave through TryRemoveGearItemFromModel,
 * which RemoveGearItem and the exchange both use after making sure that one copy remains. The two
 * Try methods that add and remove a copy don't save, and neither does the exchange.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>Pieces come out of boxes, and spare ones go again.</summary>
public sealed partial class GearSystemManager
{
    /// <summary>Takes what a box gave.</summary>
    /// <param name="context">The box, for analytics.</param>
    public void GrantGearItems(List<GearComponent> items, string context)
    {
        if (items == null)
        {
            Log.Warning("Unable to grant gear item");
            return;
        }
        // The filter does the work: it runs once for each entry, in order, and adds the piece as
        // it goes. The count has already risen when the event is raised. A piece that is listed
        // twice gives two copies and two events.
        var added = items.FindAll(item =>
        {
            if (!TryAddGearItemToModel(item))
                return false;
            Track("pull", item, context);
            Events.GearItemAddedToModel(item);
            return true;
        });
        if (added.Count == 0)
            return;
        // Sets are checked when the last piece is in, so a set that needs two of them is found
        // complete. Saving comes last because the check may add to trackedSetsAfterCompletion.
        Events.GrantGearComplete(items);
        LoopGearSetsAndCheckForCompletion();
        SessionManager.instance.SaveUser();
    }

    /// <summary>One copy more.</summary>
    public bool TryAddGearItemToModel(GearComponent? item)
    {
        if (item == null || Model == null)
        {
            Log.Warning(item == null ? "Invalid geat item" : "Unable to add gear item to the current model");
            return false;
        }
        // TryGetValue has to come first, for it also sets amount, which is 0 for a piece that
        // isn't owned. New means neither owned nor in seenItems, so a piece that was seen, given
        // up and won again isn't announced.
        var isNew = !Model.items!.TryGetValue(item.name, out var amount) && !Model.seenItems!.Contains(item.name);
        Model.items[item.name] = amount + 1;
        if (isNew)
            Events.NewItemGranted();
        return true;
    }

    /// <summary>One copy less, however many there are.</summary>
    public bool TryRemoveGearItemFromModel(GearComponent? item)
    {
        // Model is tested before Owns, which would answer false without a model and so give the
        // wrong reason.
        var trouble = item == null ? "Invalid geat item"
            : Model == null ? "Unable to remove gear item to the current model"
            : !Owns(item.name) ? $"Unable to remove gear item '{item.name}' from the model. The model do NOT contains this item"
            : null;
        if (trouble != null)
        {
            Log.Warning(trouble);
            return false;
        }
        // The entry goes when the count falls from 1 to 0, so that a name in items means an owned
        // piece; TryAddGearItemToModel and TryGetGearItemsFromModel read it that way.
        // Model.equiped isn't touched, so whoever takes the last copy must see to a worn piece.
        if (--Model!.items![item!.name] < 1)
            Model.items.Remove(item.name);
        return true;
    }

    /// <summary>One copy less, but never the last one.</summary>
    public void RemoveGearItem(GearComponent? item)
    {
        if (item == null)
        {
            Log.Warning("Unable to remove gear item");
        }
        else if (GetGearItemAmount(item.name) < 2)
        {
            Log.Warning($"Unable to remove '{item.name}' gear item. You need to have more the 1 item to be able to remove");
        }
        else if (TryRemoveGearItemFromModel(item))
        {
            // Listeners already see the lower count, and what they change in the model is there
            // before the save.
            Events.GearItemRemovedFromModel(item);
            SessionManager.instance.SaveUser();
        }
    }

    /// <summary>Shows what a box gave.</summary>
    public void RevealGrantedItems(List<GearComponent>? items)
    {
        if (items == null)
            Log.Warning("Unable to show reveal dialog. Null items granted");
        else
            DialogHelper.Open<GearSystemRevealDialog>(dialog => dialog.Populate(items));
    }

    // ---- Boxes ----

    public void InitializeGearBoxes()
    {
        if (gearContent?.gearBoxes == null)
            Log.Warning("Null gear content or boxes");
        gearContent?.gearBoxes?.ForEach(box => box.InitializeBox());
    }

    public bool TryGetGearBoxByName(string? boxName, [NotNullWhen(true)] out GearBox? box)
    {
        box = gearContent?.gearBoxes?.Find(box => box.name == boxName);
        if (box == null)
        {
            Log.Warning(string.IsNullOrEmpty(boxName) ? "Invalid gear box name"
                : gearContent == null ? "Invalid gear content config file"
                : $"Can NOT find the gear box '{boxName}'");
        }
        return box != null;
    }

    /// <summary>One draw.</summary>
    public bool TryGetRandomItemFromBox(string? boxName, [NotNullWhen(true)] out GearComponent? gearItem)
    {
        // Three things can fail: finding the box, drawing a name and finding the piece of that
        // name. The caller gets null for each and has to grant the piece itself.
        gearItem = null;
        if (!TryGetGearBoxByName(boxName, out var box))
            return false;
        if (!box.TryGetRandomItemName(out var itemName))
            Log.Warning("Fail trying to get item name from gear box");
        else if (!TryGetGearItemByName(itemName, out gearItem))
            Log.Warning("Fail trying to get item from gear box");
        return gearItem != null;
    }

    /// <summary>The very piece that was on offer.</summary>
    public bool TryGetItemForTargetBox(string? itemName, [NotNullWhen(true)] out GearComponent? gearItem)
    {
        gearItem = null;
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Invalid target gear item name");
        else if (!TryGetGearItemByName(itemName, out gearItem))
            Log.Warning("Fail trying to get item from gear box");
        return gearItem != null;
    }

    // ---- The exchange ----

    /// <summary>Takes so many spare pieces of a rarity, those that the player has had longest first; too few are left alone.</summary>
    public bool TryConsumeItemsForExchange(GearExchange? exchange)
    {
        if (exchange == null || Model == null)
        {
            Log.Warning(exchange == null ? "Unable to execute exchange. Null exchange reference" : "Unable to execute exchange. Null model or items reference");
            return false;
        }
        // Lists a piece once for each copy beyond the first. With 3 of one and 2 of another, an
        // amount of 3 picks the first twice and the second once. ToList settles the choice before
        // the counts change.
        var spares = Model.items!
            .Where(owned => owned.Value > 1)
            .Select(owned => (piece: FindItem(owned.Key), count: owned.Value - 1))
            .Where(owned => owned.piece?.rarity == exchange.type)
            .SelectMany(owned => Enumerable.Repeat(owned.piece, owned.count))
            .Take(exchange.amount)
            .ToList();
        // The number is compared before anything is removed, so a shortage costs nothing. An
        // amount of 0 succeeds and takes nothing.
        return spares.Count == exchange.amount && spares.TrueForAll(TryRemoveGearItemFromModel);
    }

    // ---- Analytics ----

    static void Track(string type, GearComponent item, string? context) => AnalyticsHelper.TrackEvent(new GearAnalyticsEvents
    {
        type = type,
        gearID = item.name,
        rarity = item.rarity.ToString(),
        context = context ?? "",
    });

    static void TrackEquipedItem(GearComponent item) => Track("equip", item, "");
}
