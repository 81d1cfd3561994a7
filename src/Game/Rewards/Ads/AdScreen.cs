/*
 * Connects the platform's LocalAds with the game's own film and wall screens. MakeAds builds a
 * LocalAds from the sponsors' config and a saved record, and gives it an AdScreen whose Play and
 * OpenWall build the screens from their templates. The class keeps no state: isOpen and TryLeave
 * look at which screen instances exist.
 */
using System.Text;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Shows what the sponsors have, over all of the game.</summary>
public sealed class AdScreen : IAdScreen
{
    /// <summary>Whether something of it lies over the game.</summary>
    public static bool isOpen => AdFilm.instance != null || AdConsentForm.instance != null || AdWall.instance != null;

    public static LocalAds MakeAds()
    {
        // Without a config an empty one is used, which means no films and no offers.
        var sponsors = ConfigManager.instance.GetConfig<AdSponsorsConfig>("config", "ad_sponsors") ?? new();
        var record = new SafeFile(DataFolder.File("sponsors"), text => LocalAds.IsRecord(Encoding.UTF8.GetString(text)));
        return new(new AdScreen(), sponsors.films, [.. sponsors.offers.Select(offer => offer.ToOffer())],
            TimeHelper.GetServerDay, record.ReadText, record.Write, MainThread.Post);
    }

    /// <summary>Leaves what lies in front, and answers whether there was anything.</summary>
    public static bool TryLeave()
    {
        // Only the first that exists is left, so a film over an open wall goes first and the wall
        // needs another call.
        Action? leave = AdFilm.instance != null ? AdFilm.instance.OnLeaveClick
            : AdConsentForm.instance != null ? AdConsentForm.instance.OnNoClick
            : AdWall.instance != null ? AdWall.instance.OnCloseClick
            : null;
        leave?.Invoke();
        return leave != null;
    }

    public void Play(IReadOnlyList<string> films, bool isForced, Action<AdEnding> ended)
    {
        // One missing template fails the whole row, and then ended hears of it before Play
        // returns.
        if (films.All(Template.Exists))
            Template.Get(nameof(AdFilm)).Build<AdFilm>().Show(films, isForced, ended);
        else
            ended(AdEnding.Failed);
    }

    public void OpenWall(LocalAds ads, Action closed) => Template.Get(nameof(AdWall)).Build<AdWall>().Show(ads, closed);
}
