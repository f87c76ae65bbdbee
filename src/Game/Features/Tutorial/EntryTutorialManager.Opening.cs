using Kav.Battle.Scene;
using Kav.Ui.Hud;

namespace Kav.Features.Tutorial;

// The opening comic, with the offer to skip the tutorial.
public sealed partial class EntryTutorialManager
{
    private async Task _OnAfterLoginProcess()
    {
        // A skip that the server refuses brings the opening again, and with it the choice.
        while (await PlayOpening())
        {
            if (await Lesson.SendLocked(new CSkipTutorialProtocolParameter()) is not null)
            {
                isTutorialSkipped = true;
                await GoAboard();
                return;
            }

            CloseComic();
        }

        User.SetPrefBattleEnableAutoPersonaSkill(false);
        (User.PrefBattleSkipPersonaCutScene, User.PrefNewBattleSpdIdx, User.PrefBattleUseDPad) = (false, 0, false);
        await Fight(CBattleSceneConfig.CreateWithTutorial_1());
    }

    /// <summary>Answers whether the player wants to skip the tutorial. The comic stays on the screen either way.</summary>
    private async Task<bool> PlayOpening()
    {
        await Lesson.ScreenIsFree();

        using var ctSrc = new CancellationTokenSource();
        var skipBtnGO = CreateTutorialSkipBtn();

        skipBtnGO.InChildren<Button>()!.Action = () => AskToSkip(skipBtnGO, ctSrc.Cancel);
        await ProcessCutScene(User.UserClearedStages.Count > 0 ? 901002 : 901001, shouldDestroy: false, token: ctSrc.Token);

        // The question may have been asked in the very frame in which the comic ended.
        await Lesson.Until(() => skipBtnGO.ActiveSelf);
        skipBtnGO.Destroy();
        return ctSrc.IsCancellationRequested;
    }

    private void AskToSkip(SceneObject skipBtnGO, Action confirm)
    {
        var (comic, shouldSkipTutorial) = (curCM!.CutEventFramePresenter, false);

        (Time.Scale, comic.paused) = (0, true);
        skipBtnGO.SetActive(false);

        var resume = Lesson.Hold(() =>
        {
            (Time.Scale, comic.paused) = (1, shouldSkipTutorial);
            skipBtnGO.SetActive(true);
        });

        var dialog = Screens.DisplayDialog(Words.Of("TUTORIAL_SKIP_TITLE"), Words.Of("TUTORIAL_SKIP_GUIDE"), MessageBoxInfo.UsualSize,
            Words.Of("PROFILE_POPUP_IMAGE_CONFIRM"), Words.Of("PROFILE_POPUP_IMAGE_CANCEL"), Confirm);

        ResumeOnceClosed(Lesson).Forget();

        void Confirm()
        {
            shouldSkipTutorial = true;
            confirm();
        }

        async Task ResumeOnceClosed(Lesson lesson)
        {
            await lesson.Next(dialog.ObserveNotifyPopupOpen().Where(isOpen => !isOpen));
            resume.Dispose();
        }
    }

    private Task GoAboard()
    {
        entryStep = EntryTutorialStep.STEP_11;
        Screens.SetHUD(new Data_PanelMainHud { isBack = false, isOption = true, isHome = true });
        return LeaveBy(() => Scenes.SetNextScene(SceneType.Lobby));
    }
}
