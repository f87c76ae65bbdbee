using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// The screen comes in piece by piece. Any key or click leaves out the waits that have not begun.
public sealed partial class Battle_Result
{
    private const int BeforeTitle = 600;
    private const int AfterTitle = 300;
    private const int AfterStar = 200;
    private const int HalfReward = 100;
    private const int AfterTips = 500;
    private const int BeforeContent = 500;
    private const float ScrollSeconds = 0.2f;

    /// <summary>How long the stars and rewards are left to the player before something that has opened covers them.</summary>
    private const float LookSeconds = 2.5f;
    private const float InertAlpha = 0.5f;

    private ScrollView sv_rewards = null!;
    private UiRect trs_bottomRightBtns = null!;
    private Lifetime? _reveal;
    private bool isSkip;
    private bool _isRevealed;

    /// <summary>A first Enter only shows the rest: it may still have been meant for the battle, and would pass the rewards by.</summary>
    public override bool EnterPressesMain => _isRevealed;

    /// <summary>This victory is opening a part of the game, and the buttons wait until that has been told.</summary>
    public bool haveOpenContent
    {
        get;
        private set
        {
            var buttons = trs_bottomRightBtns.Object.GetOrAdd<UiGroup>();
            (field, buttons.Interactable, buttons.Alpha) = (value, !value, value ? InertAlpha : 1);
        }
    }

    public async Task PlayResultAnimationNew()
    {
        _reveal?.Dispose();
        (_reveal, isSkip, _isRevealed) = (new Lifetime(this), false, false);

        var reveal = _reveal;
        using var skipping = AnyScreenInputCatcher.Instance.OnAnyInputOccuredOneTimeObservable().Subscribe(_ => isSkip = true);

        foreach (var later in (SceneObject[])[trs_victoryLeft, trs_defeatLeft, trs_missionLeftPanel_Defeat, trs_winChar, trs_loseChar])
            later.SetActive(false);

        await Pause(reveal, BeforeTitle);
        await (data.IsWin ? RevealVictory(reveal) : RevealDefeat(reveal));
        _isRevealed = true;
        await Pause(reveal, BeforeContent);

        if (!haveOpenContent)
            return;

        await LetPlayerLook(reveal);
        ContentManager.Instance.ShowOpenContentPopup(CONTENT_OPEN_CONDITION.STAGE_CLEAR, data.stageID);
        await reveal.Delay(BeforeContent, Clock.Scaled);
        haveOpenContent = false;
    }

    private static void ShowAll<TItem>(ScrollItemContainer<TItem> list, bool isShown) where TItem : ScrollItemBase, new() =>
        list.Foreach((_, item) => item.gameObject.SetActive(isShown));

    private static async Task LetPlayerLook(Lifetime reveal)
    {
        var (hasSeen, end) = (false, Time.Unscaled + LookSeconds);
        using var press = AnyScreenInputCatcher.Instance.OnAnyInputOccuredOneTimeObservable().Subscribe(_ => hasSeen = true);

        await reveal.Until(() => hasSeen || Time.Unscaled >= end);
    }

    private async Task RevealVictory(Lifetime reveal)
    {
        trs_victoryLeft.SetActive(true);
        await Pause(reveal, AfterTitle);

        for (var index = 0; index < Limits.MostStars; index++)
        {
            if (data.isAdventure ? data.missionList.ElementAtOrDefault(index) is not { isCleared: true } : index >= data.starCnt)
                continue;

            (data.isAdventure ? stm_trophyItem[index].trs_root : stm_starItem[index].trs_root).SetActive(true);
            await Pause(reveal, AfterStar, $"ui.star.{index + 1}");
        }

        ShowAll(stm_normalMissionItem, true);
        ShowAll(stm_advMissionItem, true);
        await RevealRewards(reveal);
        trs_winChar.SetActive(true);
    }

    private async Task RevealRewards(Lifetime reveal)
    {
        Tween? scrolling = null;
        sv_rewards.Draggable = false;

        for (var index = 0; index < stm_rewardItem.Count; index++)
        {
            stm_rewardItem[index].gameObject.SetActive(true);
            scrolling?.Kill();

            if (!isSkip && sv_rewards.Range > 0)
                scrolling = reveal.Tween(
                    (float)sv_rewards.HorizontalPosition, 1, ScrollSeconds, Clock.Scaled, at => sv_rewards.HorizontalPosition = at);

            await Pause(reveal, HalfReward);
            await Pause(reveal, HalfReward, stm_rewardItem[index].Light());
        }

        scrolling?.Kill();
        (sv_rewards.HorizontalPosition, sv_rewards.Draggable) = (1, true);
    }

    private async Task RevealDefeat(Lifetime reveal)
    {
        trs_defeatLeft.SetActive(true);
        trs_missionLeftPanel_Defeat.SetActive(true);
        await Pause(reveal, AfterTips);
        trs_loseChar.SetActive(true);
    }

    private async Task Pause(Lifetime reveal, int milliseconds, string? sound = null)
    {
        if (isSkip)
            return;

        if (sound is not null)
            Sounds.Play(sound);

        await reveal.Delay(milliseconds, Clock.Scaled);
    }
}
