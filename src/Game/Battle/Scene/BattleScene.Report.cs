using Kav.App;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Features.Popups;
using Kav.Kept;
using Kav.Sound;
using Kav.Ui.Battle;
using static Kav.Ui.Battle.Data_BattleResult;

namespace Kav.Battle.Scene;

// What the server is told of the battle, and what the player is told of the server's answer.
public sealed partial class BattleScene
{
    private Data_BattleResult _outcome = null!;

    private List<CharacterEntity> Squad => [.. Battle.HeroBySlotList.OfType<CharacterEntity>()];

    private List<CharacterEntity> Standing => Squad.FindAll(hero => hero.IsAlive);

    /// <summary>Reports the battle to the server. Null if it could not be recorded, and the player is on the way out.</summary>
    private async Task<CReportEndBattleProtocolResponse?> ProceedReport(BATTLE_STATE_TYPE_12 winState)
    {
        var (report, title) = (MakeReport(winState), Words.Of("BATTLE_TROUBLE_TITLE"));

        if (report.IsWin && !CGameNetwork.IsOffline)
            KeepWin(report);

        while (await this.Report(report, title, Tell) is { } reply)
        {
            if (!reply.has_error)
            {
                LogChanges(reply.changed_resources);
                return reply;
            }

            if (!await this.AsksAgain(title, Tell(CGameNetwork.Instance.Explain(report, reply))))
            {
                OnSaveAndExitClicked();
                break;
            }
        }

        return null;

        static string Tell(string reason) => Words.Of("BATTLE_REPORT_FAILED", reason);
    }

    private static void LogChanges(CChangedResourcePacket[] changes)
    {
        CLogger.Log(changes.Length > 0 ? "Has resourceChange..." : "No resourceChange...");

        foreach (var change in changes)
        {
            CLogger.Log(
                "type:{0} uid:{1} resQty:{2} curQty:{3}",
                change.resource_type, change.resource_uid, change.resource_quantity, change.current_quantity);
        }
    }

    private CReportEndBattleProtocolParameter MakeReport(BATTLE_STATE_TYPE_12 winState)
    {
        var user = CUserInfo.Instance;
        var before = user.GetUserClearedStage(origStageID);
        var grading = BattleFormulaDebugRuntime.Package;
        grading.Grade(
            BattleScoreInput.GetDataFromRuntime(), BattleHeroFormationInput.GetDataFromRuntime(), BattleResultInput.GetDataFromRuntime());
        _outcome = Outcome(winState, before, grading.data3);

        var report = new CReportEndBattleProtocolParameter
        {
            stage_id = stageID,
            result = (int)winState,
            clear_lv = _outcome.starCnt,
            isAuto = user.PrefBattleEnableAutoPersonaSkill,
            hero_end_reports = [.. Squad.Select(ReportOf)],
        };

        if (_node is not null)
        {
            report.stage_remaintime = Battle.BattleTimeLimitSecondsInt;
            report.killed_monsters = [.. Battle.MonsterDeathDic
                .Select(kills => new CBattleKilledMonstersPacket { monster_id = kills.Key, count = kills.Value })];
        }
        else if (_outcome.IsWin && config.Lesson is null)
        {
            report.battle_score = grading.battleScore;

            // A stage without monsters measures nothing.
            if (PacketOf(grading.data2) is var pivot && pivot.IsMeasured())
                report.battle_pivot_data_info = pivot;

            CLogger.Log("SendingScoreData");
        }

        var isFirstClear = _outcome.IsWin && before is null && _node is null or { adv_type: CAMPAIGN_ADV_STAGE_TYPE_13.FINISH };

        if (isFirstClear && Tables.ConfigTable12.Data.analytics_event_stage_first_cleard.Contains(origStageID))
            AttributionManager.Evene_StageFirstCleard(_stage.title3);

        return report;
    }

