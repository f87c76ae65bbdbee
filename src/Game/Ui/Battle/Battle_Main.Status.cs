using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

// How the fight stands: goal, clock, boss, odds, and what each persona's skill came to.
public sealed partial class Battle_Main
{
    private const int HurrySeconds = 30;
    private const int LastSeconds = 10;
    private const float HurryBannerSeconds = 1;
    private const float HurryPulse = 1;
    private const float LastPulse = 1.5f;
    private const float VignettePeak = 0.3f;
    private const float ReportSeconds = 2;
    private const float ReportGap = 0.5f;

    private const float Even = 0.5f;

    /// <summary>The share of its health that a side which has lost nothing counts as having.</summary>
    private const float Scratched = 0.98f;

    private static readonly string[] OddsKeys = [.. Enumerable.Range(1, 5).Select(band => $"MELIOT_ODDS_WINNING_{band:00}")];

    private readonly Queue<CharacterEntity.RuntimePersonaSkillMeasuredData> queuedPersonaUsedData = [];

    private SceneObject trs_status = null!;
    private SceneObject trs_stageInfo = null!;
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
    [Child("sp_turn")] private List<Image> _turns = [];
    private Image tex_normalPersonaThumb = null!;

    private string[] _waveTexts = [];
    private int _shownWave;
    private CharacterEntity? bossEntity;
    private int beforeRemainSecond = -1;
    private int _heldSeconds = -1;
    private float _foretold = Even;
    private bool _isLineAimed;
    private bool _isGuardUp;
    private bool _isCornered;
    private float vignetteSpd;
    private float vignetteRad;
    private float _hurryLeft;
    private float _reportLeft;

    public void ShowBossHP(CharacterEntity boss)
    {
        (bossEntity, txt_bossName.Text) = (boss, boss.Row.name);
        tex_boss.Show($"monster/{boss.Row.icon}");
        MarkTurns(boss);
    }

    public void ShowHurryUp()
    {
        (_hurryLeft, vignetteSpd) = (HurryBannerSeconds, HurryPulse);
        Sounds.Play("battle.alert");
    }

    public void ShowSuperHurryUp() => vignetteSpd = LastPulse;

    public void StopVignette()
    {
        vignetteSpd = 0;
        SetHurryVignette(false, 0);
    }

    private static void SetHurryVignette(bool isActive, float intensity) => StageLook.Current.Vignette = isActive ? intensity : 0;

    private void InitStatus()
    {
        var waves = _battle.GetWaveKey().Length;
        ShowStageTitle();
        txt_goal.Text = BattleWords.GoalOf(_battle);
        _foretold = ForetellOdds();
        trs_victoryRateRoot.speechTextGetterDelegate = static band => Sayings.Next(OddsKeys[band]);

        // The gauge is updated before this screen, and keeps its first mood for a while.
        UpdateVictoryRatio();

        _waveTexts = [.. Enumerable.Range(1, waves).Select(wave => Words.Of("BATTLE_WAVE", wave, waves))];
        txt_wave.Text = waves > 1 ? _waveTexts[0] : "";

        foreach (var cell in modeNormalHeroCellList)
            cell.Entity.OnPersonaSkillMeasuredAsObservable.Subscribe(queuedPersonaUsedData.Enqueue).AddTo(this);
    }

    /// <summary>What the bridge has said in a word. In an adventure, who has fallen no longer counts; stories are not foretold.</summary>
    private float ForetellOdds()
    {
        var fight = advStageID == None ? stageID : advStageID;
        var standing = _battle.SpawnHeroInfoArr.Select((hero, slot) => _battle.HeroBySlotList[slot] is { IsAlive: true } ? hero : null);

        return Tables.CampaignStageBattleMapTable15[fight] is { IsOnlyStory: false }
            ? BattleFormula.ForetellOdds(fight, BattleHeroFormationInput.Of([.. standing])) ?? Even
            : Even;
    }

    private void ShowStageTitle()
    {
        if (Tables.CampaignStageTable13[stageID] is not { } stage)
        {
            trs_stageInfo.SetActive(false);
            return;
        }

        txt_stageNumber.Text = stage.title3;
        txt_stageInfo.Text = Tables.CampaignAdvStageTable13[advStageID] is { } node
            ? $"{stage.title} / {node.title}"
            : $"{Tables.CampaignSpaceTable13[stage.space_id]?.title} / {stage.title}";
    }

    private void UpdateStatus()
    {
        UpdateEnemyCounterModeNormal();
        UpdateWave();
        UpdateRemainingTime();
        UpdateVictoryRatio();
        UpdateBossUI();
        UpdateVignette();
        ProcessPersonaDamage();
    }

    private void UpdateVictoryRatio()
    {
        _battle.GetAllyHPInfo(out var ours, out var oursAtMost);
        _battle.GetEnemyHPInfo(out var theirs, out var theirsAtMost);

        // The ratio calls every fight even in which one side is whole, also when the other is nearly beaten.
        var odds = BattleManager._GetVictoryRatio(
            oursAtMost, Math.Min(ours, (int)(oursAtMost * Scratched)), theirsAtMost, Math.Min(theirs, (int)(theirsAtMost * Scratched)));

        // While nobody leads, what was foretold stands: a fight that goes as it should must not look worse by the second.
        // The less the side behind has left, the smaller the lead that decides.
        var left = Math.Min((float)ours / Math.Max(oursAtMost, 1), (float)theirs / Math.Max(theirsAtMost, 1));
        var lead = Math.Abs(odds / Even - 1);
        var weight = lead > 0 ? (1 - left) * lead / (lead + left) : 0;
        trs_victoryRateRoot.ratio = float.Lerp(_foretold, odds > Even ? 1 : 0, weight);
    }

