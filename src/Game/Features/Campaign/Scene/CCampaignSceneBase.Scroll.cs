using Kav.Sound;
using Kav.Ui.Battle;

namespace Kav.Features.Campaign;

// Scrolling, the finders and the pin. Positions run from 0 at the map's left end to 1 at its right.
public sealed partial class CCampaignSceneBase
{
    private const float Centre = 0.5f;
    private const float ScrollSeconds = 0.5f;
    private const int Hundredths = 100;

    private readonly Amount<int> m_CurrentFinderId = new();
    private Tween? m_FinderMoveSequence;
    private SceneObject? m_PlayablePin;
    private double m_CampaignScrollBeforePos;
    private int _scrolls;

    private ScrollView m_CampaignMapScrollRect => _ground.Scroll;

    // Both move when the window changes its shape. The map ends at a locked crack.
    private float m_CampaignScrollLimitPos =>
        m_StageLockPrst is { Object.ActiveSelf: true } crack ? GetNormalizePosOnScroll(crack.Object, pivot: 0) : 1;

    private float m_CampaignScrollCurrentPlayablePos => GetScrollPosByStageId(m_CampaignStageModel.CurrentPlayableStageId, Centre);

    private float ScrollPosition
    {
        get => (float)m_CampaignMapScrollRect.HorizontalPosition;
        set => m_CampaignMapScrollRect.HorizontalPosition = value;
    }

    /// <summary>The position that brings an object's slot to a share of the view's width: 0 is its left edge, 0.5 its middle.</summary>
    public float GetNormalizePosOnScroll(SceneObject stageObj, float pivot)
    {
        var (content, view) = (m_CampaignMapScrollRect.Content.Width, m_CampaignMapScrollRect.Rect.Width);

        // Slots are measured from the content's right edge.
        return content > view ? Math.Clamp((content + stageObj.Parent!.LocalPosition.X - view * pivot) / (content - view), 0, 1) : 0;
    }

    public float GetScrollPosByStageId(int stageId, float pivot) =>
        m_StageList.TryGetValue(stageId, out var stage) ? GetNormalizePosOnScroll(stage.Object, pivot) : 0;

    public void MoveToScrollCustomPosition(int stageId, float duration) =>
        SetTweenFinderMove(GetScrollPosByStageId(stageId, Centre), duration);

    public void SetTweenFinderMove(float value, float duration)
    {
        InitFinderMoveSequence();

        if (duration == 0)
            ScrollPosition = value;
        else
            m_FinderMoveSequence = _ground.Tween(ScrollPosition, value, duration, Clock.Scaled, position => ScrollPosition = position);
    }

    public void InitFinderMoveSequence()
    {
        m_FinderMoveSequence?.Kill();
        m_FinderMoveSequence = null;
    }

    public void CheckScrollLimit()
    {
        // Not at the limit itself: setting the position would also stop a turn of the wheel that leads away from it.
        if (ScrollPosition > m_CampaignScrollLimitPos)
            ScrollPosition = m_CampaignScrollLimitPos;
    }

    /// <summary>Goes on to the next stage that lacks stars, or to the next adventure that lacks trophies.</summary>
    public void StageFinder(bool isStar)
    {
        var currentId = m_CurrentFinderId.Value;
        var candidates = m_CampaignStageModel.CampaignStages.Values
            .Where(stage => stage.state != CampaignStageInfo.BlockState.HIDE && stage.isAdventure != isStar).ToList();
        var unfinished = candidates.FindAll(stage => stage.grade < Limits.MostStars);

        ShowStageFindImage(currentId, false);

        if ((unfinished.Find(stage => stage.stageId > currentId) ?? unfinished.FirstOrDefault()) is not { } target)
        {
            var (why, what) = (candidates.Count > 0 ? "FULL" : "NO", isStar ? "STAR" : "TROPHY");
            Screens.ToastMessageOnceInDuration(Words.Of($"COMMON_FINDER_{why}_{what}_TEXT"));
            return;
        }

        uiPanel.ShowPlaceBtn(target.stageId != m_CampaignStageModel.CurrentPlayableStageId);
        m_CurrentFinderId.Value = target.stageId;
        ShowStageFindImage(target.stageId, true);

        var marked = m_StageList[target.stageId].Object;
        AnyScreenInputCatcher.Instance.PutAwayAtNextInput(marked, () => ShowStageFindImage(target.stageId, false));
        Sounds.Play("ui.swipe");
    }

    public void ShowStageFindImage(int stageId, bool show)
    {
        if (!m_StageList.TryGetValue(stageId, out var stage))
            return;

        stage.Object.Parent!.SiblingIndex = show ? int.MaxValue : m_StageList.IndexOf(stageId);
        stage.ShowFindNotice(show);
        m_PlayablePin?.SetAsLastSibling();
    }

    public void SetCurrentPlayableStagePin()
    {
        var stageId = User.GetCurrentStageIdBySpace(m_CurrentSpaceId)?.StageId ?? m_StageList.Keys.FirstOrDefault();

        if (m_StageList.GetValueOrDefault(stageId)?.Object.Parent is not { } slot)
            return;

        m_PlayablePin ??= Template.Instantiate(m_PinTemplate, slot.Parent);
        StandOn(slot, m_PlayablePin);
        m_PlayablePin.SetAsLastSibling();
        m_StageRewardList.GetValueOrDefault(stageId)?.MakeRoomForPin();
    }

    protected override void OnUpdate()
    {
        if (_ground == null)
            return;

        CheckScrollLimit();

        if (m_CampaignMapScrollRect.Dragging.CurrentValue)
            FollowDrag();

        if (isPlayNow)
            NoteEarlyPress();
        else
            uiPanel.ShowPlaceBtn(Math.Abs(ScrollPosition - m_CampaignScrollCurrentPlayablePos) * Hundredths >= 1);
    }

    private void FollowDrag()
    {
        var position = Math.Truncate(ScrollPosition * Hundredths);

        if (position != m_CampaignScrollBeforePos)
            uiPanel.PlayScrollAni(position < m_CampaignScrollBeforePos ? "Scroll_L" : "Scroll_R");

        m_CampaignScrollBeforePos = position;
    }

    private void ReturnToPlayableStage()
    {
        ShowStageFindImage(m_CurrentFinderId.Value, false);
        m_CurrentFinderId.Value = m_CampaignStageModel.CurrentPlayableStageId;
        ShowStageFindImage(m_CurrentFinderId.Value, false);
    }

    internal async Task ScrollToStage(int stageId)
    {
        var scroll = ++_scrolls;

        uiPanel.MovePlace = true;
        MoveToScrollCustomPosition(stageId, ScrollSeconds);
        await this.DelaySeconds(ScrollSeconds, Clock.Scaled);

        if (scroll == _scrolls)
            uiPanel.MovePlace = false;
    }
}
