using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>The banner that tells how a battle has ended.</summary>
public sealed class Battle_ResultIntro : UiBase
{
    private const int VictoryMs = 1110;
    private const int DefeatMs = 1250;
    private const int RewardsMs = 2500;

    private SceneObject trs_clear = null!;
    private SceneObject trs_fail = null!;
    private SceneObject trs_won = null!;
    private ScrollItemContainer<Won> stm_won = null!;

    public static Battle_ResultIntro Open() => UiManager.Instance.OpenPanel<Battle_ResultIntro>();

    /// <param name="isLeg">Whether the way goes on at once, and leaves no time for a whole fanfare.</param>
    /// <param name="rewards">What was won, where no result screen will tell.</param>
    public Task ShowVictory(bool isLeg = false, params IReadOnlyList<Data_BattleResult.RewardData> rewards)
    {
        trs_won.SetActive(rewards.Count > 0);
        stm_won.Init(() => rewards.Count, (index, item) => item.Show(rewards[index]));
        stm_won.Refresh();
        return Show(trs_clear, isLeg ? "sting.leg" : "sting.victory", rewards.Count > 0 ? RewardsMs : VictoryMs);
    }

    public Task ShowDefeat() => Show(trs_fail, "sting.defeat", DefeatMs);

    public override void OnEscape() { }

    private async Task Show(SceneObject banner, string sound, int milliseconds)
    {
        banner.SetActive(true);
        Sounds.Play(sound);
        await this.Delay(milliseconds, Clock.Scaled);

        banner.SetActive(false);
        OnHide(0);
    }

    private sealed class Won : ScrollItemBase
    {
        private Image sp_item = null!;
        private Label txt_item = null!;

        public void Show(Data_BattleResult.RewardData reward)
        {
            sp_item.Picture = RewardUtil.GetRewardThumbnail((int)reward.rewardType, reward.uid);
            txt_item.Text = $"{Battle_Result.FormatNumberInThreeDot(reward.qty)} {Battle_Result.NameOf(reward.rewardType, reward.uid)}";
        }
    }
}
