using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class EffectContentTests
{
    /// <summary>Whatever feature a config belongs to: its effects exist, their options can be read, and players can read what they do.</summary>
    [Fact]
    public void Every_effect_in_content_can_be_made_and_described()
    {
        using var game = new HeadlessGame().Start();
        var problems = new List<string>();
        foreach (var file in AssetFiles.List("data", "*.json"))
        {
            foreach (var config in FindEffects(JsonNode.Parse(AssetFiles.ReadText(file)!)))
            {
                using var log = new LogCapture();
                var effect = BaseEffect.CreateEffect(config.effectType, config.effectOptions, "test", 1);
                var description = effect?.GetLocalizedDescription() ?? "";
                if (log.Lines.Count > 0 || description.Contains('<') || description.Contains("{{"))
                    problems.Add($"{file}: {config.effectType}: {description} {string.Join(' ', log.Lines)}");
            }
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    static IEnumerable<EffectConfig> FindEffects(JsonNode? node) => node switch
    {
        JsonObject config when config["effectType"].Text() is { Length: > 0 } => [JsonUtil.Deserialize<EffectConfig>(config.ToJsonString())!],
        JsonObject members => members.SelectMany(member => FindEffects(member.Value)),
        JsonArray elements => elements.SelectMany(FindEffects),
        _ => [],
    };
}
