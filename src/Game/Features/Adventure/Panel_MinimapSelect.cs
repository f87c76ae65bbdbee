using Engine.Animation;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.CutEvents;

namespace Kav.Features.Adventure;

public sealed class Data_PanelMinimapSelect : ISetData;

/// <summary>The stop between two battles of an adventure: the minimap, the ways on, the buffs, the squad and a way to leave.</summary>
public sealed partial class Panel_MinimapSelect : UiBase
{
    private const string MinimapAddress = "Assets/02.ProductData/UI/Prefabs/Other/Minimap/UI_Minimap.prefab";
    private const int FarewellMilliseconds = 500;

    public SceneObject trs_Minimap = null!;

    private readonly Subject<int> onSelection = new();
    private Label txt_StageTitle = null!;
    private Label txt_StageSubTitle = null!;
    private Button btn_BuffIcon = null!;
    private Label txt_ItemCount = null!;
    private SceneObject trs_AutoSave = null!;
    private Button btn_ChangeHero = null!;
    private Button btn_SaveAndExit = null!;
    private CMinimapManager? minimapManager;
    private AdventureStageModel adventureStageModel = null!;
    private bool fromBattle = true;

    /// <summary>The squad that goes into the next battle.</summary>
    public CBattleSceneConfig BattleConfig { get; private set; } = null!;

    /// <param name="stagesId">The one or two stages that can follow.</param>
    /// <param name="fromBattle">Whether a battle's scene lies behind the panel.</param>
    public void Setup(int[] stagesId, CBattleSceneConfig battleConfig, bool fromBattle)
    {
        (BattleConfig, this.fromBattle) = (battleConfig, fromBattle);
        adventureStageModel = AdventureStageModel.Current ?? throw new InvalidOperationException("No adventure is running.");
        adventureStageModel.Squad = battleConfig;
        minimapManager ??= CreateMinimap();

        if (Tables.CampaignAdvStageOptionTable13[adventureStageModel.MainStageId] is { } option)
            (txt_StageTitle.Text, txt_StageSubTitle.Text) = (option.stage_title, option.stage_title2);

        SetupRouteButtons(stagesId);

        // A battle under test has no lobby behind it.
        btn_SaveAndExit.Interactable = !fromBattle || SceneManager.Current.FindFirst<BattleScene>() != null;
        txt_ItemCount.SetNumber(battleConfig.stageBuffList.Count);
        btn_BuffIcon.Object.Get<Animator>()?.Play(battleConfig.stageBuffList.Count == 0 ? "Buff_Off" : "Buff_Icon");
    }

    /// <summary>Waits for the player's pick, and makes it the stage of <see cref="BattleConfig"/>.</summary>
    /// <param name="comic">The comic that followed the last win, whose last picture stays with the minimap.</param>
    public async Task ChooseNextStage(CutEventSystemManager? comic)
    {
        if (comic != null)
        {
            comic.CutEventFramePresenter.Object.SetParent(trs_Minimap);
            comic.SetActiveBG(false);
        }

        BattleConfig.StageId = await onSelection.FirstAsync().For(this);

        using var busy = EventSystemScope.Lock();
        await this.Delay(FarewellMilliseconds, Clock.Scaled);
    }

    public void NofitySelection(int stageId)
    {
        onSelection.OnNext(stageId);
        onSelection.OnCompleted();
    }

    public override void OnEscape()
    {
        if (btn_SaveAndExit.Interactable)
            OnChckeSaveExit();
    }

    public void OnChckeSaveExit() => UiManager.Instance.DisplayDialog(
        Words.Of("ADVENTURE_SAVE_AND_EXIT"), Words.Of("Warning_PopUP_06"), MessageBoxInfo.UsualSize,
        Words.Of("COMMON_MINIMAP_CONFIRM_TEXT"), Words.Of("COMMON_CANCEL_TEXT"), Leave);

    private CMinimapManager CreateMinimap()
    {
        var minimap = Template.Instantiate<CMinimapManager>(MinimapAddress, trs_Minimap);

        minimap.Setup(CMinimapManager.MINIMAP_TYPE.EXTENSION_SELECT);
        minimap.ObserveStartMoveToSelectionStage().Subscribe(PlayPick).AddTo(this);
        minimap.ObserveMoveToSelectionStage().Subscribe(NofitySelection).AddTo(this);
        minimap.ObserveSaved().Subscribe(_ => trs_AutoSave.SetActive(true)).AddTo(this);
        (btn_BuffIcon.Action, btn_ChangeHero.Action, btn_SaveAndExit.Action) = (ShowBuffs, ChangeSquad, OnChckeSaveExit);
        CPopupModel.Current.CloseAll();
        return minimap;
    }

    private void ShowBuffs()
    {
        var lines = BattleConfig.stageBuffList.Select(buff => Tables.SkillEffectBasicTable[buff.Item1]?.description
            ?? throw new InvalidDataException($"EffID:{buff.Item1} not exists skill_effect_basic_Table"));

        Piece_TxtList.Open(Words.Of("COMMON_POPUP_TITLE_TEXT"), [.. lines.DefaultIfEmpty(Words.Of("COMMON_POPUP_LIST_NONE_TEXT"))]);
    }

    // Saved at once, so that the run goes on with this squad wherever it is left.
    private void ChangeSquad() => Piece_ChangeBattleHero.Open(BattleConfig, () =>
    {
        trs_AutoSave.SetActive(false);
        minimapManager!.SaveRun().Forget();
    });

    private void Leave()
    {
        if (fromBattle && SceneManager.Current.FindFirst<BattleScene>() is { } battle)
            battle.OnSaveAndExitClicked();
        else
            CSceneModel.Current.SetNextScene(SceneType.Lobby);
    }
}
