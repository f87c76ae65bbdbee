using Kav.Battle.Scene;
using Kav.Kept;

namespace Kav.Battle.Adventure;

// The run's save on the server, and the roads of past runs on this device.
public sealed partial class AdventureStageModel
{
    /// <summary>The squad between two battles, with the changes made to it since the last; null during a battle.</summary>
    public CBattleSceneConfig? Squad { get; set; }

    private static CAdventureSaveManager Store => CAdventureSaveManager.Instance;

    /// <summary>Takes the shared clock over from the battle that is on the field, if one is.</summary>
    public void TakeBattleTime()
    {
        if (KeepTimelimit && BattleManager.Instance != null)
            RemainLimitTime = BattleManager.Instance.BattleTimeLimitSecondsInt;
    }

    /// <summary>Has the server keep the adventure. False if it did not, of which the caller tells.</summary>
    public Task<bool> SaveAdventureStatus()
    {
        Gather();
        return Store.SendSaveProtocol();
    }

    /// <summary>Makes the save ready, to be sent late should the game end now.</summary>
    public void KeepAdventureStatus()
    {
        Gather();
        KeptRequests.Current.Keep(Store.MakeSave());
    }

    public void SaveBattleData()
    {
        if ((Squad ?? (BattleManager.Instance != null ? CBattleSceneConfig.CreateFromCurrentState() : null)) is { } squad)
            Store.AddSaveData(BattleSaveData.Key, CBattleSceneConfig.CreateSaveDataFromBattleConfig(squad));
    }

    public void SaveMinimapData() => Store.AddSaveData(AdventureSaveData_Minimap.Key, new AdventureSaveData_Minimap
    {
        mainStageId = MainStageId,
        currentAdvStageId = CurrentAdvStageId,
        clearedAdvStages = ClearedAdvStages,
        adventureStages = AdventureStages,
        adventurePaths = AdventurePaths,
        adventureMissions = m_AdventureMissions,
        remainLimitTime = RemainLimitTime,
        likeClearedAdvStages = m_LikeClearedAdvStages,
    });

    public void SaveMinimapClearPathData()
    {
        var past = ReadPast(MainStageId) ?? new();
        var won = ClearedAdvStages.Where(AdventureStages.ContainsKey).Select(id => AdventureStages[id].pos);

        past.clearedStagesPos = [.. past.clearedStagesPos.Union(won)];
        past.paths = [.. past.paths.Union(AdventurePaths.Values.Where(path => path.isPassed).Select(path => path.pathId))];
        Store.AddLocalSaveData($"{MainStageId}", past);
        Store.LocalSaveDataToFile();
    }

    /// <summary>Takes the run over from the loaded save. False if there is none, or it does not fit the tables.</summary>
    public bool LoadAdventureStatusAsync()
    {
        var isUsable = Store.GetSaveData(AdventureSaveData_Minimap.Key, out AdventureSaveData_Minimap save)
            && AdventureSaveCheck.Fits(save);

        if (isUsable)
        {
            Restore(save);
            CLogger.Log("LoadAdventureStatusAsync CurrentAdvStageId={0}", CurrentAdvStageId);
        }

        SetupStagePastData(MainStageId);
        return isUsable;
    }

    /// <inheritdoc cref="CAdventureSaveManager.SendEnd"/>
    public Task RemoveAdventureStatus() => Store.SendEnd();

    private static AdventureLocalSaveData_Past? ReadPast(int mainStageId) =>
        Store.GetLocalSaveData($"{mainStageId}", out AdventureLocalSaveData_Past? past)
        && past is { clearedStagesPos: not null, paths: not null }
            ? past
            : null;

    private void Gather()
    {
        TakeBattleTime();
        SaveBattleData();
        SaveMinimapData();
        SaveMinimapClearPathData();
    }

    private void Restore(AdventureSaveData_Minimap save)
    {
        (MainStageId, CurrentAdvStageId, RemainLimitTime) = (save.mainStageId, save.currentAdvStageId, save.remainLimitTime);
        (ClearedAdvStages, m_LikeClearedAdvStages) = (save.clearedAdvStages, save.likeClearedAdvStages ?? []);
        (AdventureStages, AdventurePaths, m_AdventureMissions) = (save.adventureStages, save.adventurePaths, save.adventureMissions);
        SetupStageOptions(MainStageId, afterLoad: true);

        // A win is saved before the minimap has played its changes. Applied twice, they come to the same.
        foreach (var change in ChangesOf(CurrentAdvStageId, ADV_STAGE_SITUATION_TYPE_13.STAGE_CLEAR).OrderBy(change => change.play_seq))
            ApplyChangesAdvStage(change);

        EndPlaySeq = true;
    }

    private void SetupStagePastData(int mainStageId)
    {
        if (ReadPast(mainStageId) is not { } past)
            return;

        PastClearedAdvStagesPos = past.clearedStagesPos;

        foreach (var path in AdventurePaths.Values.Where(path => past.paths.Contains(path.pathId)))
            path.pastStatus = AdventurePath.PathStatus.Passed;
    }
}
