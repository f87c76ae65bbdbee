namespace Kav.Battle.Adventure;

/// <summary>
/// The running adventure: where the squad stands, what the minimap shows, the clock and the missions. Times are whole seconds.
/// </summary>
public sealed partial class AdventureStageModel : Model
{
    private readonly Subject<int> m_OnSelectionStage = new();
    private readonly Subject<Unit> m_RefreshMinimap = new();
    private readonly Subject<int> m_OnEnterStage = new();
    private readonly Subject<int> m_OnClearStage = new();
    private List<int> m_LikeClearedAdvStages = [];

    /// <summary>The registered adventure; null outside one.</summary>
    public static AdventureStageModel? Current => CModelManager.Instance.Get<AdventureStageModel>();

    /// <summary>The stage of the campaign map that the adventure belongs to.</summary>
    public int MainStageId { get; private set; }

    public int CurrentAdvStageId { get; private set; }

    public int SelectedAdvStageId { get; set; }

    /// <summary>The stages won in this run, in their order.</summary>
    public List<int> ClearedAdvStages { get; private set; } = [];

    /// <summary>The minimap positions won in earlier runs; null before the first.</summary>
    public List<int>? PastClearedAdvStagesPos { get; private set; }

    public Dictionary<int, AdventureStage> AdventureStages { get; private set; } = [];

    public Dictionary<int, int> KilledMonsters { get; } = [];

    /// <summary>Whether one clock runs through all battles. Without it both times are 0.</summary>
    public bool KeepTimelimit { get; private set; }

    public bool KeepHeroHealthPoint { get; private set; }

    public bool KeepHeroCooltime { get; private set; }

    public bool AlwaysShowPath { get; private set; }

    public int BaseRemainLimitTime { get; private set; }

    public int RemainLimitTime { get; set; }

    public int PassedTime => BaseRemainLimitTime - RemainLimitTime;

    /// <summary>Whether the minimap has played and saved a won stage's changes, so that the next stage may be chosen.</summary>
    public bool EndPlaySeq { get; set; }

    /// <summary>Sets a fresh run up and registers it in the place of any other.</summary>
    public static AdventureStageModel Begin(int mainStageId)
    {
        var adventure = new AdventureStageModel();

        adventure.SetupAdventure(mainStageId);
        CModelManager.Instance.Remove<AdventureStageModel>();
        return CModelManager.Instance.Add(adventure);
    }

    public static CampaignAdvStage13Data RowOf(int advStageId) =>
        Tables.CampaignAdvStageTable13[advStageId] ?? throw new InvalidDataException($"어드벤쳐 스테이지(={advStageId})가 존재하지 않습니다.");

    public static int[] GetNextAdvStagesByAdvStageId(int id) => RowOf(id).next_id;

    public Observable<int> ObserveSelectionStage() => m_OnSelectionStage;

    public Observable<Unit> ObserveRefreshMinimap() => m_RefreshMinimap;

    public Observable<int> ObserveEnterStage() => m_OnEnterStage;

    public Observable<int> ObserveClearStage() => m_OnClearStage;

    public string GetMainStageTitle() => Tables.CampaignAdvStageOptionTable13[MainStageId]?.stage_title ?? "";

    public int GetBattleTimelimit(int advStageId) => KeepTimelimit ? RemainLimitTime : RowOf(advStageId).limit_time;

    public void SetupAdventure(int mainStageId)
    {
        MainStageId = mainStageId;
        SetupStageOptions(mainStageId, afterLoad: false);
        SetupStages(mainStageId);
        SetupPaths(mainStageId);
        SetupMissions(mainStageId);
        SetupStagePastData(mainStageId);
    }

    public void EnterAdvStage(int advStageId)
    {
        Squad = null;
        TakeSilently(ADV_STAGE_CLEAR_CONDITION_TYPE_13.ENTER_STAGE, advStageId);
        m_OnEnterStage.OnNext(advStageId);
    }

    /// <summary>The stage is won and the choice of the next one follows; the minimap answers with the stage's changes.</summary>
    public void ClearAdvStage(int advStageId)
    {
        AddClearedAdvStage(advStageId);
        ApplyArrowStatusForPath(advStageId);
        m_OnClearStage.OnNext(advStageId);
    }

    public void ChooseAdvStage(int advStageId, int chooseAdvStageId)
    {
        ApplyPassedStatusForPath(advStageId, chooseAdvStageId);
        CurrentAdvStageId = chooseAdvStageId;
    }

    /// <summary>Passes the player's pick on, unless the minimap is still playing changes.</summary>
    public void NofitySelectionStage(int stageId)
    {
        if (EndPlaySeq)
            m_OnSelectionStage.OnNext(stageId);
    }

    public void OnNextRefreshMinimap() => m_RefreshMinimap.OnNext(Unit.Default);

    private void SetupStageOptions(int mainStageId, bool afterLoad)
    {
        if (Tables.CampaignAdvStageOptionTable13[mainStageId] is { } option)
        {
            (KeepTimelimit, AlwaysShowPath) = (option.keep_timelimit, option.always_show_path);
            (KeepHeroHealthPoint, KeepHeroCooltime) = (option.keep_hp, option.keep_cooltime);
        }

        if (!KeepTimelimit || Tables.CampaignStageTable13[mainStageId] is not { } stage)
            return;

        BaseRemainLimitTime = stage.limit_time;

        if (!afterLoad)
            RemainLimitTime = stage.limit_time;
    }
}
