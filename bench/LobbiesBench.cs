using Bandwagon.Engine;
using BenchmarkDotNet.Attributes;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Bench;

/// <summary>The fullest page of lobbies at 540 x 960, on the processor alone.</summary>
public class LobbiesBench : RunningGame
{
    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(540, 960));
    readonly StageRenderer renderer = new();

    /// <summary>The whole picture, as after a scroll or a dialog.</summary>
    [Benchmark]
    public void DrawAll() => renderer.Draw(World.Current, surface.Canvas, 540, 960, everything: true);

    /// <summary>A frame of ordinary play: bars race, workers work, coins fly.</summary>
    [Benchmark]
    public void PlayFrame()
    {
        World.Current.Advance(1 / 60.0);
        renderer.Draw(World.Current, surface.Canvas, 540, 960);
    }

    protected override void Prepare()
    {
        UserManager.instance.GetUser(GameMode.None)!.selectedCandidate = new CandidateModel { alignment = AlignmentUtil.LIBERAL_ALIGNMENT };
        foreach (var lobby in InvestmentManager.instance.GetUnlockedInvestmentConfigs())
            InvestmentManager.instance.SetInvestmentAmount(lobby.name, 80);
        InvestmentsDialog.instance.PopulateInvestments();
        for (var frame = 0; frame < 300; frame++)
            World.Current.Advance(1 / 60.0);
    }
}
