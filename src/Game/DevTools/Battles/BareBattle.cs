using Kav.Battle.Adventure;
using Kav.Battle.Scene;

namespace Kav.DevTools.Battles;

/// <summary>Fights a battle in the running loop as fast as it can: no screens, no server, no hand on the controls.</summary>
public sealed class BareBattle
{
    // Far beyond every time limit with all its skill scenes: only a battle that is stuck gets here.
    private const float LongestBattle = 1200;

    private readonly Task<BATTLE_STATE_TYPE_12> _play;
    private readonly long _firstStep = Time.Step;

    /// <summary>Sets it up in a scene of its own.</summary>
    /// <param name="config">The stage and the squad.</param>
    /// <param name="adventure">The run whose clock an adventure's node goes on with.</param>
    public BareBattle(CBattleSceneConfig config, AdventureStageModel? adventure = null)
    {
        Tables.LoadPackaged();
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);
        SceneManager.Current.Load("Battle", LoadMode.Single, static () => { });

        var stageId = Tables.CampaignAdvStageTable13.ContainsKey(config.StageId)
            ? config.StageId
            : CUserInfo.Instance.GetStageIdForBattle(config.StageId);

        Field = new BattleField(config, stageId, adventure: AdventureLeg.Of(stageId, adventure));
        _play = Field.Battle.VictoryCondition == VictoryCondition.CutEvent ? Task.FromResult(BATTLE_STATE_TYPE_12.Win) : Field.Play();
    }

    public BattleField Field { get; }

    public bool IsOver => _play.IsCompleted;

    /// <summary>Runs frames until it is decided.</summary>
    /// <param name="afterFrame">Looks at the battle after each frame.</param>
    public BattleOutcome Finish(int framesPerSecond = 60, Action<BattleManager>? afterFrame = null)
    {
        var battle = Field.Battle;

        while (!IsOver)
        {
            if (ShownSeconds > LongestBattle)
                throw new TimeoutException(
                    $"Stage {Field.Config.StageId} with seed {Field.Config.Seed} is stuck in wave {battle.WaveNumber}.");

            GameLoop.Current.Tick(1f / framesPerSecond);
            afterFrame?.Invoke(battle);
        }

        var result = _play.GetAwaiter().GetResult();
        var stars = result == BATTLE_STATE_TYPE_12.Win ? battle.CalculateCurrentStar() : 0;
        return new BattleOutcome(result, battle.singlePassedTimeSeconds, ShownSeconds, stars, [.. battle.dmgHealStatisticDic.Values]);
    }

    private float ShownSeconds => (Time.Step - _firstStep) * Time.StepSeconds;
}

/// <param name="Seconds">On the battle's clock, which stands still for skill scenes.</param>
/// <param name="ShownSeconds">As long as a player would have watched at normal speed.</param>
public sealed record BattleOutcome(BATTLE_STATE_TYPE_12 Result, float Seconds, float ShownSeconds, int Stars, HeroHealDmgSumInfo[] Heroes)
{
    public bool IsWon => Result == BATTLE_STATE_TYPE_12.Win;

    public override string ToString() => $"{(IsWon ? "win" : "lose")} {Seconds:F2} s, {Stars} stars, damage "
        + string.Join(", ", Heroes.Select(hero => $"{Tables.HeroBasicTable.Require(hero.heroId).name} {hero.givDmgSum}"));
}
