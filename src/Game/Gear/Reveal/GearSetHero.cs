namespace Quillfen;

/// <summary>The candidate in a set that has just been completed.</summary>
public sealed class GearSetHero : Component, IRevealCell
{
    const float SECONDS = 0.5f;

    /// <summary>Where the candidate cheers.</summary>
    public SceneObject figurePlace = null!;
    public GearSetBanner banner = null!;

    public void Populate(GearSet set)
    {
        banner.Populate(set);
        var clothes = (EquipGearUtil.GetModel() ?? GetStandIn()).Build(figurePlace).GetComponent<EquipGearUtil>();
        if (clothes == null)
            return;
        clothes.TryOn(set.items);
        var figure = clothes.GetComponent<Figure>()!;
        (figure.FitsHat, figure.Idle) = (true, "cheer");
    }

    /// <summary>Between two campaigns there is no candidate; somebody who may become one helps out.</summary>
    static Template GetStandIn() => Template.Get("politician_" + Random.Shared.GetItems(CandidateManager.instance.config!.candidates.ToArray(), 1)[0].name);

    public void RevealIn() => RevealMotion.Appear(Object, SECONDS);

    public void RevealOut() => RevealMotion.ShrinkAway(Object, SECONDS);
}
