namespace Quillfen.Tests;

/// <summary>Fills surprise boxes of the running game.</summary>
static class SurpriseContent
{
    /// <summary>Whatever was in the box, now it gives this alone.</summary>
    public static void Fill(string box, string reward)
    {
        var (boxes, items) = (SurpriseBoxesManager.instance.surpriseBoxesConfig!.surpriseBoxes, SurpriseBoxesManager.instance.surpriseItemsConfig!.surpriseItems);
        boxes.RemoveAll(known => known.name == box);
        boxes.Add(new() { name = box, items = [new() { name = "only_" + box, pullProbability = 1, prereqs = [] }] });
        items.RemoveAll(known => known.name == "only_" + box);
        items.Add(new() { name = "only_" + box, rarity = "common", rewards = [JsonUtil.Deserialize<RewardConfig>(reward)!] });
    }
}
