using Kav.Battle.Scene;

namespace Kav.UserData;

// Where the player stands.
public sealed partial class CUserInfo
{
    /// <summary>The server holds an interrupted adventure.</summary>
    public bool HasBattlePlayData;

    /// <summary>That adventure as the server was last known to hold it; empty for none, and null until that has been asked.</summary>
    public string? BattlePlayData;

    private readonly Dictionary<int, CStageDifficultyPacket> _stageDifficulties = [];
    private SpawnHeroInfo[]? _heroSpawnData;

    public int CurrentEraId { get; private set; }
    public int CurrentSpaceId { get; private set; }
    public int CurrentEpisodeId { get; private set; }
    public int CurrentStageId { get; private set; }

    /// <summary>The planets that are open.</summary>
    public List<int> SpaceIdList { get; } = [];

    /// <summary>The last stage played on each planet.</summary>
    public List<CStageInfoVO> CurrentStageIdList { get; } = [];

    public List<int> AdventureStagesPath { get; } = [];

    public CBattlePivotDataParameterPacket? BattlePivotData { get; private set; }

    public void SetCurrentEraId(int id) => CurrentEraId = id;
    public void SetCurrentSpaceId(int id) => CurrentSpaceId = id;
    public void SetCurrentEpisodeId(int id) => CurrentEpisodeId = id;
    public void SetCurrentStageId(int id) => CurrentStageId = id;

    public void AddSpaceId(int id) => SpaceIdList.Add(id);
    public void ClearSpaceId() => SpaceIdList.Clear();
    public void ClearAdventureStagesPath() => AdventureStagesPath.Clear();

    public void SetupHeroSpawnData(SpawnHeroInfo[] heroes) => _heroSpawnData = heroes;

    public void AddCurrentStageIdList(CStageInfoVO entry) => CurrentStageIdList.Add(entry);
    public CStageInfoVO? GetCurrentStageId() => GetCurrentStageIdBySpace(CurrentSpaceId);
    public CStageInfoVO? GetCurrentStageIdBySpace(int spaceId) => CurrentStageIdList.Find(entry => entry.SpaceId == spaceId);

    public CStageInfoVO AddOrUpdateCurrentStageId(int stageId) =>
        AddOrUpdateCurrentStageId(new CStageInfoVO { SpaceId = CurrentSpaceId, StageId = stageId });

    public CStageInfoVO AddOrUpdateCurrentStageId(CStageInfoVO entry)
    {
        if (GetCurrentStageIdBySpace(entry.SpaceId) is not { } held)
        {
            AddCurrentStageIdList(entry);
            return entry;
        }

        held.StageId = entry.StageId;
        return held;
    }

    public CStageDifficultyPacket? GetStageDifficulty(int stageId) => _stageDifficulties.GetValueOrDefault(stageId);

    public void SetInitialStageDifficultyData(IEnumerable<CStageDifficultyPacket>? packets)
    {
        _stageDifficulties.Clear();

        foreach (var packet in packets ?? [])
            _stageDifficulties.TryAdd(packet.stage_id, packet);
    }

    /// <exception cref="InvalidOperationException">The stage has one: ask <see cref="GetStageDifficulty"/> first.</exception>
    public void AddStageDifficultyData(int stageId, STAGE_DIFFICULTY difficulty)
    {
        if (!_stageDifficulties.TryAdd(stageId, new() { stage_id = stageId, difficulty = difficulty }))
            throw new InvalidOperationException($"ERR stage {stageId} has a difficulty already");
    }

    public void SetBattlePivotData(CBattlePivotDataParameterPacket? packet) => BattlePivotData = packet;

    /// <summary>Keeps the pivot of the highest stage fought.</summary>
    public void UpdateBattlePivotData(int stageId, CBattlePivotDataParameterPacket packet)
    {
        if (BattlePivotData is null || stageId >= BattlePivotData.stage_id)
            BattlePivotData = packet;
    }

    /// <summary>An adventure is always fought from its start, whichever of its nodes is named; any other stage under its own id.</summary>
    public int GetStageIdForBattle(int stageId)
    {
        stageId = CampaignStages.MainStageId(stageId);

        return Tables.CampaignAdvStageTable13.FindByStageId(stageId)
            .FirstOrDefault(node => node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START)?.adv_stage_id ?? stageId;
    }

    /// <summary>Follows the player to the stage they have fought. On the map, an adventure's nodes all stand on its one stage.</summary>
    internal void MoveTo(int stageId, bool hasWon)
    {
        CurrentStageId = stageId;

        if (Tables.CampaignStageTable13[CampaignStages.MainStageId(stageId)] is { } stage)
        {
            CurrentSpaceId = stage.space_id;
            AddOrUpdateCurrentStageId(stage.stage_id);
        }

        if (hasWon && CampaignStages.EndsTutorial(stageId))
        {
            var next = CampaignStages.FirstAfterTutorial();
            (CurrentSpaceId, CurrentEpisodeId) = (next.space_id, next.episode_id);
        }
    }
}
