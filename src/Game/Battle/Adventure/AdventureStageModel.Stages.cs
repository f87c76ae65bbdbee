using static Kav.Battle.Adventure.AdventureStage;
using static Kav.Data.ADV_STAGE_CHANGES_TYPE_13;

namespace Kav.Battle.Adventure;

// The stages on the minimap, and the table's changes to them.
public sealed partial class AdventureStageModel
{
    public static CampaignAdvStageChanges13Data[] ChangesOf(int advStageId, ADV_STAGE_SITUATION_TYPE_13 situation) =>
        Array.FindAll(Tables.CampaignAdvStageChangesTable13.FindByAdvStageId(advStageId), change => change.situation == situation);

    public bool TryGetAdventureStage(int id, out AdventureStage stage) => AdventureStages.TryGetValue(id, out stage!);

    public bool IsClearedAdvStage(int id) => ClearedAdvStages.Contains(id);

    public bool IsLikeClearedAdvStage(int id) => m_LikeClearedAdvStages.Contains(id);

    public bool IsPastClearedAdvStage(int id) =>
        TryGetAdventureStage(id, out var stage) && PastClearedAdvStagesPos?.Contains(stage.pos) == true;

    public bool IsClearedAdvStageForUI(int id) => IsClearedAdvStage(id) || IsLikeClearedAdvStage(id) || IsPastClearedAdvStage(id);

    public bool IsCurrentAdvStage(int id) => id == CurrentAdvStageId || AdventureStages[id].changeAdvStageId == CurrentAdvStageId;

    public void AddClearedAdvStage(int advStageId) => AddOnce(ClearedAdvStages, advStageId);

    public void AddLikeClearedAdvStage(int id) => AddOnce(m_LikeClearedAdvStages, id);

    public void RemoveLikeClearedAdvStage(int id) => m_LikeClearedAdvStages.Remove(id);

    public void AddAdventureStage(AdventureStage stage)
    {
        if (!AdventureStages.TryAdd(stage.advStageId, stage))
            CLogger.LogError($"중복된 AdventureStage (id={stage.advStageId}).");
    }

    public void ApplyChangesAdvStage(CampaignAdvStageChanges13Data change)
    {
        CLogger.Log("{0} / {1} / {2}", change.changes, change.uid, change.uid2);

        if (!TryGetAdventureStage(change.uid, out var stage))
            AddAdventureStage(stage = From(change.uid));

        switch (change.changes)
        {
            case SHOW_SUB_STAGE: stage.status = StageStatus.Discover; break;
            case HIDE_SUB_STAGE when !IsClearedAdvStage(change.uid): Hide(stage); break;
            case SHOW_MONSTER_ICON or SHOW_ITEM_ICON or SHOW_EVENT_ICON or SHOW_BOSS_ICON: stage.iconId = change.uid2; break;
            case HIDE_MONSTER_ICON or HIDE_ITEM_ICON or HIDE_EVENT_ICON or HIDE_BOSS_ICON: stage.iconId = 0; break;
            case SHOW_EFFECT: stage.effectId = change.uid2; break;
            case HIDE_EFFECT when stage.effectId == change.uid2: stage.effectId = NoEffect; break;
            case REMOVE_CLEARED_STAGE: RemoveLikeClearedAdvStage(change.uid); break;
            case SET_END_STAGE: stage.isEndStage = true; break;
            case ADD_CLEARED_STAGE:
                AddLikeClearedAdvStage(change.uid);
                stage.changeAdvStageId = change.adv_stage_id;
                break;
        }
    }

    private static void AddOnce(List<int> ids, int id)
    {
        if (ids.Contains(id))
            CLogger.Log("이미 클리어한 스테이지 id={0}.", id);
        else
            ids.Add(id);
    }

    private void SetupStages(int mainStageId)
    {
        var rows = Tables.CampaignAdvStageTable13.FindByStageId(mainStageId)
            .ToLookup(row => row.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.START);
        var start = rows[true].FirstOrDefault() ?? throw new InvalidDataException($"{mainStageId}의 어드벤쳐 스테이지에는 시작스테이지가 존재하지 않습니다.");

        CurrentAdvStageId = start.adv_stage_id;

        foreach (var row in rows[false].Where(row => row.init_show).Prepend(start))
        {
            var stage = From(row);
            stage.status = row == start ? StageStatus.Current : StageStatus.Discover;
            AddAdventureStage(stage);
        }

        foreach (var id in AdventureStages.Keys.ToList())
        {
            foreach (var change in ChangesOf(id, ADV_STAGE_SITUATION_TYPE_13.NONE).Where(change => change.uid == id))
                ApplyChangesAdvStage(change);
        }
    }

    private void Hide(AdventureStage stage)
    {
        stage.status = StageStatus.Hide;

        if (AlwaysShowPath)
            return;

        var shown = AdventureStages.Values.Where(other => other.status != StageStatus.Hide).Select(other => $"{other.pos}").ToHashSet();

        foreach (var path in AdventurePaths.Values)
        {
            if (path.status == AdventurePath.PathStatus.Unpassed && !shown.IsSupersetOf(path.pathId.Split('_')))
                path.status = AdventurePath.PathStatus.Hide;
        }
    }
}
