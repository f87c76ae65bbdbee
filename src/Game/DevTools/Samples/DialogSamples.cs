namespace Kav.DevTools.Samples;

internal sealed class MessageBoxSample() : ScreenSample(Popup_MessageBox.Key, () =>
    UiManager.Instance.DisplayDialog("Notice", "Is everybody on board?", MessageBoxInfo.UsualSize, "Yes", "No"));

internal sealed class SystemDialogSample() : ScreenSample(Popup_System.Key, () =>
    UiManager.Instance.DisplaySystemDialogAsync("Notice", "Is everybody on board?", "Yes", "No").Forget());

internal sealed class LoadingSample() : ScreenSample(Panel_Loading.Key, () =>
    UiManager.Instance.LoadTransition(TransitionType.Loading, SceneType.Login, SceneType.Lobby).Forget());

internal sealed class ScanLoadingSample() : ScreenSample(Panel_ScanLoading.Key, () =>
    UiManager.Instance.LoadTransition(TransitionType.Cloud, SceneType.Collection, SceneType.ScanNew).Forget());
