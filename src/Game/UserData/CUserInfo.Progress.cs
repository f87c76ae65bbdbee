namespace Kav.UserData;

// What the player has won and seen.
public sealed partial class CUserInfo
{
    private int _clearStagePrevLv;

    public ObservableList<CUserInfinityGadgetVO> UserInfinityGadgets => Gadgets.Items;
    public Observable<CUserInfinityGadgetVO> ObserveUpdateUserInfinityGadget => Gadgets.Updated;

    public ObservableList<CUserClearedStageVO> UserClearedStages => ClearedStages.Items;
    public Observable<CUserClearedStageVO> ObserveUpdateUserClearedStage => ClearedStages.Updated;

    public ObservableList<CUserCampaignAchieveVO> UserCampaignAchieves => Achieves.Items;
    public Observable<CUserCampaignAchieveVO> ObserveUpdateUserCampaignAchieve => Achieves.Updated;

    public IList<CContentStatInfoVO> ContentStatInfoList => ContentStats.Items;

    /// <summary>What the lobby opens when it is entered next.</summary>
    public ContentType LobbyDestContent { get; set; } = ContentType.None;

    internal OwnedCollection<CUserInfinityGadgetVO> Gadgets { get; } = new(gadget => gadget.IgId);
    internal OwnedCollection<CUserClearedStageVO> ClearedStages { get; } = new(stage => stage.StageId);
    internal OwnedCollection<CUserCampaignAchieveVO> Achieves { get; } = new(achieve => achieve.AchieveId);
    internal OwnedCollection<CContentStatInfoVO> ContentStats { get; } = new(state => state.ContentId);

    public void AddUserInfinityGadget(CUserInfinityGadgetVO gadget) => Gadgets.AddIfNew(gadget);
    public int CountInfinityGadgetBySpaceId(int spaceId) => UserInfinityGadgets.Count(gadget => gadget.SpaceId == spaceId);

    public void AddContentStatInfoList(CContentStatInfoVO state) => ContentStatInfoList.Add(state);
    public void UpdateContentStatInfoList(CContentStatInfoVO state) => ContentStats.UpdateSilently(state);
    public CContentStatInfoVO? GetContentStatInfoById(CONTENT_BASE_TYPE baseType) => ContentStats.Find((int)baseType);
    public void ClearLobbyDestContent() => LobbyDestContent = ContentType.None;

    public void AddUserClearedStage(CUserClearedStageVO stage) => ClearedStages.AddIfNew(stage);
    public bool HasUserClearedStage(int stageId) => ClearedStages.Has(stageId);
    public CUserClearedStageVO? GetUserClearedStage(int stageId) => ClearedStages.Find(stageId);

    /// <summary>Until a planet's last stage is won, its great lamp is dark in all its pictures.</summary>
    public bool IsGreatLampLit(int spaceId) => Tables.CampaignStageTable13.FindBySpaceId(spaceId)
        .Any(stage => stage.stage_type == CAMPAIGN_STAGE_TYPE_13.GOAL && HasUserClearedStage(stage.stage_id));

    public void UpdateUserClearedStage(CUserClearedStageVO stage)
    {
        if (GetUserClearedStage(stage.StageId) is not { } held)
            return;

        _clearStagePrevLv = held.ClearLv;
        ClearedStages.Update(stage);
    }

    public void AddOrUpdateUserClearedStage(CUserClearedStageVO stage)
    {
        if (HasUserClearedStage(stage.StageId))
            UpdateUserClearedStage(stage);
        else
            AddUserClearedStage(stage);
    }

    /// <summary>The stars that the last update of a stage replaced. It tells them once, then 0.</summary>
    public int GetClearStagePrevLv() => Interlocked.Exchange(ref _clearStagePrevLv, 0);
}
