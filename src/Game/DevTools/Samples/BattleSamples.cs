/*
 * Shows the battle screens over a real battle field in which nothing is played out. Open makes the
 * field if there is none and then calls Show, where a subclass opens its own panel, popup or
 * cut-in and may read BattleManager.Instance. The field and the HUD are shared: a later sample
 * finds those of an earlier one and must not expect them fresh. The sample also serves as the
 * target of the exit buttons.
 */
using Kav.Battle.Scene;
using Kav.DevTools.Battles;
using Kav.Ui.Battle;

namespace Kav.DevTools.Samples;

/// <summary>A battle screen over a field on which nobody moves.</summary>
internal abstract class BattleSample(string key) : IScreenSample, IBattleExits
{
    protected const int StageId = 18100005;

    public string Key => key;

    public Task Open()
    {
        // The new field is not kept here, because the samples reach it through
        // BattleManager.Instance. Its squad is the one expected for the stage, so samples that
        // take the first hero have one to take.
        if (BattleManager.Instance == null)
            _ = new BattleField(new CBattleSceneConfig { StageId = StageId, heroesInfoArr = ExpectedSquads.Load().For(StageId) }, StageId);

        return Show();
    }

    /// <summary>
    /// The three exits do nothing, so that a click on a button leaves the sample on the screen.
    /// </summary>
    public void OnRetryClicked() { }

    public void OnExitClicked() { }

    public void OnSaveAndExitClicked() { }

    protected abstract Task Show();

    protected Battle_Main OpenHud()
    {
        // Asked before the panel is opened, since afterwards there is an instance in any case.
        // Only a new HUD is initialised; one that is already there keeps its state.
        var isNew = Battle_Main.Instance == null;
        var hud = UiManager.Instance.OpenPanel<Battle_Main>();

        if (isNew)
            hud.InitWithStageID(StageId, -1, didClearStageBefore: false);

        // Set on a reused HUD as well, whose exits would otherwise still lead to the sample that
        // opened it before.
        hud.Exits = this;
        hud.HandOverToPlayer();
        return hud;
    }
}

internal sealed class HudSample() : BattleSample("battle_main")
{
    protected override Task Show() => Task.FromResult(OpenHud());
}

internal abstract class CutInSample<T>(string key, Action<T> play) : BattleSample(key)
    where T : BattleCutIn
{
    protected override Task Show()
    {
        // The cut-in is looked for among inactive children too, as it may be switched off until it
        // plays. T has to be part of the HUD, for there is no other way if it is not found.
        play(OpenHud().Object.InChildren<T>(includeInactive: true)!);
        return Task.CompletedTask;
    }
}

internal sealed class WarningSample() : CutInSample<Battle_BossWarning>("battle_bosswarning", view => view.PlayWarning());

/// <summary>
/// Takes the name of the last boss in the table, so the table needs at least one monster of that
/// grade.
/// </summary>
internal sealed class BossSample() : CutInSample<Battle_BossSpawnCamera>(
    "battle_bossspawncamera",
    view => view.PlaySpawnCamera(Tables.MonsterBasicTable.Values.Last(monster => monster.grade == MONSTER_GRADE_TYPE_12.BOSS).name));

internal sealed class PersonaSample() : CutInSample<Battle_PersonaSkillCamera>(
    "battle_personaskillcamera", view => view.Play(BattleManager.Instance.HeroList[0], model: ""));

internal sealed class IntroSample() : BattleSample("popup_battleintro")
{
    protected override Task Show()
    {
        var stage = Tables.CampaignStageTable13.Require(StageId);
        // The task of the title is handed back, so Open ends when the title does.
        return Popup_BattleIntro.Open(BattleWords.GoalOf(BattleManager.Instance)).ShowNormalTitle(stage.title, stage.title3);
    }
}

internal sealed class PauseSample() : BattleSample("popup_battlepause")
{
    protected override Task Show() =>
        Task.FromResult(UiManager.Instance.OpenPopup<Popup_BattlePause>(new Data_PopupBattlePause(StageId, -1, this)));
}

internal sealed class BannerSample() : BattleSample("battle_resultintro")
{
    protected override Task Show() => Battle_ResultIntro.Open().ShowVictory();
}

