using Engine.Animation;
using Kav.ScanRules;

namespace Kav.Features.Scanner.Effects;

/// <summary>The large icon in the middle of the window that a win turns into, and the jackpot's swarm of fuel.</summary>
public sealed class CScanBigHitIconPresenter : Presenter<CScanBigHitIconView>
{
    private readonly Queue<UiRect> jackpotsQueue = new();
    private readonly List<UiRect> _swarm = [];
    private UiRect? activeObject;

    /// <summary>A count without an effect of its own shows the last effect again.</summary>
    public void PlayBigHitEffect(int symbolId, int hitCount)
    {
        if (Array.Find(View.m_BigHitEffects, icon => icon.SymbolId == symbolId) is not { } icon)
            return;

        activeObject = hitCount switch { 3 => icon.ThreeHitEffect, 4 => icon.FourHitEffect, 5 => icon.FiveHitEffect, _ => null }
            ?? activeObject;
        activeObject?.Object.SetActive(true);
    }

    /// <summary>Shows the tickets that scatters pay at this bet.</summary>
    public void PlayScatterHitEffect(int totalBet)
    {
        PlayBigHitEffect(CScanConstans.ICON_SCATTER_ID, 3);

        if (Tables.ScannerTicketTable[totalBet] is not { } row)
            return;

        View.txt_Tickets.Text = $"+{row.ticket}";
        activeObject?.Object.Get<Animator>()?.Play($"hit_{row.ticket}", 0);
    }

    public void HitIconMove(int symbolId)
    {
        if (activeObject == null)
            return;

        this.FlyTo(activeObject, ScanFlight.CounterOf(symbolId));
        this.ShrinkTo(activeObject, ScanFlight.LandingScale, ScanFlight.Seconds, Ease.InQuint);
    }

    public void PrepareJackpots()
    {
        while (_swarm.Count < View.maxJackpots)
        {
            _swarm.Add(Template.Copy(View.m_AnimatedJackpotTemplate, Object, active: false).Get<UiRect>()!);
            jackpotsQueue.Enqueue(_swarm[^1]);
        }
    }

    /// <summary>Throws that many icons at the fuel counter, as far as there are any that are not on their way.</summary>
    public void JackpotIconMove(int amount)
    {
        for (var launched = 0; launched < amount && jackpotsQueue.TryDequeue(out var icon); launched++)
            Launch(icon).Forget();
    }

    public void ActiveObjectOff()
    {
        if (activeObject != null)
            PutAway(activeObject);
    }

    public void ResetEffect()
    {
        foreach (var child in Object.Children.Where(child => child.ActiveSelf))
            PutAway(child.Get<UiRect>()!);
    }

    private static void PutAway(UiRect effect)
    {
        effect.Object.SetActive(false);
        ScanFlight.Reset(effect);
    }

    private async Task Launch(UiRect icon)
    {
        var (dice, seconds) = (Dice.Effects, View.GetDuration());
        var thrownTo = new Vector2(dice.Range(-View.spread, View.spread), dice.Range(-View.spread, View.spread)) * ScanFlight.Unit;

        icon.Object.SetActive(true);
        await this.Tween(Vector2.Zero, thrownTo, ScanFlight.Seconds, Clock.Scaled, place => icon.AnchoredPosition = place, Ease.OutExpo);

        _ = this.ShrinkTo(icon, ScanFlight.LandingScale, seconds, Ease.InBack);
        await this.FlyTo(icon, ScanFlight.CounterOf(CScanConstans.ICON_JACKPOT_ID), seconds, View.easeType);

        PutAway(icon);
        jackpotsQueue.Enqueue(icon);
    }
}

/// <summary>The large icons of all wins, and the settings of the jackpot's swarm.</summary>
public sealed class CScanBigHitIconView : View
{
    public BigHitIcon[] m_BigHitEffects = [];
    public SceneObject m_AnimatedJackpotTemplate = null!;
    public Label txt_Tickets = null!;
    public int maxJackpots;
    public float minAniDuration;
    public float maxAniDuration;

    /// <summary>Half the side of the square into which the swarm is thrown, in units of <see cref="ScanFlight.Unit"/>.</summary>
    public float spread;

    public Ease easeType;

    /// <summary>Seconds for one icon of the swarm to reach the counter.</summary>
    public float GetDuration() => Dice.Effects.Range(minAniDuration, maxAniDuration);
}

/// <summary>One symbol's large icons, for lines of three, four and five.</summary>
public sealed class BigHitIcon
{
    public int SymbolId;
    public UiRect? ThreeHitEffect;
    public UiRect? FourHitEffect;
    public UiRect? FiveHitEffect;
}
