using Kav.Battle.Adventure;
using Kav.Features.GrowthGoals;
using Kav.Kept;
using Kav.Ui.Hud;

namespace Kav.Features.Lobby;

/// <summary>The ship's bridge, to which every trip returns.</summary>
public sealed class CLobbyScene : CSceneBase
{
    /// <summary>What was won on the trip and never reached the server comes first: an adventure that waits may be among it.</summary>
    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        await KeptRequests.Current.DeliverOnTheWay().For(this);
        CAdventureSaveManager.Instance.TakeUpUnsent();
        return await base.InitScene(sceneType, hudObj);
    }

    public override async Task<bool> InitSubHud(SceneObject hudObj)
    {
        UIHUDManager.Instance.LoadHUD();

        if (CUserInfo.Instance.HasBattlePlayData)
            await CAdventureSaveManager.Instance.SendLoadProtocol().For(this);

        // The scanner's goal badges follow the player's resources from here on.
        CGrowthGoalManager.Instance.SetData();
        return await base.InitSubHud(hudObj);
    }

    public override void EnterScene(SceneType sceneType) => Object.Add(new ReadAhead());

    protected override async Task OpenPanels()
    {
        var panel = await UiManager.Instance.OpenPanelAsync(nameof(Panel_LobbyNew)).For(this);
        await panel.SetDataAsync(TakeWish()).For(this);
        await this.FixedSteps(1);
    }

    /// <summary>Where the player is to go on arriving. A trip that began at a plus button ends where it began.</summary>
    public static Data_PanelLobbyNew TakeWish()
    {
        var pending = CUserInfo.Instance.LobbyDestContent;
        CUserInfo.Instance.ClearLobbyDestContent();

        if (pending != ContentType.None)
            return new() { entryContent = ContentType.Lobby, destContent = pending };

        CSceneModel.Current.TryGetParam(out CLobbySceneData? wish);
        return Data_PanelLobbyNew.From(wish);
    }
}
