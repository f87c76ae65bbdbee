using Engine.Animation;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

public sealed partial class RunnerUIManager
{
    private const float AwardSeconds = 1.2f;

    [Child("trs_Gauge")]
    private WickGauge achiveGauge = null!;

    [Child("sp_GaugeLight")]
    private SceneObject objGaugeLight = null!;

    [Child("sp_Award")]
    private List<SceneObject> fxMedals = null!;

    [Child("trs_Hearts")]
    private SceneObject objHeartPanel = null!;

    [Child("sp_Heart")]
    private List<Image> hearts = null!;

    private List<SceneObject> txt_Target = null!;
    private SceneObject trs_Coins = null!;
    private Label txt_Coins = null!;
    private Moment _awarded;
    private int _count;

    /// <summary>The medals earned so far, which are never taken back.</summary>
    public int currentMedalIndex { get; private set; }

    public int currentHeartCount { get; private set; }

    private bool CountsSectors => gameMode is E_Mode.Normal or E_Mode.Escape;

    private int[] Targets => data.GetTargetCount(gameMode);

    /// <summary>Awards every medal whose target the count has passed; to reach it is not enough.</summary>
    public void ProgressAchieveCount(RunnerIAdapter adapter)
    {
        if (adapter.GetCurrentTargetCount() is var count && count != _count)
        {
            txt_Coins.SetNumber(_count = count);
            txt_Coins.PlayHit();
        }

        while (currentMedalIndex < Targets.Length && _count > Targets.SumTo(currentMedalIndex))
        {
            _awarded = Moment.Now;
            fxMedals[currentMedalIndex].SetActive(true);
            Object.Get<Animator>()!.SetBool(WickGauge.MedalFlags[currentMedalIndex], true);
            RunnerSoundManager.PlaySound(UI_Medal, semitones: 2 * currentMedalIndex++);
            MiniGameRound.Reach(currentMedalIndex);
        }
    }

    private void PlaceMedals()
    {
        for (var medal = 0; medal < Targets.Length; medal++)
        {
            achiveGauge.PlaceMedal(medal, (float)Targets.SumTo(medal) / Targets.Sum(), target: Targets.SumTo(medal) + 1);
            txt_Target[medal].SetActive(gameMode == E_Mode.Collect);
        }
    }

    private void ShowProgress()
    {
        // The fill takes the whole of a sector to reach that sector's count, and so arrives at a medal just when that is won.
        var shown = CountsSectors && _count > 0 ? _count - 1 + RunnerMapManager.Instance.sectorScroller.SectorShare : _count;

        achiveGauge.Share = shown / Targets.Sum();
        objGaugeLight.SetActive(achiveGauge.IsFullEnoughForLight);

        if (_awarded.Age > AwardSeconds)
            fxMedals.ForEach(static effect => effect.SetActive(false));
    }

    /// <summary>Lights or puts out at most one heart.</summary>
    private void StepHearts(int lives)
    {
        var change = Math.Sign(Math.Clamp(lives, 0, hearts.Count) - currentHeartCount);

        if (change == 0)
            return;

        var heart = hearts[change > 0 ? currentHeartCount++ : --currentHeartCount];

        heart.Show(change > 0 ? "runner/hud/heart_on" : "runner/hud/heart_off");
        heart.PlayHit();

        if (change < 0)
            RunnerSoundManager.PlaySound(UI_Heart_Damage);
    }
}
