using Engine.Animation;

namespace Kav.Features.Campaign;

/// <summary>A stage as a button that shows its reward, and stirs while its goal reward waits to be collected.</summary>
public sealed class CCampaignMarkerPresenter : Presenter<ICampaignMarkerView>
{
    private int m_StageId;

    public void Setup(int stageId)
    {
        m_StageId = stageId;

        if (Array.Find(Tables.CampaignStageRewardTable13.FindByStageId(stageId), row => row.is_tooltip) is { } reward)
            RewardUtil.SetRewardInfo(View.Thumbnail, View.RewardCount, (int)reward.reward_type, reward.reward_uid, reward.qty);

        View.TooltipAnimator.Play(GetRewardStatus() == (int)CAMPAIGN_GOAL_REWARD_STATUS_13.COLLECTIBLE ? "Reward" : "None");
    }

    public int GetRewardStatus() => CUserInfo.Instance.GetUserClearedStage(m_StageId)?.GoalRewardStatus ?? 0;
}

public interface ICampaignMarkerView
{
    Label RewardCount { get; set; }

    Image Thumbnail { get; set; }

    string Name { set; }

    string Description { set; }

    Animator TooltipAnimator { get; }

    Observable<Unit> OnClickMarkerAsObservable();

    /// <summary>Shows the tooltip if it was hidden, and hides it if it was shown.</summary>
    void SetShowTooltip();
}

public sealed partial class CCampaignMarkerView : View, ICampaignMarkerView
{
    [Child("trs_Anchor")] public Dictionary<CampaignMarkerTooltipPosition, SceneObject> m_TooltipPositionParent = null!;

    [Child("btn_Marker")] private Button m_MarkerButton = null!;
    [Child("sp_Reward")] private Image m_ThumbnailImage = null!;
    [Child("txt_Count")] private Label m_RewardCount = null!;
    [Child("btn_Tooltip")] private Button m_TooltipButton = null!;
    [Child("trs_Tooltip")] private SceneObject m_TooltipUI = null!;
    [Child("txt_Name")] private Label m_TooltipNameText = null!;
    [Child("txt_Description")] private Label m_TooltipDescription = null!;
    private bool m_ShowTooltip;

    public Label RewardCount { get => m_RewardCount; set => m_RewardCount = value; }

    public Image Thumbnail { get => m_ThumbnailImage; set => m_ThumbnailImage = value; }

    public string Description { set => m_TooltipDescription.Text = value; }

    /// <summary>Switches the tooltip without changing what the next tap will do.</summary>
    public bool ShowTooltip { set => m_TooltipUI.SetActive(value); }

    public Animator TooltipAnimator => Object.Get<Animator>()!;

    string ICampaignMarkerView.Name { set => m_TooltipNameText.Text = value; }

    public Observable<Unit> OnClickMarkerAsObservable() => m_MarkerButton.Clicked;

    public Observable<Unit> OnClickTooltipAsObservable() => m_TooltipButton.Clicked;

    public void SetShowTooltip() => ShowTooltip = m_ShowTooltip = !m_ShowTooltip;

    protected override void OnCreated() => OnClickTooltipAsObservable().Subscribe(_ => SetShowTooltip()).AddTo(this);
}

/// <summary>Where a marker's tooltip can stand.</summary>
public enum CampaignMarkerTooltipPosition
{
    TL,
    TR,
    MC,
    BL,
    BR,
}
