using Kav.Features.Scanner.Effects;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

/// <summary>One cell of the scanner's window: it glows while the reels spin, opens on a symbol, and flies away with a win.</summary>
public sealed partial class CScanSymbolAction : UiComponent
{
    public const int NoSymbol = -1;

    /// <summary>Fixed steps that a cell of the later reels waits before it opens.</summary>
    public const int BreathSteps = 10;

    /// <summary>Whether the cell is part of a win.</summary>
    public bool IconAction;

    /// <summary>Owns the opening and the flights that are under way, so that all of them end when the cell is used anew.</summary>
    private Lifetime? _doings;

    public CScanSymbolComponent areaComponent => field ??= Object.Get<CScanSymbolComponent>()!;

    private CScanIconPresenter Icon => areaComponent.IconComponent;

    private CScanSpawningPresenter Spawning => areaComponent.SpawningComponent;

    private CScanEventIconPresenter Marker => areaComponent.EventIconComponent;

    private Lifetime Doings => _doings ??= new Lifetime(this);

    /// <summary>Opens the cell, after a shake of the screen or a breath if asked. Nobody waits for it.</summary>
    /// <param name="skipIconAppear">The light goes out and the cell stays empty.</param>
    public void ProcessStart(
        int symbolID, bool shake = false, bool nextReelDelay = false, bool skipIconAppear = false, bool eventSymbol = false)
    {
        ReturnHome();
        Open().Forget();

        async Task Open()
        {
            if (shake)
                await Shake();
            else if (nextReelDelay)
                await Doings.FixedSteps(BreathSteps);

            if (skipIconAppear)
                Spawning.Disappear();
            else
                Spawning.Change();

            if (skipIconAppear || symbolID == ICON_EMPTY)
                Empty();
            else if (symbolID != NoSymbol)
                Show(symbolID, eventSymbol);
        }
    }

    public void BonusWildAppear(int symbolID)
    {
        ReturnHome();
        Icon.Play(symbolID, BonusWildAppear: true);
    }

    /// <summary>Shows the symbol if the cell is empty.</summary>
    public void Reveal(int symbolID)
    {
        if (!Icon.ActiveCheck())
            Icon.Play(symbolID, BonusWildAppear: false);
    }

    public void HitIconPlay()
    {
        IconAction = true;
        Icon.IconHit();
        Marker.PlayIconHit();
    }

    public void DisappearPlay(bool scatterHitFlag)
    {
        Icon.IconDisappear(scatterHitFlag);
        Marker.IconOff();
    }

    public void SpawningOn() => Spawning.Play();

    public void SpawningDelayOn(int delayNum) => Spawning.Delay(delayNum);

    /// <summary>Ends when the symbol has come to rest, or there is none to wait for.</summary>
    public async Task GetActiveSync()
    {
        await this.NextFrame();
        await this.Until(() => !Icon.ActiveCheck() || Icon.BonusWild || Icon.IsGone || Icon.GetCurrentPlayAnimatorCheck("idle"));
    }

    public void IconOff()
    {
        ReturnHome();
        Empty();
        Marker.IconOff();
        ScanFlight.Reset(Marker.Rect);
    }

    private void Show(int symbolID, bool isMarked)
    {
        Icon.Play(symbolID, BonusWildAppear: false);

        if (isMarked)
            Marker.PlayIconAppear();
    }

    private void Empty()
    {
        IconAction = false;
        Icon.IconAllOff();
    }

    private void ReturnHome()
    {
        _doings?.Dispose();
        _doings = null;
        ScanFlight.Reset(Rect);
        Icon.SetMaskInteraction(MaskInteraction.VisibleInsideMask);
    }

    private async Task Shake()
    {
        var screen = CScanModel.Current.ScanManager.shakePresenter;
        screen.ShakeOn();

        try
        {
            await Doings.Delay(SCAN_SCATTER_PRECURSOR, Clock.Scaled);
        }
        finally
        {
            if (screen != null)
                screen.ShakeOff();
        }
    }
}

/// <summary>The three layers of a cell.</summary>
public sealed class CScanSymbolComponent : Component
{
    public CScanIconPresenter IconComponent = null!;
    public CScanSpawningPresenter SpawningComponent = null!;
    public CScanEventIconPresenter EventIconComponent = null!;
}
