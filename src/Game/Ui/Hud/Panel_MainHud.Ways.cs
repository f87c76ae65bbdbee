using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.Sound;

namespace Kav.Ui.Hud;

// Where its buttons lead: back, home, and to the places where a resource is earned or spent.
public sealed partial class Panel_MainHud
{
    private static readonly Vector2 PromptSize = new(900, 450);

    private double _leftAt = double.NegativeInfinity;

    private static CSceneModel Scenes => CSceneModel.Current;

    // A second press that comes at once is still meant for the room that fades, and not for the button that has taken the first one's place.
    private bool IsLeaving => Time.Unscaled - _leftAt < UiManager.Instance.fadeDuration;

    /// <summary>What the arrow and the Escape key do.</summary>
    public void GoBack()
    {
        if (!IsLeaving)
            OnActionBackHUD();
    }

    public void OnActionBackHUD()
    {
        if (uiHudOption is null)
            return;

        UiManager.Instance.OnBackPanel();
        uiHudOption.actBack?.Invoke();

        // The action may have brought another request, or left the scene.
        if (uiHudOption is not { } left || !uiOptionStack.TryPop(out var below))
            return;

        _leftAt = Time.Unscaled;
        below.beforeContentType = left.contentType;
        uiHudOption = below;
        SetData(below, isBack: true);
    }

    public void OnClickHome()
    {
        var fromScanner = new CLobbySceneData { destContent = ContentType.Lobby, entryContent = ContentType.Scanner };

        _leftAt = Time.Unscaled;

        // Back leads to where a trip began, home does not.
        User.ClearLobbyDestContent();
        uiOptionStack.Clear();
        UiManager.Instance.SetHUD(Data_PanelMainHud.ForLobby());

        if (Scenes.CurrentSceneType == SceneType.Collection)
            Scenes.SetNextScene(SceneType.Lobby, fromScanner);
        else if (Scenes.CurrentSceneType == SceneType.Campaign)
            Scenes.SetNextScene(SceneType.Lobby);
        else
            ReturnToCards();

        UiManager.Instance.CloseAllPopup();
    }

    /// <summary>Offers the way to where a resource is earned.</summary>
    public void OnClickResourceContentsLink(HUD_RESOURCE_TYPE type)
    {
        var message = type switch
        {
            HUD_RESOURCE_TYPE.SpecialPieces => "Contents_Move_PopUP_01",
            HUD_RESOURCE_TYPE.EquipBoxes => "Contents_Move_PopUP_02",
            HUD_RESOURCE_TYPE.DNAs => "Contents_Move_PopUP_03",
            HUD_RESOURCE_TYPE.Stars => "Contents_Move_PopUP_04",
            _ => null,
        };

        if (message is null)
            return;

        if (type == HUD_RESOURCE_TYPE.Stars)
            Offer("LOBBY_CARD_CAMPAIGN", message, "COMMON_OK_TEXT", GoToCampaign);
        else
            Offer("LOBBY_CARD_SCANNER", message, "COMMON_OK_TEXT", GoToCollectionMap);
    }

    private void OnClickBack()
    {
        if (UiManager.Instance.EscapePanel is not { IsWindow: true } window)
            GoBack();
        else if (window.IsShown)
            window.OnEscape();
    }

    private static void ReturnToCards()
    {
        var ui = UiManager.Instance;

        // A lobby whose lab stands in its scene has no cards.
        if (LobbySceneHandler.Find() is { Count: > 0 } ship)
        {
            ship.CloseLab();
            return;
        }

        foreach (var panel in ui.GetPanels().Values.Where(panel => panel is not Panel_LobbyNew).ToList())
            ui.ClosePanel(panel);

        ui.OpenPanel<Panel_LobbyNew>();
    }

    private static void OfferFabricator()
    {
        if (!ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.FABRICATOR))
            return;

        Offer("LOBBY_CARD_CAPSULE", "COMMON_CONTENTS_MOVE_POPUP_05", "COMMON_CAMPAIGN_CONFIRM_TEXT", () =>
        {
            User.ClearLobbyDestContent();
            LobbyDoors.Current.Find(ContentType.Capsule)?.Enter(null).Forget();
        });
    }

    private static void Offer(string placeKey, string messageKey, string confirmKey, Action confirm)
    {
        UiManager.Instance.DisplayDialog(
            Words.Of(placeKey), Words.Of(messageKey), PromptSize, Words.Of(confirmKey), Words.Of("COMMON_CANCEL_TEXT"), confirm);
    }

    private static void GoToCollectionMap()
    {
        User.LobbyDestContent = ContentType.Capsule;
        LobbyDoors.Current.Find(ContentType.Scanner)?.Enter(null).Forget();
    }

    private void GoToCampaign()
    {
        if (Scenes.CurrentSceneType != SceneType.Campaign)
        {
            LeaveForCampaign().Forget();
            return;
        }

        User.ClearLobbyDestContent();
        OnActionBackHUD();

        if (UiManager.Instance.GetPanel("panel_warp") != null)
            OnActionBackHUD();
        else if (Scenes.TryGetParam(out CCampaignSceneConfig map))
            SoundManager.Instance.SetMusicSourceWithFadePlay(ContentType.Campaign, 0, map.spaceId).Forget();
    }

    private static async Task LeaveForCampaign()
    {
        if (await Scenes.MoveToCampaignScene(new CCampaignSceneConfig { spaceId = User.CurrentSpaceId }, true))
            User.LobbyDestContent = ContentType.Capsule;
    }
}
