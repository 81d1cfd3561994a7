using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>
/// A live event is content only, and most of it is found by the event's name: a text, picture or template X_lower_house. Where nothing general could stand in,
/// each event needs its own.
/// </summary>
public sealed class EventFilesTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly string[] m_events = [.. UserEventManager.instance.config!.templates.Select(template => template.name)];

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void What_one_event_has_under_its_name_all_have()
    {
        var names = AssetFiles.List("texts", "*.csv").Concat(AssetFiles.List("data", "Sprites*.csv")).SelectMany(Keys)
            .Concat(Sprites.Names).Concat(Files("templates")).Concat(Files("sounds")).Concat(Files("liveries")).ToHashSet();
        // How many words stand on its poster is an event's own affair.
        var templates = string.Concat(AssetFiles.List("templates", "*.ui").Select(AssetFiles.ReadText));
        var missing = from other in m_events
                      from name in names
                      where name.Contains(other) && !name.StartsWith("candidate_icon_") // Not every event has both men and women.
                          && !names.Contains(name.Replace("_" + other, "")) && !(char.IsDigit(name[^1]) && templates.Contains("$" + name))
                      from own in m_events.Select(own => name.Replace(other, own))
                      where !names.Contains(own)
                      select own;
        AssertNone(missing);
    }

    /// <summary>Also those whom the table of effects doesn't know.</summary>
    [Fact]
    public void Whoever_is_chosen_comes_on_stage_with_a_burst()
    {
        foreach (var template in UserEventManager.instance.config!.templates)
        {
            LiveEvent.Enter(m_game, template);
            m_game.ShowPage("campaign");
            m_game.Wait(1);
            CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
            m_game.Wait(0.1);
            Assert.NotNull(m_game.Find("change_liberal_politician"));
            LiveEvent.Leave(m_game);
        }
    }

    /// <summary>So whoever copies the files that are called like an event has copied it.</summary>
    [Fact]
    public void All_that_is_called_like_an_event_lies_in_its_own_files()
    {
        var strays = from own in m_events
                     from file in AssetFiles.List("texts", "*.csv").Concat(AssetFiles.List("data", "Sprites*.csv")).Concat(AssetFiles.List("sprites", "*.txt"))
                     where !file.Contains(own)
                     from key in Keys(file)
                     where key.Contains(own)
                     select $"{file}: {key}";
        AssertNone(strays);
    }

    static void AssertNone(IEnumerable<string> found)
    {
        var names = found.Distinct().Order().ToArray();
        Assert.True(names.Length == 0, string.Join('\n', names));
    }

    static IEnumerable<string> Keys(string file) => AssetFiles.ReadText(file)!.Split('\n').Select(line => line.Split(',', ' ')[0]);

    static IEnumerable<string> Files(string folder) => AssetFiles.List(folder).Select(file => Path.GetFileNameWithoutExtension(file));
}
