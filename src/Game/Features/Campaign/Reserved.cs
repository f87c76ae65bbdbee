using static Kav.Data.CAMPAIGN_MAP_OBJECT_TYPE_13;

namespace Kav.Features.Campaign;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class CBridgeMonsterData
{
    public static long GetDemandBattlePower(int stageId)
    {
        if (Tables.CampaignStageTable13[stageId] is { } stage)
            return stage.demand_bp;

        CLogger.LogError($"stageId={stageId} 가 campaign_stage_1.3 에 존재하지 않습니다.");
        return 0;
    }
}

public sealed partial class CCampaignCameraController
{
    /// <summary>Moves to an x, y and size, which may lie outside <see cref="MinMaxZoom"/>.</summary>
    public void SetTweenSequence(Vector3 position, float duration) =>
        Replace(this.Tween(m_Pos, GetPositionInsideRange(position), duration, Clock.Scaled, state => m_Pos = state));

    public void InitPanAndZoomSequence() => Replace(null);
}

public sealed partial class CCampaignMap_HardIconPresenter
{
    public void PlayIcon(string name) => View.IconAnimator.Play(name, 0);
}

public sealed partial class CCampaignMarkerView
{
    public void CloseTooltip() => ShowTooltip = m_ShowTooltip = false;
}

public sealed partial class CCampaignSceneBase
{
    public CCampaignStagePresenter? GetCurrentStage() => m_StageList.GetValueOrDefault(User.CurrentStageId);
}

public sealed partial class CCampaignStageObjectPresenter
{
    public static bool isTorchOn(CAMPAIGN_MAP_OBJECT_TYPE_13 type) => type == TORCH;
}

public sealed partial class CCampaignStagePresenter
{
    public SceneObject GetFinderObj() => View.FinderObj;
}

public sealed partial class CampaignStageModel
{
    /// <summary>Whether an ordinary stage is at most one win away from opening.</summary>
    public static bool IsPreviewStage(int stageId) =>
        Tables.CampaignStageTable13[stageId]
            is { stage_type: not (CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE or CAMPAIGN_STAGE_TYPE_13.GOAL) } stage
        && stage.before_id.Any(id => id == NoStage || IsClearedBeforeStage(id));
}

public sealed partial class Panel_CampaignMap
{
    public void SetActiveFinderBtn(bool isStar) => m_FinderButtonAnimator.Play(isStar ? "Finder_Star" : "Finder_Trophy", 1);
}
