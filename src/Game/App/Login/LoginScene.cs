using Kav.Sound;

namespace Kav.App;

/// <summary>The scene behind the title screen. Whenever it loads, the way into the game begins anew.</summary>
public sealed class LoginScene : CSceneBase
{
    public override void EnterScene(SceneType sceneType)
    {
    }

    protected override void OnStarted()
    {
        if (InitSceneStart)
            ShowTitle().Forget();
        else
            GameStart.Run();
    }

    private async Task ShowTitle()
    {
        CApplicationManager.Instance.FuelRemainTimerStop();
        MessageBroker.Publish(new SessionEnded());
        UiManager.Instance.HideMainHUD();
        Sounds.PlaySong("title").Forget();

        await UiManager.Instance.OpenPanelAsync(Panel_Login.Key, CanvasType.Panel, new Data_PanelLogin()).For(this);
        LoginProcessManager.Instance.Initialize();

        // Should the game's files be replaced while it runs, this can still be shown.
        UiManager.Instance.LoadSystemPopup(Popup_System.Key);
    }
}
