/*
 * Draws the stops and paths of an adventure from its model. Setup binds the model, collects the
 * path pieces, creates the pin and draws, so it has to come before the other calls; in the
 * selecting form it also starts to follow the model's events. RefreshMinimap replaces the markers
 * in m_StageList with new ones for the shown stages and then updates the paths, which stay the
 * same pieces throughout. A marker should therefore not be held across a refresh, but found again
 * by its stage id.
 */
using Kav.Battle.Adventure;
using static Kav.Battle.Adventure.AdventurePath;
using static Kav.Battle.Adventure.AdventureStage;
using static Kav.Data.ADV_STAGE_SITUATION_TYPE_13;

namespace Kav.Features.Adventure;

/// <summary>Draws an adventure as stops and paths with a pin on the squad's place. Its selecting form lets the player pick a way.</summary>
public sealed partial class CMinimapManager : MonoBase
{
    private const int StageDebugTextSize = 25;
    private const int PathDebugTextSize = 30;

    private readonly List<CMinimapStagePresenter> m_StageList = [];
    private readonly Dictionary<string, CMinimapPathPresent> m_PathPresenters = [];
    [TemplateMember] private string m_StageBaseTemplate = "";
    [TemplateMember] private string m_StagePinTemplate = "";
    private MINIMAP_TYPE m_MinimapType = MINIMAP_TYPE.SMALL;

    public enum MINIMAP_TYPE
    {
        NONE,
        SMALL,
        EXTENSION_NORMAL,
        EXTENSION_SELECT,
    }

    public AdventureStageModel AdventureStageModel { get; private set; } = null!;

    /// <summary>Opens the enlarged minimap, once <see cref="SetMinimapMaskButton"/> has bound it.</summary>
    public Button? m_MinimapMaskButton { get; set; }

    /// <summary>Hidden while the enlarged minimap is open.</summary>
    public SceneObject? m_HideMinimap { get; set; }

    private MinimapGround Ground => Object.Get<MinimapGround>()!;

    /// <param name="adventure">The adventure to draw; without one, the running one.</param>
    public void Setup(MINIMAP_TYPE type, AdventureStageModel? adventure = null)
    {
        ClearDisposable();
        m_MinimapType = type;
        AdventureStageModel = adventure ?? AdventureStageModel.Current ?? throw new InvalidOperationException("No adventure is running.");
        Ground.Setup(AdventureStageModel.MainStageId);
        m_StageList.Clear();
        // The path pieces and the pin have to exist before Redraw: DrawPaths throws for a path
        // without a piece, and placing the pin needs its object.
        InitPathList();
        InitPinPoint();
        Redraw();

        if (type == MINIMAP_TYPE.EXTENSION_SELECT)
            FollowAdventure();
    }

    public SceneObject? GetStageTransformByPosIdx(int posIdx) => Object.Find($"Stages/POS_Stage_{posIdx}");

    public void InitPathList()
    {
        m_PathPresenters.Clear();

        foreach (var piece in Object.AllInChildren<CMinimapPathView>(includeInactive: true).Select(view => view.Object))
        {
            // The key is the piece's name without its prefix, and has to equal the model's pathId:
            // two positions joined by an underscore, such as 3_4.
            var path = m_PathPresenters[piece.Name[MinimapGround.PathPrefix.Length..]] = piece.GetOrAdd<CMinimapPathPresent>();
            path.SetStatus(PathStatus.None, PathDirection.None);
        }
    }

    /// <param name="type">The situation whose changes of that stage are being shown; NONE for a plain redraw.</param>
    public void RefreshMinimap(int advStageId, ADV_STAGE_SITUATION_TYPE_13 type)
    {
        if (AdventureStageModel is null)
            return;

        // Groups the stage ids by kind of change; a kind that does not occur yields an empty
        // group.
        var changes = AdventureStageModel.ChangesOf(advStageId, type).ToLookup(change => change.changes, change => change.uid);
        var shown = AdventureStageModel.AdventureStages.Values
            .Where(stage => stage.status is not (StageStatus.None or StageStatus.Hide)).ToList();

        // Has to run before the list is cleared. Only markers whose stage is no longer shown
        // vanish this way; the others are replaced when DrawStage empties their anchor.
        foreach (var marker in m_StageList.Where(marker => marker != null && !shown.Exists(stage => stage.advStageId == marker.AdvStageId)))
            marker.Vanish();

        m_StageList.Clear();

        foreach (var stage in shown)
        {
            var marker = DrawStage(stage, type);

            // A stop that has just come up is animated only if the same situation hides none;
            // otherwise it is simply there.
            if (changes[ADV_STAGE_CHANGES_TYPE_13.SHOW_SUB_STAGE].Contains(stage.advStageId)
                && !changes.Contains(ADV_STAGE_CHANGES_TYPE_13.HIDE_SUB_STAGE))
                marker.ComeIntoView();
        }

        // Positions are passed as strings, because DrawPaths compares them with the parts of a
        // pathId.
        DrawPaths([.. shown.Select(stage => $"{stage.pos}")]);
    }

