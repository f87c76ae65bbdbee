using Engine.Animation;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

// What follows a level-up, what guards its button, and the effects that a page takes back when it shows something else.
public static partial class CLabUtils
{
    private const float SecondsPerGauge = 1;
    private const float LeastGaugeSeconds = 0.25f;
    private const int LeaderEffectMilliseconds = 500;

    private static readonly Vector2 BetRateDialogSize = new(1200, 400);

    private static State Now => GameLoop.Current.Service<State>();

    /// <summary>Runs the HUD's leader gauge up to the player's, by way of full and empty if it has passed a level.</summary>
    public static void UpdateLeaderLevel(bool isLevelChange)
    {
        if (UiManager.Instance.GetMainHud() is not { } hud)
            return;

        // A quick second level-up takes the gauge over from where it is, and with it the effect that the first still owed.
        Now.OwesLeaderEffect |= isLevelChange;
        Now.GaugeRun++;
        hud.sp_LeaderLv_Gauge_2.KillTweens();
        RunLeaderGauge(hud).Forget();
    }

    /// <summary>Tells the player that a new leader level has raised the scanner's stake.</summary>
    public static void UpdateScanLevelUp(int rate)
    {
        CUserInfo.Instance.ToldScanMoreRate = rate;

        UiManager.Instance.DisplayDialog(
            GetClientString("SCAN_BET_INCREASE_TITLE"),
            BetRateNews(rate),
            BetRateDialogSize,
            GetClientString("COMMON_CONFIRM_TEXT"));
    }

    /// <summary>What a new leader level changes. It also raises the fabricator's prices, which matters to whoever has met that.</summary>
    public static string BetRateNews(int rate)
    {
        var news = ResourceBundle.GetStringTableWithStringValue("SCAN_BET_INCREASE_DESC1", $"{rate}");

        return ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.FABRICATOR)
            ? $"{news}\n{Words.Of("SCAN_BET_INCREASE_DRAWS")}"
            : news;
    }

    /// <summary>While a saved adventure waits, a growth button only asks about it, so the button's own sound stays silent.</summary>
    public static void CheckBattlePlayData(Button? button)
    {
        if (button == null)
            return;

        var isWaiting = CUserInfo.Instance.HasBattlePlayData;
        using var lease = ListPool<SoundHandler>.Rent(out var handlers);

        foreach (var handler in button.Object.AllInChildren(handlers))
            handler.Enabled = !isWaiting || handler.strAudio == "";
    }

    public static void AddAnimator(Animator animator) => Now.Animators.Add(animator);

    public static bool HasAnimator(Animator animator) => Now.Animators.Contains(animator);

    /// <summary>Plays an effect that ends at once when the page shows something else.</summary>
    public static void PlayEffect(Animator animator, string state)
    {
        if (!HasAnimator(animator))
            AddAnimator(animator);

        animator.Play(state, 0);
    }

    /// <summary>Puts every registered animator back to its start, hides every registered burst, and forgets them all.</summary>
    public static Task InitAnimation()
    {
        foreach (var animator in Now.Animators.Where(animator => animator != null))
            animator.Reset();

        foreach (var particle in Now.Particles.Where(particle => particle != null))
            particle.SetActive(false);

        Now.Animators.Clear();
        Now.Particles.Clear();
        return Task.CompletedTask;
    }

    private static async Task RunLeaderGauge(Panel_MainHud hud)
    {
        var gauge = hud.sp_LeaderLv_Gauge_2;
        var target = Math.Clamp(CUserInfo.Instance.LeaderProgress, 0, 1);

        if (target < gauge.Amount)
        {
            if (!await Fill(gauge, 1))
                return;

            gauge.Amount = 0;
        }

        if (gauge.Amount != target && !await Fill(gauge, target))
            return;

        if (Now.OwesLeaderEffect)
        {
            Now.OwesLeaderEffect = false;
            hud.trs_Effect.SetActive(true);
            await hud.Delay(LeaderEffectMilliseconds, Clock.Scaled);
            hud.trs_Effect.SetActive(false);
        }

        hud.txt_LeaderLv_2.SetAmount(CUserInfo.Instance.LeaderLevel);
    }

    /// <summary>Runs the gauge up to a target; false if a later run has taken it over.</summary>
    private static async Task<bool> Fill(Image gauge, float target)
    {
        var run = Now.GaugeRun;
        var seconds = Math.Max((target - gauge.Amount) * SecondsPerGauge, LeastGaugeSeconds);
        await gauge.Tween(gauge.Amount, target, seconds, Clock.Scaled, amount => gauge.Amount = amount, Ease.InQuad);
        return run == Now.GaugeRun;
    }

    private sealed class State
    {
        public readonly List<Animator> Animators = [];
        public readonly List<Burst> Particles = [];
        public int GaugeRun;
        public bool OwesLeaderEffect;
    }
}
