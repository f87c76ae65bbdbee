using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Features.Lobby;

namespace Kav.Features.Tutorial;

// The guides between the battles: on the map, in the lobby, and on the map once more.
public sealed partial class EntryTutorialManager
{
    private const float StageHole = 300;

    /// <summary>The stage that the guide on the map leads to; null if it leads to none.</summary>
    public int? StageToShow => entryStep switch
    {
        EntryTutorialStep.STEP_5 => Tables.ConfigTable12.Data.tutorial_stage_list[1],
        EntryTutorialStep.STEP_7 => Tables.ConfigTable12.Data.tutorial_stage_list[2],
        _ => null,
    };

    private static CCampaignSceneBase Map => SceneManager.Current.FindFirst<CCampaignSceneBase>()!;

    private static Panel_CampaignMap MapPanel => Screens.GetPanel<Panel_CampaignMap>()!;

    private Task _OnCampaignAfterStage1_1Clear() =>
        GuideToStage(2, 912101, 912102, EntryTutorialStep.STEP_6, CBattleSceneConfig.CreateWithTutorial_2());

    private Task _OnCampaignAfterStage1_2Clear() =>
        GuideToStage(3, 913101, 913102, EntryTutorialStep.STEP_8, CBattleSceneConfig.CreateWithTutorial_3());

    private async Task GuideToStage(int number, int firstCut, int secondCut, EntryTutorialStep next, CBattleSceneConfig battle)
    {
        Screens.GetMainHud()!.DisableButtons();
        var stage = await SpotlightStage(number);
        await ProcessCutScene(firstCut);

        var scroll = MapPanel.trs_MapScroll.Children[0].Get<ScrollView>()!;

        scroll.Draggable = false;
        Lesson.Hold(() => scroll.Draggable = true);

        // A server that has not told of the last win leaves the stage shut, and a press on it would do nothing.
        if (stage.StageState != CampaignStageInfo.BlockState.HIDE)
        {
            await AskFor(secondCut);
            await Lesson.Until(() => _isCampaignBtnClicked);
        }

        PutAway();

        entryStep = next;
        await Fight(battle);
    }

    // The map first shows what the last win has opened.
    private async Task<CCampaignStagePresenter> SpotlightStage(int number)
    {
        HoldHands();
        await Lesson.ScreenIsFree();
        await Lesson.Until(() => !Map.isPlayNow);

        var plate = MapPanel.Object.FindByName<UiRect>($"trs_stage_{number}")!.Object.FindByName<UiRect>("btn_Stage")!;

        if (!Canvas.Bounds.Grow(new Vector2(-StageHole / 2)).Contains((await Lesson.AtRest(plate)).CanvasBounds.Centre))
            Map.ScrollToStage(Tables.ConfigTable12.Data.tutorial_stage_list[number - 1]).Forget();

        // Above a stage hangs its reward.
        Spotlight(Spot.Circle(await Lesson.AtRest(plate), StageHole) with { PointsUp = true });
        return plate.Object.InParents<CCampaignStagePresenter>()!;
    }

    private async Task _OnLobbyAfterStage1_3Cleared()
    {
        Screens.GetMainHud()!.DisableButtons();
        HoldHands();
        OfferToSkip(LetPlayerGo);

        if (!isTutorialSkipped)
        {
            Guide.SetToScreenDark();
            await ProcessCutScene(930001);
        }

        await _OnLobbyAfterStage1_3Cleared_EntryToCampaign();
    }

    private async Task _OnLobbyAfterStage1_3Cleared_EntryToCampaign()
    {
        await GuideToCard(ContentType.Campaign, Panel_LobbyNew.TutorialMode.AcceptOnlyClickCampaign, 910101);
        entryStep = EntryTutorialStep.STEP_12;
    }

    /// <summary>Ends with the tap on the card, which the lobby then acts on.</summary>
    private async Task GuideToCard(ContentType content, Panel_LobbyNew.TutorialMode mode, int eventId)
    {
        var lobby = Panel_LobbyNew.Instance!;
        var ring = lobby.Object.InChildren<Panel_LobbyNew_ScrollView>()!;
        var index = lobby.GetCellIdxByContentType(content);

        (lobby.tutorialMode, ring.Draggable) = (mode, false);
        Lesson.Hold(() => (lobby.tutorialMode, ring.Draggable) = (Panel_LobbyNew.TutorialMode.None, true));
        ring.FocusCell(index, Carousel.SnapSeconds);

        await Lesson.ScreenIsFree();
        await AskFor(Spot.Box(await Lesson.AtRest(ring.CellAt(index).Object.Get<UiRect>()!)), eventId);
        await Lesson.Next(lobby.OnLobbyCardClickedObservable);
    }

    private async Task _OnCampaignAfterStage1_3Clear()
    {
        OfferToSkip(() => OpenMap().Forget());
        await SpotlightStage(1);
        await ProcessCutScene(910102);
        await Guide.DoSetToScreenSizeAsync().For(Lesson);
        await OpenMap();
    }

    private async Task OpenMap()
    {
        // The step is NONE before the visit is reported, or the server would not be told.
        LetPlayerGo();
        Map.ShowWhatTutorialHid();
        await ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.CAMPAIGN);
    }
}
