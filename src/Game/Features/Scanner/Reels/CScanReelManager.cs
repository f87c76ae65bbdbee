using Kav.Features.Scanner.Effects;
using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

/// <summary>Plays the model's result on the five reels, as sequences whose waits count fixed steps.</summary>
public sealed partial class CScanReelManager : Component
{
    /// <summary>Symbol ids by rank: the first of them that has hit gives the portal its colour.</summary>
    public int[] HitPriority = [22, 6, 2, 4, 3, 9, 1];

    public CScanReelPresenter[] Reels = [];
    public SceneObject BigHitContainer = null!;

    /// <summary>Fixed steps between two cells of the first two reels.</summary>
    public int firstTwoReelIconGap = 2;

    private const int NoColor = -1;
    private const int MiddleReel = 2;
    private const int ShuffleGapMilliseconds = 30;

    private SceneObject m_SpinSound = null!;

    public CScanBigHitIconPresenter BigHitIconPresenter { get; private set; } = null!;

    /// <summary>The symbol of the line that is being paid; 0 before the first line of a scan.</summary>
    public int currentHitSymbolId { get; private set; }

    public bool HasBigHit => Lines.Any(line => line.hitCount > 3);

    public bool HasTwoHitSymbol => Shared.Any(symbol => symbol is not (ICON_EMPTY or ICON_SCATTER_ID));

    private static NextScan_Result Played => CScanModel.Current.Scan_Result!;

    private static NextScan_LinePayout[] Lines => Played.linePayouts;

    private static CScanManager Stage => CScanModel.Current.ScanManager;

    /// <summary>The symbols that the first two reels both show.</summary>
    private static IEnumerable<int> Shared => Played.reels[0].playlines.Intersect(Played.reels[1].playlines);

    public void InitUI()
    {
        BigHitIconPresenter = ScanTemplates.Make<CScanBigHitIconPresenter>("BigHitEffect", BigHitContainer);
        OnEveryReel(reel => reel.Setup());
    }

    public int GetTwoHitSymbolColorIndex() => HitPriority.FirstOrDefault(Shared.Contains, NoColor);

    public int GetHitSymbolColorIndex(int hitCount) =>
        HitPriority.FirstOrDefault(symbol => Lines.Any(line => line.symbolId == symbol && line.hitCount >= hitCount), NoColor);

    public void AllSpawningOn()
    {
        StartSpinning();
        OnEveryReel(reel => reel.AllSpawningOn());
    }

    /// <summary>Lights the fifteen cells one at a time, in random order.</summary>
    public async Task ShuffleSpawningOn()
    {
        var cells = Reels.SelectMany(reel => Enumerable.Range(0, ScanSpaceSimulator.RowCount), (reel, row) => (reel, row)).ToList();
        Dice.Effects.Shuffle(cells);
        StartSpinning();

        foreach (var (reel, row) in cells)
        {
            reel.SpawningOn(row);
            await this.Delay(ShuffleGapMilliseconds, Clock.Scaled);
        }
    }

    public async Task ScanPlay()
    {
        AllIconOff();
        AllPayLineOff();
        await IconAppearAndLineDraw3();
        m_SpinSound.SetActive(false);
        await this.FixedSteps(30);
    }

    /// <summary>Clears the window, but for the scatters that are still to be paid.</summary>
    public void EffectObjectOff()
    {
        m_SpinSound.SetActive(false);
        AllIconOffWithOutScatter();
        BigHitIconPresenter.ResetEffect();
        AllPayLineOff();
        Stage.portalAction.PlayPortalDisappear();

        if (HasBigHit)
            Stage.portalBigHitAction.SetTrigger("disappear");
    }

    public void AllIconOff() => OnEveryReel(reel => reel.ReelIconOff());

    public void AllIconOffWithOutScatter() => OnEveryReel(reel => reel.ReelIconOffWithOutScatter());

    public void AllPayLineOff() => OnEveryReel(reel => reel.ReelPayLineOff());

    public void ResetReelSound() => OnEveryReel(reel => reel.DelaySound(false));

    private void StartSpinning()
    {
        m_SpinSound.SetActive(true);
        Stage.winDisplay.Spin();
    }

    private void OnEveryReel(Action<CScanReelPresenter> act) => Array.ForEach(Reels, act);

    private void OnReels(Range reels, Action<CScanReelPresenter> act) => Array.ForEach(Reels[reels], act);
}
