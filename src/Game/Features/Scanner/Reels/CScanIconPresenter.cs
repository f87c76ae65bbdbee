using Engine.Animation;
using Kav.Features.Scanner.Effects;
using Kav.Features.Scanner.Widgets;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

/// <summary>The symbol that a cell shows.</summary>
public sealed class CScanIconPresenter : Presenter<CScanIconView>
{
    /// <summary>The highest multiplier of the first colour step, and of the second.</summary>
    public const int GREEN = 5;

    /// <inheritdoc cref="GREEN"/>
    public const int YELLOW = 10;

    private const string BonusWildName = "w_100";

    public Animator? ActiveObject { get; private set; }

    /// <summary>Whether the symbol is a wild with a multiplier.</summary>
    public bool BonusWild { get; private set; }

    /// <summary>Whether the symbol has faded, or is fading.</summary>
    public bool IsGone => GetCurrentPlayAnimatorCheck("disappear") || GetCurrentPlayAnimatorCheck("disappear_s");

    /// <summary>The colour step of a multiplier, from 0 to 3.</summary>
    public static int GetFontIndex(int multiple) => multiple switch { 1 => 0, <= GREEN => 1, <= YELLOW => 2, _ => 3 };

    /// <summary>A symbol without an icon leaves the cell empty.</summary>
    public void Play(int iconId, bool BonusWildAppear)
    {
        IconAllOff();
        BonusWild = iconId is > ICON_WILD_ID and not ICON_SCATTER_ID;

        var name = BonusWild ? BonusWildName : $"{iconId}";

        if ((ActiveObject = View.IconObjectList.Show(name)) is not { } shown)
            return;

        var step = GetFontIndex(iconId - ICON_WILD_ID);
        var isFreeScan = CScanModel.Current?.Scan_Result?.scanState.currentScanMode == MODE_TYPE_BONUS;

        if (BonusWild)
            shown.Object.InChildren<CScanMultipleController>()?.SetText(iconId - ICON_WILD_ID, step);

        shown.Play(BonusWild && isFreeScan && !BonusWildAppear ? $"change_{step}" : "appear", 0);
    }

    public void IconAllOff()
    {
        ActiveObject?.Object.SetActive(false);
        ActiveObject = null;
    }

    public void IconHit() => ActiveObject?.Play("hit", 0);

    public void IconDisappear(bool scatterHitFlag) => ActiveObject?.Play(scatterHitFlag ? "disappear_s" : "disappear");

    public bool GetCurrentPlayAnimatorCheck(string name) => ActiveObject?.IsPlaying(name) == true;

    public bool ActiveCheck() => ActiveObject != null;

    /// <summary>A symbol that is free of the window is drawn above the machine and the other cells.</summary>
    public void SetMaskInteraction(MaskInteraction value) => Object.Get<Canvas>()!.Enabled = value != MaskInteraction.VisibleInsideMask;

    protected override void OnCreated() => SetMaskInteraction(MaskInteraction.VisibleInsideMask);
}

/// <summary>A cell's icons, each named after its symbol's id.</summary>
public sealed class CScanIconView : View
{
    internal CellPictures IconObjectList => field ??= new("Icons", Object);
}
