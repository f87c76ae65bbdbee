using Kav.Battle.Adventure;
using Kav.Features.Adventure;
using Kav.Features.CutEvents;
using Kav.Kept;
using static Kav.Data.ADV_STAGE_CLEAR_CONDITION_TYPE_13;

namespace Kav.Battle.Scene;

// A battle as one leg of an adventure: its missions, its save, and the choice of the next leg.
public sealed partial class BattleScene
{
    private AdventureStageModel? _adventure;

    private bool HasNextLeg => _node is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.FINISH };

    /// <summary>Begins an adventure at its first node, or enters a later node of the running one. Any other stage is left alone.</summary>
    /// <param name="originStageID">The stage of the campaign map that the battle belongs to.</param>
    public static void InitAdventure(int stageID, out bool doAdventure, out bool doAdventureEnter, out int originStageID)
    {
        var node = Tables.CampaignAdvStageTable13[stageID];

        (doAdventure, originStageID) = (node is not null, node?.stage_id ?? stageID);
        doAdventureEnter = node is { adv_type: CAMPAIGN_ADV_STAGE_TYPE_13.START };

        if (!doAdventure)
        {
            CLogger.Log("Not adventure");
            return;
        }

        if (doAdventureEnter != AdventureStageModel.Current is null)
        {
            throw new InvalidOperationException(doAdventureEnter
                ? $"StageID={stageID} 어드벤쳐 시작인데 StageModel데이터가 있다고? 말이안됨."
                : $"StageID={stageID} 어드벤쳐 중간 스테이지임. 첫 스테이지부터만 가능");
        }

        CLogger.Log(doAdventureEnter ? "AdventureStartScene={0}" : "Adventure Progress={0}", stageID);
        (AdventureStageModel.Current ?? AdventureStageModel.Begin(originStageID)).EnterAdvStage(stageID);
    }

    /// <summary>
    /// Ends the run or saves it, straight after the report: a game that is closed during the banner must neither forget a win
    /// that the server has counted nor bring back a run that is over.
    /// </summary>
    private async Task SettleAdventure(bool isWin)
    {
        if (_adventure is not { } adventure)
            return;

        using var busy = EventSystemScope.Lock();

        if (isWin)
            TakeWin(adventure);

        if (isWin && HasNextLeg)
        {
            // Should it fail, the minimap saves once more and asks the player.
            if (!BattleTestMode.IsOn)
                await adventure.SaveAdventureStatus().For(this);

            return;
        }

        await adventure.RemoveAdventureStatus().For(this);
        CUserInfo.Instance.ClearAdventureStagesPath();
    }

    /// <summary>
    /// Keeps a win, and with it where it leads in an adventure, before the server hears of either. What <see cref="SettleAdventure"/>
    /// does again changes nothing.
    /// </summary>
    private void KeepWin(CReportEndBattleProtocolParameter report)
    {
        KeptRequests.Current.Keep(report);

        if (_adventure is not { } adventure)
            return;

        TakeWin(adventure);

        if (HasNextLeg)
            adventure.KeepAdventureStatus();
        else
            KeptRequests.Current.Keep(new CBattlePlayResetProtocolParameter());
    }

    private void TakeWin(AdventureStageModel adventure)
    {
        adventure.TakeBattleTime();
        adventure.FeedMissionEvent(CLEAR_STAGE, stageID);
        adventure.AddClearedAdvStage(stageID);

        if (HasNextLeg)
        {
            Battle.RemoveStageBuffsThatNotLastingToNextStage();
            adventure.Squad = CBattleSceneConfig.CreateFromCurrentState();
            adventure.ApplyArrowStatusForPath(stageID);
        }
        else
        {
            adventure.SaveMinimapClearPathData();
            adventure.FeedMissionEvent(TIME_LIMIT, adventure.PassedTime);
        }
    }

    /// <param name="comic">The comic that followed the win, if it is still on the screen.</param>
    private async Task ContinueAdventure(CutEventSystemManager? comic)
    {
        var squad = _adventure!.Squad!;
        var panel = (Panel_MinimapSelect)await UiManager.Instance.OpenPanelAsync(nameof(Panel_MinimapSelect)).For(this);

        // The fight's music goes on, quietly: the next leg is a few steps away.
        panel.Setup(_node!.next_id, squad, fromBattle: true);
        _adventure.ClearAdvStage(stageID);
        await panel.ChooseNextStage(comic).For(this);
        Fight(squad);
    }
}
