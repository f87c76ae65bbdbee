using Kav.Sound;

namespace Kav.Ui.Battle;

// Stars and rewards come one by one. Any key or click brings the rest at once, and the buttons work all along.
public sealed partial class Battle_Result
{
    private const float BeforeStars = 0.5f;
    private const float BetweenStars = 0.38f;
    private const float BetweenRewards = 0.2f;

    private Routine? _reveal;
    private bool isSkip;

    protected override void OnUpdate() => isSkip |= InputState.Current.AnyPressed;

    private void Reveal(List<Feat> feats)
    {
        _reveal?.Stop();
        isSkip = false;

        _reveal = this.StartRoutine(async routine =>
        {
            await Pause(BeforeStars);

            foreach (var (index, feat) in feats.Index().Where(pair => pair.Item.IsDone))
            {
                stm_starItem[index].Light();
                stm_normalMissionItem[Math.Min(index, stm_normalMissionItem.Count - 1)].Light(feat);
                await Pause(BetweenStars, $"ui.star.{feat.Number}");
            }

            for (var index = 0; index < stm_rewardItem.Count; index++)
                await Pause(BetweenRewards, stm_rewardItem[index].Light());

            if (data.beforeStarCnt == 0)
                ContentManager.Instance.ShowOpenContentPopup(CONTENT_OPEN_CONDITION.STAGE_CLEAR, data.stageID);

            async Task Pause(float seconds, string? sound = null)
            {
                if (isSkip)
                    return;

                if (sound is not null)
                    Sounds.Play(sound);

                var end = Time.Unscaled + seconds;
                await routine.Until(() => isSkip || Time.Unscaled >= end, Clock.Unscaled);
            }
        });
    }
}
