/*
 * Starts stages, plays their comics and reports them as won, from the console. StageOf accepts
 * campaign and adventure stages alike, and Camp turns the id into a battle. Comics and wins run as
 * tasks once their ids are checked. A comic shares beforeTimeScale and isCheatActive with the
 * console, which decide who slows the game and who restores it.
 */
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Battle.Scene.Acting;
using Kav.DevTools.Battles;

namespace Kav.DevTools.Cheats;

// The commands that name a stage.
public sealed partial class InGameCheat
{
    private const int ReportedSecondsLeft = 100;

    private static int StageOf(CheatLine line) =>
        line.RequireId(0, "a stage", Tables.CampaignStageTable13.Keys.Concat(Tables.CampaignAdvStageTable13.Keys));

    // With the squad of this battle: a set-up without heroes would be lost in its first step.
    private void Camp(CheatLine line)
    {
        var config = new CBattleSceneConfig { StageId = StageOf(line), heroesInfoArr = [.. Battle.SpawnHeroInfoArr] };

        // An ordinary stage has no adventure row, so the lookup gives null and it passes; an
        // adventure node passes with type START. A refusal here leaves the console open and the
        // adventure model in place.
        if (Tables.CampaignAdvStageTable13[config.StageId] is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.START })
            throw line.Wants("a stage or the first node of an adventure");

        cheatPanel.SetVisible(false);
        CModelManager.Instance.Remove<AdventureStageModel>();

        // The game's battle scene needs a login, which the test environment has never made.
        if (BattleStageTestEnvironment.Instance is { } environment)
            environment.Reload(config);
        else
            SceneManager.Current.FindFirst<BattleScene>()!.Fight(config);
    }

    private void PlayCutEvent(CheatLine line, CUT_EVENT_APPEAR_TYPE_13 appearType)
    {
        var stages = Tables.CutEventTable13.Values.Where(comic => comic.appear == appearType).Select(comic => comic.stage_id);

        _ProcessCutEvent(line.RequireId(0, "a stage with such a comic", stages), appearType).Forget();
    }

    private async Task _ProcessCutEvent(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType)
    {
        // With the console open the game is slowed already and beforeTimeScale holds its real
        // speed; saving again would store 0.01 as the speed to return to.
        if (!isCheatActive)
            (beforeTimeScale, Time.Scale) = (Time.Scale, SlowMotion);

        try
        {
            (await BattleScene.PlayCutSceneWithActing(stageID, appearType).For(this)).Destroy();
            ActingEventManager.Instance.ClearActingEventResults();
        }
        finally
        {
            // The console may have been opened or closed meanwhile.
            if (!isCheatActive && Time.Scale == SlowMotion)
                Time.Scale = beforeTimeScale;
        }
    }

    /// <summary>
    /// Sends the start of the stage and then its end, with no battle between. A null answer to
    /// either stops the rest, so the closing message means that both were answered.
    /// </summary>
    private async Task WinStage(int stageId)
    {
        Log.Warning($"Cheat stage start:{stageId}");

        if (await this.Send(new CReportStartBattleProtocolParameter { stage_id = stageId }) is null)
            return;

        Log.Warning($"Cheat stage end start:{stageId}");

        var report = new CReportEndBattleProtocolParameter
        {
            stage_id = stageId,
            stage_remaintime = ReportedSecondsLeft,
            clear_lv = Limits.MostStars,
            result = CReportEndBattleProtocolParameter.Win,
        };

        if (await this.Send(report) is null)
            return;

        Log.Warning($"Cheat stage done start:{stageId}");
        PrintConsole($"Stage {stageId} is won.");
    }
}