    private void UpdateEnemyCounterModeNormal()
    {
        var (done, needed) = _battle.VictoryCondition switch
        {
            VictoryCondition.TimeElapse => (_battle.singlePassedTimeSeconds, _battle.VC_TimeElapse),
            VictoryCondition.MonsterCount or VictoryCondition.MonsterIdCount =>
                (_battle.VC_CurrentMonsterKilledCnt, _battle.VC_MonsterCount),
            _ => ((float)_battle.AllEnemyCntIncludeAllWave - _battle.AllLivingEnemyCnt, (float)_battle.AllEnemyCntIncludeAllWave),
        };

        sld_monsterProgress.Value = needed > 0 ? done / needed : 1;
        var shown = (int)Math.Min(done, needed);

        if (_battle.VictoryCondition != VictoryCondition.TimeElapse)
            txt_remainingCnt.SetPair(shown, "/", (int)needed);
        else if (shown != _heldSeconds)
            txt_remainingCnt.Text = $"{CMiscFunc.SetTimeMinuteString(_heldSeconds = shown)}/{CMiscFunc.SetTimeMinuteString((int)needed)}";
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
    }

    private void UpdateVignette()
    {
        if (vignetteSpd <= 0)
            return;

        vignetteRad += vignetteSpd * Time.Delta * MathF.Tau;
        SetHurryVignette(true, MathF.Abs(VignettePeak * MathF.Sin(vignetteRad)));
    }

    private void Hurry(int remain)
    {
        txt_stageProgressInfo.Color = Theme.Current.Color("bad");

        if (IsOver)
            return;

        if (remain == HurrySeconds)
            ShowHurryUp();
        else if (remain <= LastSeconds)
            ShowSuperHurryUp();
        else
            vignetteSpd = HurryPulse;
    }

    private void UpdateBossUI()
    {
        // Its object goes back to the pool, and may come again as somebody else.
        if (bossEntity is { IsAlive: false })
            bossEntity = null;

        trs_bossInfo.SetActive(bossEntity != null);

        if (bossEntity == null)
            return;

        WarnOfBoss(bossEntity);
        sld_bossHP.Value = bossEntity.CurrentHPPerc;
        txt_bossHP.SetPair(bossEntity.CurrentHP, " / ", bossEntity.MaxHP);
    }

    // Where on its bar the boss will change its ways, for a player who plans ahead.
    private void MarkTurns(CharacterEntity boss)
    {
        var shares = boss.autoSkillArr.Concat(boss.passiveSkillList).Select(static skill => skill.dataContainer.usable_condition)
            .Where(static condition => condition is { condition: USABLE_CONDITION_TYPE.self_hp_rate })
            .Select(static condition => condition!.Condition_Value_Float).ToList();

        foreach (var (index, mark) in _turns.Index())
        {
            mark.SetActive(index < shares.Count);
            mark.Rect.AnchorMin = mark.Rect.AnchorMax = new Vector2(shares.ElementAtOrDefault(index), 0.5f);
        }
    }

    // What a boss does now decides what is worth doing against it, if somebody says so in time.
    private void WarnOfBoss(CharacterEntity boss)
    {
        var skill = boss.CurrentActiveSkillWhichPerformingNow;
        var isAiming = skill is { Row: { is_monster_indicator: true, indicator: SKILL_DATA_AREA_TYPE.rectangle } };

        // The line can be walked out of, but only by order.
        WarnOnce(ref _isLineAimed, isAiming, _battle.CanUseStrategyMode ? "BATTLE_RED_LINE" : null);
        WarnOnce(ref _isGuardUp, skill is { IsAutoSkill: true }, "BATTLE_GUARD_UP");
        WarnOnce(ref _isCornered, Array.Exists(boss.passiveSkillList, static passive => passive.IsPassiveOn), "BATTLE_CORNERED");
    }

    private void WarnOnce(ref bool wasSo, bool isSo, string? warning)
    {
        if (isSo && !wasSo && warning is not null)
        {
            trs_victoryRateRoot.Say(Words.Of(warning));
            Sounds.Play("battle.alert");
        }

        wasSo = isSo;
    }

    private void ProcessPersonaDamage()
    {
        if ((_reportLeft -= Time.Delta) <= 0 && queuedPersonaUsedData.TryDequeue(out var use) && use.damageSum + use.healSum > 0)
        {
            _reportLeft = ReportSeconds + ReportGap;
            trs_damage.SetActive(use.damageSum > 0);
            trs_healing.SetActive(use.healSum > 0);
            txt_topRightPersonaDmg.SetAmount(use.damageSum);
            txt_topRightPersonaHeal.SetAmount(use.healSum);
            tex_normalPersonaThumb.Show($"persona/{use.entity.personaDataContainer!.baseData.icon}");
        }

        trs_topRightPersonaDmg.SetActive(_reportLeft > ReportGap);
    }
}
