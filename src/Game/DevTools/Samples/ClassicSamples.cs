using Kav.Features.Classic;
using Kav.Features.Classic.Capsule;
using Kav.Features.Classic.Collection;
using Kav.Features.Classic.Hud;
using Kav.Features.Classic.Lobby;
using Kav.Features.Classic.Mail;
using Kav.Features.Classic.Scanner;
using Kav.Features.Collection;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.DevTools.Samples;

/// <summary>A sample that turns the game over to the older screens, enters one of their scenes, and may open something there.</summary>
internal abstract class ClassicSample(string key, Func<Task> enter, Action? then = null) : IScreenSample
{
    private const int Souls = 5000;

    public string Key => key;

    public async Task Open()
    {
        ClassicStart.UseScreens();
        await enter();
        then?.Invoke();
    }

    protected static Task EnterLobby()
    {
        OfflineSession.Cheat(server => server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.SpecialPieces, Souls)));
        return LobbySample.Enter();
    }

    /// <summary>The reward for bronze can be collected.</summary>
    protected static Task EnterCollection() => new MedalMap().Open();

    protected static Task EnterScanner() => RiggedScans.EnterScanner();

    protected static void Press(string button) => Engine.Hosting.Sight.Find(button)?.Get<Button>()!.Click();

    private sealed class MedalMap() : CollectionSample("collection_full_reward", tickets: 1, 3, 3, 2, 2, 1, 1, 1);
}

internal sealed class ClassicLoginSample() : ClassicSample("ui_login", () =>
{
    App.CApplicationManager.Place();
    CSceneModel.Current.MoveToLoginScene();
    return CSceneModel.Current.Switching;
});

internal sealed class ClassicLobbySample() : ClassicSample("ui_lobbyhud", EnterLobby);

internal sealed class CapsuleSample() : ClassicSample("ui_capsulemain", EnterLobby, () => Press("btn_Capsule"));

internal sealed class CapsuleResultSample() : ClassicSample("pop_capsuleresult", EnterLobby, () => CCapsuleResultPopupPresenter.Open(
    [.. Tables.PersonaBasicTable.Keys.Take(10)
        .Select((id, place) => new CGachaPersonaPacket { persona_id = id, pieces = 10, is_new = place < 3 })]));

internal sealed class MessageCenterSample() : ClassicSample("popup_messagecenter", EnterLobby, () =>
{
    OfflineSession.Cheat(server => server.User.first_login_date = Time.UtcNow.Date.AddDays(-7));
    Popup_MessageCenter.Open();
});

/// <summary>The three doors, in a scene whose own HUD is empty.</summary>
internal sealed class LobbyMainSample() : ClassicSample("ui_lobbymain", EnterLobby, () =>
{
    UIHUDManager.Instance.RemoveSubHudView();
    UIHUDManager.Instance.AddSubHudView(new SceneObject("SceneHud"), alwaysShowMainHud: true);
    CBelowHudPanelModel.Current.Open<CLobbyMainPresenter>(BelowHudPanelTag.LobbyMain);
}), IPreview;

internal sealed class ClassicCollectionSample() : ClassicSample("ui_collectionhud", EnterCollection);

internal sealed class Collect1Sample() : ClassicSample("popup_collect1", EnterCollection, () =>
{
    var scanner = CUserInfo.Instance.CurrentScannerIdx;
    var rewards = OfflineSession.SendAtOnce(new CGetScannerInfoProtocolParameter { scan_id = scanner }).rewards;
    var (index, reward) = rewards.OfType<CCollectionRewardPacket>().Index()
        .Last(entry => entry.Item.type >= Piece_CollectionReward.FirstItemType);

    UiManager.Instance.OpenPopup<Popup_Collect1>(new Data_PopupCollect1
    {
        collectCount = reward.success_count,
        scanId = scanner,
        rewardId = index,
        rewardName = reward.name,
        thumbnailUrl = reward.img_path,
        itemId = reward.id,
    });
});

internal sealed class CollectionPanelSample() : ClassicSample(Panel_CollectionMap.Key, EnterCollection, () =>
{
    UiManager.Instance.Clear(isForceAll: true);
    UIHUDManager.Instance.RemoveSubHudView();
    UIHUDManager.Instance.SetActiveMainHUD(false);
    Template.LoadScene("scenes/CollectionUITestScene");
}), IPreview;

internal sealed class ClassicScannerSample() : ClassicSample("ui_scanhud", EnterScanner);

internal sealed class ScanBelowSample() : ClassicSample("ui_scanbelow", EnterScanner, () =>
    CBelowHudPanelModel.Current.Open<CScanBelowPresenter>(BelowHudPanelTag.Scanner));

internal sealed class ScanLevelUpPopupSample() : ClassicSample("popup_scanlevelup", EnterScanner, () =>
    UiManager.Instance.OpenPopup<Popup_ScanLevelUp>(new Data_PopupScanLevelUp { level = 6, rewardFuel = 25, maxFuel = 90 }));

/// <summary>A counter by itself, which a reward flies to.</summary>
internal sealed class UserResourceSample : IScreenSample
{
    private const int Reward = 250;

    public string Key => "ui_userresource";

    public async Task Open()
    {
        var counter = Template.Instantiate<CUserResourcePresenter>("ui/classic/UI_UserResource", CBelowHudPanelModel.GetUIRoot());
        using var flight = new CRewardPlusEffectData(RewardType.COIN, RewardEffectType.Move, new Vector3(-600, -300, 0));

        counter.Setup();
        await flight.WaitRegist();
        await flight.WaitEffect();
        CUserInfo.Instance.AddUserResource((int)USER_RESOURCE_TYPE_12.Minerals, Reward);
    }
}

/// <summary>The ship under the UI manager's top bar, with the older lobby panel over it.</summary>
internal sealed class LobbyPanelSample() : ScreenSample("panel_lobby", () =>
{
    UiManager.Instance.Clear(isForceAll: true);
    Template.LoadScene(ClassicStart.SceneOf(SceneType.Lobby).SceneAssetReference);
    UiManager.Instance.OpenPanel<Panel_Lobby>(new Data_PanelLobby());
});