internal class ResultSample(string key, BATTLE_STATE_TYPE_12 result) : BattleSample(key)
{
    public ResultSample() : this("battle_result", BATTLE_STATE_TYPE_12.Win) { }

    protected override Task Show()
    {
        // Empty slots are dropped. The record needs at least one hero, as it names the first as
        // champion and gives the last as a reward; one fewer than took part is left standing, so a
        // squad of five shows four.
        var squad = BattleManager.Instance.SpawnHeroInfoArr.OfType<SpawnHeroInfo>().ToList();

        return Task.FromResult(UiManager.Instance.OpenPanel<Battle_Result>(Changed(new Data_BattleResult
        {
            stageID = StageId,
            result = result,
            heroParticipantCnt = squad.Count,
            HeroesStanding = squad.Count - 1,
            Champion = squad[0],
            beforeStarCnt = 1,
            starCnt = 2,
            clearTime = 83,
            redundantLv = 6,
            LevelsForNextTry = 3,
            redundantScorePerc = 0.64f,
            rewardList =
            [
                new(USER_RESOURCE_TYPE_12.Minerals, -1, 2400),
                new(USER_RESOURCE_TYPE_12.DNAs, -1, 60),
                new(USER_RESOURCE_TYPE_12.Hero, squad[^1].heroId, 1),
            ],
            onNextClicked = OnExitClicked,
            onExitClicked = OnExitClicked,
            onRetryClicked = OnRetryClicked,
        })));
    }

    /// <summary>
    /// Lets a subclass alter the finished record just before the panel gets it; by default it
    /// passes through as it is.
    /// </summary>
    protected virtual Data_BattleResult Changed(Data_BattleResult record) => record;
}

/// <summary>An adventure's end, with more rewards than the row can show at once.</summary>
internal sealed class AdventureResultSample() : ResultSample("battle_result_adventure", BATTLE_STATE_TYPE_12.Win)
{
    private const int Rewards = 12;

    protected override Data_BattleResult Changed(Data_BattleResult record)
    {
        (record.stageID, record.isAdventure) = (Tables.CampaignAdvStageTable13.Values.First().stage_id, true);
        // The second mission shows its count, 3 of 10.
        record.missionList = [new(1, true, true), new(2, false, false) { showCnt = true, cnt = 3, totalCnt = 10 }, new(3, false, true)];
        // One item for each icon, so that the row does not repeat a picture; a table with fewer
        // than twelve icons gives a shorter row.
        record.rewardList = [.. Tables.ItemData2Table.Values.DistinctBy(item => item.icon).Take(Rewards)
            .Select(item => new Data_BattleResult.RewardData(USER_RESOURCE_TYPE_12.HeroGear, item.id, 1))];

        return record;
    }
}

internal sealed class DefeatSample() : ResultSample("battle_result_defeat", BATTLE_STATE_TYPE_12.DefeatAnnihilation);

internal sealed class TacticsSample() : BattleSample("battle_strategy")
{
    protected override Task Show()
    {
        var overlay = UiManager.Instance.OpenPanel<Battle_Strategy>();

        BattleManager.Instance.HeroList.ForEach(hero => hero.Show());
        CameraManager.Instance.ChangeMode(CameraMode.Strategy);
        // Set before Init, so that it already holds while the overlay sets itself up.
        overlay.isTutorialBlockTime = true;
        overlay.Init();

        return Task.CompletedTask;
    }
}

internal sealed class ReportSample() : BattleSample("popup_battlereport")
{
    protected override Task Show()
    {
        // Makes bars of different lengths: damage dealt falls as 12345, 6172, 4115 while damage
        // taken rises as 2100, 4200, 6300, and only the second hero has healed. The figures must
        // be in place before the popup is created.
        foreach (var (index, hero) in BattleManager.Instance.dmgHealStatisticDic.Values.Index())
            (hero.givDmgSum, hero.gotDmgSum, hero.givHealSum) = (12_345 / (index + 1), 2_100 * (index + 1), index == 1 ? 8_800 : 0);

        return Task.FromResult(Popup_BattleReport.Create());
    }
}
