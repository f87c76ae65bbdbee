using Engine.Animation;

namespace Kav.Features.Campaign;

/// <summary>The bubble over a stage that shows a reward still to be won there.</summary>
public sealed class CCampaignMap_RewardTooltipPresenter : Presenter<ICampaignMap_RewardTooltipView>
{
    public void Setup(CampaignStageReward13Data? rewardInfo)
    {
        if (rewardInfo is not null)
            RewardUtil.SetRewardInfo(View.Thumbnail, View.RewardCount, (int)rewardInfo.reward_type, rewardInfo.reward_uid, rewardInfo.qty);

        PlayAnimator("Reward_Idle");
    }

    public void PlayAnimator(string name) => View.TooltipAnimator.Play(name, 0);

    /// <summary>Moves up, so that the pin can stand on the same stage.</summary>
    public void MakeRoomForPin() => View.Lift();
}

public interface ICampaignMap_RewardTooltipView
{
    Label RewardCount { get; set; }

    Image Thumbnail { get; set; }

    Animator TooltipAnimator { get; }

    void Lift();
}

public sealed class CCampaignMap_RewardTooltipView : View, ICampaignMap_RewardTooltipView
{
    private const float PinHeight = 132;
    private const float LiftSeconds = 0.25f;

    [Child("sp_Reward")] private Image m_RewardThumbnail = null!;
    [Child("txt_Count")] private Label m_RewardCount = null!;
    private UiRect trs_Lift = null!;

    public Label RewardCount { get => m_RewardCount; set => m_RewardCount = value; }

    public Image Thumbnail { get => m_RewardThumbnail; set => m_RewardThumbnail = value; }

    public Animator TooltipAnimator => Object.Get<Animator>()!;

    public void Lift() => this.Tween(
        trs_Lift.AnchoredPosition, Vector2.UnitY * PinHeight, LiftSeconds, Clock.Unscaled, place => trs_Lift.AnchoredPosition = place);
}
