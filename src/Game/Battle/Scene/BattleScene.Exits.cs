using Kav.App;
using Kav.Battle.Adventure;
using Kav.Features.Campaign;

namespace Kav.Battle.Scene;

// Where the buttons of the pause menu and of the result lead.
public sealed partial class BattleScene
{
    private bool _isLeaving;

    public void OnNextClicked()
    {
        var next = CUserInfo.Instance.GetStageIdForBattle(_stage.next_id[0]);

        CLogManager.Instance.SendActionLog("BATTLE", "RESULT", "OnNextStageClick", $"NextStageID:{next}");
        Fight(CBattleSceneConfig.CreateWithStageIDAndUserDefaultDeck(next));
    }

    /// <summary>Leads to the bridge of the same stage. A running adventure is given up.</summary>
    public void OnRetryClicked() => LeaveForMap(new CCampaignSceneConfig { stageId = origStageID, enterBridgeAtStartup = true }).Forget();

    /// <summary>Leads to the map. A running adventure is given up.</summary>
    public void OnExitClicked() => LeaveForMap(new CCampaignSceneConfig()).Forget();

    /// <summary>Leads to the lobby. A running adventure can go on from its last save.</summary>
    public void OnSaveAndExitClicked()
    {
        if (!WindDown())
            return;

        CModelManager.Instance.Remove<AdventureStageModel>();
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
    }

    /// <summary>Leaves this battle for another.</summary>
    public void Fight(CBattleSceneConfig next)
    {
        if (WindDown())
            CSceneModel.Current.SetNextScene(SceneType.Battle, next);
    }

    private async Task LeaveForMap(CCampaignSceneConfig map)
    {
        if (!WindDown())
            return;

        if (_adventure is { IsDisposed: false })
            await _adventure.RemoveAdventureStatus().For(this);

        CModelManager.Instance.Remove<AdventureStageModel>();
        map.spaceId = CUserInfo.Instance.CurrentSpaceId;
        CSceneModel.Current.SetNextScene(SceneType.Campaign, map);
    }

    /// <summary>Stops the battle for good. False if the player is on the way out already.</summary>
    private bool WindDown()
    {
        if (_isLeaving)
            return false;

        _isLeaving = true;
        PutHudAway();
        Battle.AbortGameAndCleanup();
        return true;
    }
}
