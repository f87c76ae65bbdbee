using Engine.Graphics;
using Kav.DevTools;
using Kav.Features.Scanner.Effects;
using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Game.Tests.Scanner;

/// <summary>What the scanner can do beyond what a scan asks of it.</summary>
public sealed class SpareEffectTests
{
    [Fact]
    public void A_line_is_drawn_over_its_own_cells_and_no_others()
    {
        using var visit = new ScannerVisit();
        visit.Start(ScanKind.Three);
        visit.AwaitIdle();
        var reels = visit.Model.ScanReelManager;
        visit.Pilot.Finish(Task.WhenAll(reels.Reels.Select(reel => reel.PlayReelAnimation(missFlag: false))));

        visit.Pilot.Finish(reels.DrawHitLine());

        var drawn = reels.Reels.SelectMany(reel => reel.View.PayBox.Index()
            .Where(box => box.Item.ActiveBox is { Object.ActiveSelf: true } && reel.View.SymbolActions[box.Index].IconAction)
            .Select(box => (reel.View.ReelIndex, box.Index)));
        Assert.Equal(visit.Model.Scan_Result!.linePayouts.Single().position.Index(), drawn);
    }

    [Fact]
    public void The_scene_can_spin_a_simulator_of_its_own_and_only_logs_the_result()
    {
        using var visit = new ScannerVisit();
        var (scene, amounts) = (visit.Model.ScanManager, visit.PlayersAmounts);

        visit.Pilot.Finish(scene.Init2());
        scene.OnClickScan();

        Assert.Contains(visit.Log.Entries, entry => entry.Message.Contains(nameof(NextScan_Reel.stopIndex), StringComparison.Ordinal));
        Assert.Equal(amounts, visit.PlayersAmounts);
    }

    [Fact]
    public void Every_symbol_of_the_built_in_strips_has_a_picture()
    {
        using var visit = new ScannerVisit();
        var icon = visit.Model.ScanReelManager.Reels[0].View.SymbolActions[0].areaComponent.IconComponent;

        foreach (var symbol in Enumerable.Range(0, 5).SelectMany(set => Enumerable.Range(0, 5).SelectMany(reel => GetReel(set, reel)!)))
        {
            icon.Play(symbol, BonusWildAppear: true);
            Assert.True(icon.ActiveCheck(), $"{symbol} has none");
        }

        Assert.Equal((null, ICON_EMPTY), (GetReel(5, 0), GetReelIconId(-1, 0, 0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_decoration_repeats_a_clip_only_if_asked(bool loop)
    {
        using var game = new HeadlessGame();
        var figure = Figure.Create("figure/linstock");
        var (clip, ends) = (figure.Model!.Clips.Values.First(clip => !clip.Loops), 0);
        var decoration = figure.Object.Add(new CScanSkeleton { skeletonAnimation = figure });

        figure.Completed += _ => ends++;
        decoration.PlayAnimation(clip.Name, loop);
        game.Pilot.Run(clip.Length * 2.5f);

        Assert.Equal(loop ? 2 : 1, ends);
    }
}
