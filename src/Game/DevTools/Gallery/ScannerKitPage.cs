using Kav.DevTools.Samples;
using Kav.Features.Scanner;
using Kav.Features.Scanner.Effects;
using Kav.Features.Scanner.Reels;
using Kav.Features.Scanner.Widgets;
using static Kav.Features.Scanner.Effects.CScanPayLinePresenter;
using static Kav.ScanRules.CScanConstans;

namespace Kav.DevTools.Gallery;

/// <summary>Plays the scanner's effects and displays that no scan uses, beat by beat.</summary>
public sealed class ScannerKitPage : Component
{
    private const int BeatsInRound = 4;

    private static readonly int[] Symbols = [3, 4, 6, 1];
    private static readonly int[] Multipliers = [1, 3, 10, 15];

    private CScanPayLinePresenter trs_Line0 = null!;
    private CScanPayLinePresenter trs_Line1 = null!;
    private CScanPayLinePresenter trs_Line2 = null!;
    private SceneObject trs_Reel = null!;
    private CScanSymbolAction trs_Cell = null!;
    private CScanIconEffectPresenter trs_Symbols = null!;
    private CScanPrecursorPresenter trs_Precursors = null!;
    private CScanWinDisplayPresenter trs_Win = null!;
    private CScanPayoutDisplayPresenter trs_Payout = null!;
    private CScanBonusResultPresenter trs_Result = null!;
    private CScanRemainCountPresenter trs_Remain = null!;
    private CScanAnimatorPresenter trs_Moods = null!;
    private CScanHistoryManager trs_History = null!;
    private CScanCargoPopPresenter trs_Cargo = null!;
    private CScanFuelController trs_Fuel = null!;
    private CScanBarEffect trs_Bar = null!;

    /// <summary>Needs the scanner's scene below it, and goes on until the page is destroyed.</summary>
    public async Task Run()
    {
        trs_Cargo.Setup();

        while (true)
        {
            trs_Result.Setup();
            trs_History.Clear();

            for (var beat = 0; beat < BeatsInRound; beat++)
            {
                ShowEffects(beat);
                ShowDisplays(beat);
                await this.DelaySeconds(0.4, Clock.Scaled);
                trs_Result.ResultPayout(beat, 250 << beat);
                await this.DelaySeconds(1.2, Clock.Scaled);
            }
        }
    }

    private void ShowEffects(int beat)
    {
        var (symbol, hop) = (Symbols[beat], new CScanReelAnimation());

        trs_Line0.SetCircle(0, symbol);
        trs_Line1.SetLine(LineName.Up, symbol);
        trs_Line1.SetCircle(1, symbol);
        trs_Line2.SetLine(LineName.Middle, symbol);
        trs_Line2.SetBridge(symbol);
        trs_Cell.BonusWildAppear(ICON_WILD_ID + Multipliers[beat]);
        hop.SPIN(trs_Reel, 0);
        hop.ReelStart().Forget();
        trs_Symbols.AllStop();
        trs_Symbols.PlayIconEffect(symbol, ScanEffectType.HIT, GAMETYPE.NORMAL);

        Action[] precursors = [trs_Precursors.PlayPrecursor, trs_Precursors.PlaySpecialPrecursor, trs_Precursors.PlayDelayPrecursor];
        Action[] moods = [trs_Moods.BGNormalEnter, trs_Moods.HitHole, trs_Moods.BGBonusEnter, () => trs_Moods.BGBonusEnd(auto: false)];
        precursors[beat % precursors.Length]();
        moods[beat]();
    }

    private void ShowDisplays(int beat)
    {
        var payout = (int)Math.Pow(37, beat + 1);

        trs_Win.WinDisplay(Symbols[beat], payout);
        trs_Payout.SetNumber(payout);
        trs_History.AddIconHistory(Symbols[beat], payout);
        trs_Result.StartAnimationPlay(beat);
        trs_Remain.Setup(new() { remainCount = BeatsInRound - beat });
        trs_Fuel.SetCount(30 * beat);
        trs_Bar.FillAmount.Value = (beat + 1f) / BeatsInRound;
        CScanModel.Current.ScanManager.SetMode(beat % 2 == 0 ? GAMETYPE.NORMAL : GAMETYPE.BONUS);
    }
}

internal sealed class ScannerKitSample : IPreview
{
    public string Key => "scanner_kit";

    public async Task Open()
    {
        await RiggedScans.EnterScanner();
        Template.Instantiate<ScannerKitPage>("ui/dev/scanner_kit", UiManager.Instance.dicCanvas[CanvasType.Panel]).Run().Forget();
    }
}