    // Taken at once: blows that are still on their way must not change what was won.
    private Data_BattleResult Outcome(BATTLE_STATE_TYPE_12 result, CUserClearedStageVO? before, BattleScoreData_3 lack) => new()
    {
        stageID = origStageID,
        isAdventure = _node is not null,
        result = result,
        heroParticipantCnt = Squad.Count,
        HeroesStanding = Standing.Count,
        clearTime = Field.PassedSeconds,
        beforeStarCnt = before?.ClearLv ?? 0,
        starCnt = _node is null ? Battle.CalculateCurrentStar() : 0,
        redundantLv = (int)lack.redundantLv,
        LevelsForNextTry = lack.LevelsForNextTry,
        redundantScorePerc = lack.redundantScorePerc,
        Champion = config.heroesInfoArr[Dice.Effects.Pick(Standing is [] ? Squad : Standing).heroIdx]!,
        onNextClicked = OnNextClicked,
        onExitClicked = OnExitClicked,
        onRetryClicked = OnRetryClicked,
    };

    private CBattleHeroStatisticReportPacket ReportOf(CharacterEntity hero)
    {
        var sums = Battle.dmgHealStatisticDic.GetValueOrDefault(hero.baseTableID) ?? new();

        return new()
        {
            heroIdx = hero.heroIdx,
            remainingHP = hero.CurrentHP,
            givDmgSum = sums.givDmgSum,
            gotDmgSum = sums.gotDmgSum,
            givHealSum = sums.givHealSum,
        };
    }

    private CBattlePivotDataParameterPacket PacketOf(BattleScoreData_2 pivots) => new()
    {
        stage_id = stageID,
        pivot_row_atk = pivots.pivotRowAtk,
        pivot_row_def = pivots.pivotRowDef,
        pivot_row_acc = pivots.pivotRowAcc,
        pivot_row_eva = pivots.pivotRowEva,
    };

    private async Task ShowResultPopup(BATTLE_STATE_TYPE_12 state, CReportEndBattleProtocolResponse reply)
    {
        if (_adventure is not null)
        {
            _outcome.missionList = [.. _adventure.AdventureMissions.Select(ResultOf)];
            CModelManager.Instance.Remove<AdventureStageModel>();
        }
        else if (_outcome.IsWin && config.Lesson is { } lesson)
        {
            lesson.OnInGameEnded_Win(out var proceed);

            if (!proceed)
                return;
        }

        Sounds.PlaySongAfterFanfare(this, state == BATTLE_STATE_TYPE_12.Win ? "victory" : "defeat").Forget();

        // Newcomers first, so that nothing covers the stars as they come.
        foreach (var hero in reply.obtained_heros)
        {
            await Popup_FirstTimeAcquiredHero.Present(hero.hero_id).For(this);
            await Piece_AcquiredHero.Present(hero.hero_idx).For(this);
        }

        _outcome.rewardList = [.. RewardsOf(reply)];
        _outcome.geValue = (int)CUserInfo.Instance.GetUserResource(USER_RESOURCE_TYPE_12.GE);
        UiManager.Instance.OpenPanel<Battle_Result>(_outcome);
    }

    // A won lesson goes on at once, and opens no result screen.
    private List<RewardData> RewardsWithoutResult(CReportEndBattleProtocolResponse reply) =>
        config.Lesson is not null ? [.. RewardsOf(reply).Where(reward => reward.rewardType != USER_RESOURCE_TYPE_12.Hero)] : [];

    internal static MissionData ResultOf(AdvStageMissionInfo info) => new(info.mission.index, info.beforeCleared, info.ThisRun.cleared)
    {
        showCnt = info.mission.clear_condition == ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS,
        cnt = info.ThisRun.mobKillCnt,
        totalCnt = info.mission.num,
    };

    // Each star pays by itself, and the player wants to see the sum. A persona who was aboard already has only left an Echo there.
    internal static IEnumerable<RewardData> RewardsOf(CReportEndBattleProtocolResponse reply) => reply.changed_resources
        .GroupBy(change => (Type: (USER_RESOURCE_TYPE_12)change.resource_type, Uid: change.resource_uid))
        .Select(same => new RewardData(same.Key.Type, same.Key.Uid, same.Sum(change => change.resource_quantity))
        {
            totalQty = same.Last().current_quantity,
        })
        .Concat(reply.obtained_gears.Select(gear => new RewardData(USER_RESOURCE_TYPE_12.HeroGear, gear.hgear_id, 1)))
        .Concat(reply.obtained_personas.Where(persona => persona.is_new)
            .Select(persona => new RewardData(USER_RESOURCE_TYPE_12.Hero, persona.persona_id, 1)))
        .Concat(reply.obtained_heros.Select(hero => new RewardData(USER_RESOURCE_TYPE_12.Hero, hero.hero_id, 1)));
}
