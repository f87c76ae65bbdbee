using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

// How the fight stands: goal, clock, boss, odds, and what each persona's skill came to.
public sealed partial class Battle_Main
{
    private const int HurrySeconds = 30;
    private const int LastSeconds = 10;
    private const float HurryBannerSeconds = 1.5f;
    private const float VignettePeak = 0.3f;
    private const float ReportSeconds = 2;
    private const float ReportGap = 0.5f;

    private readonly Queue<CharacterEntity.RuntimePersonaSkillMeasuredData> queuedPersonaUsedData = [];

    private SceneObject trs_status = null!;
    private SceneObject trs_bossInfo = null!;
    private SceneObject trs_hurryUp = null!;
    private SceneObject trs_topRightPersonaDmg = null!;
    private SceneObject trs_damage = null!;
    private SceneObject trs_healing = null!;
    private BattleMainVictoryRateGauge trs_victoryRateRoot = null!;
    private Label txt_stageNumber = null!;
    private Label txt_stageInfo = null!;
    private Label txt_goal = null!;
    private Label txt_wave = null!;
    private Label txt_remainingCnt = null!;
    private Label txt_stageProgressInfo = null!;
    private Label txt_bossName = null!;
    private Label txt_bossHP = null!;
    private Label txt_topRightPersonaDmg = null!;
    private Label txt_topRightPersonaHeal = null!;
    private Slider sld_monsterProgress = null!;
    private Slider sld_bossHP = null!;
    private Image tex_boss = null!;
    private Image tex_normalPersonaThumb = null!;

    private string[] _waveTexts = [];
    private int _shownWave;
    private CharacterEntity? bossEntity;
    private int beforeRemainSecond = -1;
    private float vignetteSpd;
    private float vignetteRad;
    private float _hurryLeft;
    private float _reportLeft;

    public void ShowBossHP(CharacterEntity boss)
    {
        (bossEntity, txt_bossName.Text) = (boss, boss.Row.name);
        tex_boss.Show($"monster/{boss.Row.icon}");
    }

    public void StopVignette() => (vignetteSpd, StageLook.Current.Vignette) = (0, 0);

    private void InitStatus(int stageId, int advStageID)
    {
        var stage = Tables.CampaignStageTable13.Require(stageId);
        var waves = _battle.GetWaveKey().Length;

        txt_stageNumber.Text = stage.title3;
        txt_goal.Text = BattleWords.GoalOf(_battle);
        txt_stageInfo.Text = Tables.CampaignAdvStageTable13[advStageID] is { } node
            ? $"{stage.title} / {node.title}"
            : $"{Tables.CampaignSpaceTable13[stage.space_id]?.title} / {stage.title}";

        _waveTexts = [.. Enumerable.Range(1, waves).Select(wave => Tables.ClientStringTable.Get("BATTLE_WAVE", wave, waves))];
        txt_wave.Text = waves > 1 ? _waveTexts[0] : "";

        foreach (var cell in modeNormalHeroCellList)
            cell.Entity.OnPersonaSkillMeasuredAsObservable.Subscribe(queuedPersonaUsedData.Enqueue).AddTo(this);
    }

    private void UpdateStatus()
    {
        UpdateGoal();
        UpdateWave();
        UpdateRemainingTime();
        UpdateBossUI();
        UpdatePersonaReport();

        _battle.GetAllyHPInfo(out var ours, out var oursAtMost);
        _battle.GetEnemyHPInfo(out var theirs, out var theirsAtMost);
        trs_victoryRateRoot.ratio = BattleManager._GetVictoryRatio(oursAtMost, ours, theirsAtMost, theirs);
    }

    private void UpdateGoal()
    {
        var (done, needed) = _battle.VictoryCondition switch
        {
            VictoryCondition.TimeElapse => (_battle.singlePassedTimeSeconds, _battle.VC_TimeElapse),
            VictoryCondition.MonsterCount or VictoryCondition.MonsterIdCount =>
                (_battle.VC_CurrentMonsterKilledCnt, _battle.VC_MonsterCount),
            _ => ((float)_battle.AllEnemyCntIncludeAllWave - _battle.AllLivingEnemyCnt, (float)_battle.AllEnemyCntIncludeAllWave),
        };

        sld_monsterProgress.Value = needed > 0 ? done / needed : 1;
        txt_remainingCnt.SetPair((int)Math.Min(done, needed), "/", (int)needed);
    }

    private void UpdateWave()
    {
        if (_battle.WaveNumber < 2 || _battle.WaveNumber == _shownWave)
            return;

        _shownWave = _battle.WaveNumber;
        txt_wave.Text = _waveTexts[_shownWave - 1];
        txt_wave.Object.Get<UiClips>()!.Play(ClipSet.Hit);
        Sounds.Play("battle.wave");
    }

    private void UpdateRemainingTime()
    {
        var remain = _battle.BattleTimeLimitSecondsInt;

        if (remain != beforeRemainSecond)
        {
            beforeRemainSecond = remain;
            txt_stageProgressInfo.SetPair(remain / 60, ":", remain % 60, "00");

            if (remain <= HurrySeconds)
                Hurry(remain);
        }

        trs_hurryUp.SetActive((_hurryLeft -= Time.Delta) > 0);

        if (vignetteSpd > 0)
            StageLook.Current.Vignette = MathF.Abs(VignettePeak * MathF.Sin(vignetteRad += vignetteSpd * Time.Delta * MathF.Tau));
    }

    private void Hurry(int remain)
    {
        txt_stageProgressInfo.Color = Theme.Current.Color("bad");

        if (!IsPlaying)
            return;

        vignetteSpd = remain <= LastSeconds ? 1.5f : 1;

        if (remain != HurrySeconds)
            return;

        _hurryLeft = HurryBannerSeconds;
        Sounds.Play("battle.alert");
    }

    private void UpdateBossUI()
    {
        // Its object goes back to the pool, and may come again as somebody else.
        if (bossEntity is { IsAlive: false })
            bossEntity = null;

        trs_bossInfo.SetActive(bossEntity != null);

        if (bossEntity == null)
            return;

        sld_bossHP.Value = bossEntity.CurrentHPPerc;
        txt_bossHP.SetPair(bossEntity.CurrentHP, " / ", bossEntity.MaxHP);
    }

    private void UpdatePersonaReport()
    {
        if ((_reportLeft -= Time.Delta) <= 0 && queuedPersonaUsedData.TryDequeue(out var use) && use.damageSum + use.healSum > 0)
        {
            _reportLeft = ReportSeconds + ReportGap;
            trs_damage.SetActive(use.damageSum > 0);
            trs_healing.SetActive(use.healSum > 0);
            txt_topRightPersonaDmg.SetNumber(use.damageSum, "#,##0");
            txt_topRightPersonaHeal.SetNumber(use.healSum, "#,##0");
            tex_normalPersonaThumb.Show($"persona/{use.entity.personaDataContainer!.baseData.icon}");
        }

        trs_topRightPersonaDmg.SetActive(_reportLeft > ReportGap);
    }
}
