using Bandwagon.Platform;

namespace Quillfen;

/// <summary>What the sponsors have. Every film is a template of its own, built upon AdScene.</summary>
public sealed class AdSponsorsConfig
{
    public List<string> films = [];

    /// <summary>What the wall of offers has every day.</summary>
    public List<AdOfferConfig> offers = [];
}

public sealed class AdOfferConfig
{
    public string name = "";

    /// <summary>So many in a row.</summary>
    public int films;
    public int gold;

    public AdOffer ToOffer() => new(name, films, gold);
}