    public MINIMAP_STAGE_BG_TYPE GetStageBgType(int advStageId, ADV_STAGE_SITUATION_TYPE_13 stageSituationType)
    {
        var (model, current) = (AdventureStageModel, AdventureStageModel.CurrentAdvStageId);
        var isNext = AdventureStageModel.GetNextAdvStagesByAdvStageId(current).Contains(advStageId);
        // The current stage is always within reach. A stage after it is so only once the current
        // one is cleared, and not while an entry is being shown, when the way has already been
        // chosen.
        var isReachable = advStageId == current || (isNext && model.IsClearedAdvStageForUI(current) && stageSituationType != STAGE_ENTER);

        // The first matching row wins. An end stage never becomes PASSED: it is End once cleared
        // or within reach, else DONOT_PASS_END. An ordinary stage that follows a cleared current
        // one gets PASS, and the same stage gets DONOT_PASS during STAGE_ENTER.
        return (model.AdventureStages[advStageId].isEndStage, model.IsClearedAdvStageForUI(advStageId), isReachable) switch
        {
            (true, false, false) => MINIMAP_STAGE_BG_TYPE.DONOT_PASS_END,
            (true, _, _) => MINIMAP_STAGE_BG_TYPE.End,
            (_, true, _) => MINIMAP_STAGE_BG_TYPE.PASSED,
            (_, _, true) => MINIMAP_STAGE_BG_TYPE.PASS,
            _ => MINIMAP_STAGE_BG_TYPE.DONOT_PASS,
        };
    }

    public void RemoveAllStages()
    {
        foreach (var marker in m_StageList.Where(marker => marker != null))
            marker.Object.Destroy();

        m_StageList.Clear();
    }

    /// <summary>
    /// Draws without the changes of a situation and puts the pin straight on the current stop,
    /// without a hop.
    /// </summary>
    private void Redraw()
    {
        RefreshMinimap(AdventureStageModel.CurrentAdvStageId, NONE);
        SetCurrentStagePinPoint();
    }

    private CMinimapStagePresenter DrawStage(AdventureStage stage, ADV_STAGE_SITUATION_TYPE_13 type)
    {
        var anchor = GetStageTransformByPosIdx(stage.pos) ?? throw new TemplateException($"The minimap has no position {stage.pos}.");
        // Emptied first, so that repeated refreshes do not pile up markers on one position.
        anchor.DestroyChildren();

        var marker = Template.Instantiate<CMinimapStagePresenter>(m_StageBaseTemplate, anchor);
        marker.Setup(stage.advStageId, stage.iconId, stage.effectId, GetStageBgType(stage.advStageId, type), m_MinimapType);
        m_StageList.Add(marker);

        if (CUserInfo.Instance.PrefDebugShowCharId)
            CUIFunc.AddDebugText(marker.Object, $"[{stage.pos}] {stage.advStageId}", 0, StageDebugTextSize);

        return marker;
    }

    /// <summary>
    /// Decides first which pieces are visible, then gives each path of the model its status. Unless
    /// AlwaysShowPath is set, the piece 3_4 is visible only while both 3 and 4 are shown positions.
    /// </summary>
    private void DrawPaths(HashSet<string> shownPositions)
    {
        // A way that the run has not come to yet is hinted at, unless that would give a hidden stop away.
        foreach (var (pathId, piece) in m_PathPresenters)
            piece.SetActive(AdventureStageModel.AlwaysShowPath || shownPositions.IsSupersetOf(pathId.Split('_')));

        foreach (var path in AdventureStageModel.AdventurePaths.Values)
        {
            // The template needs a piece for each path of the model, visible or not; a missing one
            // ends the drawing with an exception.
            var piece = m_PathPresenters.GetValueOrDefault(path.pathId)
                ?? throw new TemplateException($"{path.pathId} 에 해당하는 경로가 존재하지 않습니다.");

            // A path that is Unpassed now but was Passed before is still drawn as passed; others
            // show their own status.
            piece.SetStatus(
                path is { status: PathStatus.Unpassed, pastStatus: PathStatus.Passed } ? PathStatus.Passed : path.status, path.direction);

            if (CUserInfo.Instance.PrefDebugShowCharId)
                CUIFunc.AddDebugText(piece.Object, path.pathId, 0, PathDebugTextSize);
        }
    }
}
