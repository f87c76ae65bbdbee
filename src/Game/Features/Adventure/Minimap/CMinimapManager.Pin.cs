/*
 * Keeps the pin on the stop of the current stage, either at once through SetCurrentStagePinPoint
 * or with a hop through PlayPinPointMove. Both store the new position in m_CurrentStagePosIdx,
 * from which the next hop starts. InitPinPoint has to run first, as it creates the pin that they
 * move.
 */
using Kav.Battle.Adventure;

namespace Kav.Features.Adventure;

// The pin on the squad's stop.
public sealed partial class CMinimapManager
{
    private const float HopHeight = 40;

    private SceneObject? m_StagePin;
    private Tween? m_TweenPinpoint;
    private int m_CurrentStagePosIdx = -1;

    private int? CurrentPosition => AdventureStageModel.AdventureStages.GetValueOrDefault(AdventureStageModel.CurrentAdvStageId)?.pos;

    public void InitPinPoint()
    {
        m_StagePin ??= Template.Instantiate(m_StagePinTemplate, Object);

        if (m_CurrentStagePosIdx != -1)
            return;

        CLogger.Log("InitPinPoint CurrentAdvStageId={0}", AdventureStageModel.CurrentAdvStageId);
        m_CurrentStagePosIdx = CurrentPosition ?? -1;
    }

    public void SetCurrentStagePinPoint()
    {
        if (CurrentPosition is { } position)
            PutPin(PlaceOf(m_CurrentStagePosIdx = position));
    }

    /// <summary>Hops from the stop where the pin stands to the current one.</summary>
    public void PlayPinPointMove(float moveTime)
    {
        if (m_TweenPinpoint is { IsPlaying: true } || CurrentPosition is not { } position)
            return;

        // The left call runs first and still reads the old index; the right one then overwrites
        // it.
        var (from, to) = (PlaceOf(m_CurrentStagePosIdx), PlaceOf(m_CurrentStagePosIdx = position));

        // The sine is 0 at both ends and 1 halfway, so the pin lands exactly on the stop after
        // rising by HopHeight.
        m_TweenPinpoint = this.Tween(
            0, 1, moveTime, Clock.Unscaled,
            share => PutPin(Vector2.Lerp(from, to, share) + Vector2.UnitY * HopHeight * float.SinPi(share)));
    }

    private Vector2 PlaceOf(int position) => GetStageTransformByPosIdx(position)!.Get<UiRect>()!.AnchoredPosition;

    private void PutPin(Vector2 place) => m_StagePin!.Get<UiRect>()!.AnchoredPosition = place;
}
