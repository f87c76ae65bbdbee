using Engine.Assets.Downloads;
using Engine.Hosting;
using Kav.Assets;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

// The steps of a change, in their order. The numbers are what the gauge shows.
public sealed partial class CSceneModel
{
    private int StageId => PlaceOf(SceneType.Battle);

    private async Task Switch(CSceneData data, (Type?, object?) param)
    {
        var frame = SceneFrame.Current;

        m_Param = param;
        Sounds.Play("ui.screen");
        IDisplay.Current?.Prepare(data.Pages);
        await frame.Cover(data, CurrentSceneType, StageId);
        m_OnLoadingScreenShowedSubject.OnNext(data.Type);
        await LoadLabels(data.AddressableLabels);

        _standing = null;

        // The campaign and the battle are made of panels in either generation.
        Screens.Clear(isForceAll: data.TransitionType == TransitionType.Loading_Minigame);

        frame.Empty();
        CBelowHudPanelModel.Current.CloseAll();

        var music = SoundManager.Instance.SetMusicPlayWithSceneChange(data.Type, PlaceOf(data.Type));

        // Other scenes steer their song's layers, and so must find it playing. The lobby can open while its own fades in.
        if (data.Type == SceneType.Lobby)
            music.Forget();
        else
            await music;

        await ShowProgress(0.5f);

        await Load(data);
        Arrive(data.Type);
        await ShowProgress(1);

        var hud = frame.MakeHud(data);
        Screens.ClearHudOptionStack();
        await Enter(data.Type, hud, frame.Uncover);
    }

    private async Task ReturnToLogin(CSceneData data)
    {
        await Screens.LoadTransition(data.TransitionType, CurrentSceneType, SceneType.Login);

        _standing = null;

        // Whatever trip has ended here, the next login begins in the lobby.
        CUserInfo.Instance.ClearLobbyDestContent();
        Screens.Clear(isForceAll: data.TransitionType != TransitionType.Loading);
        Screens.CloseAllSystemPopup();
        CPopupModel.Current.CloseAll();
        Screens.HideScanHUD();
        UIHUDManager.Instance.ReplaceSubHud(null, alwaysShowMainHud: false);
        await Load(data);

        // From here on the login asks for the way into the game.
        _isReturningToLogin = false;
        await Enter(SceneType.Login, null, Screens.UnloadTransition);
    }

    private int PlaceOf(SceneType type) => type switch
    {
        SceneType.Campaign => CUserInfo.Instance.CurrentSpaceId,
        _ when m_Param.Value is IScenePlace entry => entry.PlaceIn(type),
        _ => 0,
    };

    private async Task LoadLabels(IReadOnlyList<string?> labels)
    {
        var loader = CAddressableLoader.Instance;

        LoadingProgress = 0.1f;
        await this.Until(() => !loader.IsDownloading);

        foreach (var label in labels.Where(label => !string.IsNullOrEmpty(label)))
        {
            LoadingProgress = 0.1f + 0.2f / labels.Count;
            await loader.LoadAsyncByLabel(label!, m_Progress);
        }

        await ShowProgress(0.3f);
        Sound.Global.SoundManager.Instance.LoadSoundAssets([.. m_SoundAssets]);
        m_SoundAssets.Clear();
    }

    private async Task Load(CSceneData data)
    {
        var download = AssetDownloads.Current.Download(data.SceneAssetReference);

        while (!download.IsDone)
            await ShowProgress(0.5f + 0.5f * download.Progress);

        await download.Task;
        Template.LoadScene(data.SceneAssetReference);
    }

    private void Arrive(SceneType type)
    {
        (PrevSceneType, CurrentSceneType) = (CurrentSceneType, type);
        m_OnChangeScene.OnNext(type);
    }

    private async Task Enter(SceneType type, SceneObject? hud, Func<Task> uncover)
    {
        var script = SceneManager.Current.FindFirst<CSceneBase>();

        if (script != null && !await script.InitScene(type, hud))
            throw new DeclinedException($"{script} could not get ready.");

        ClearUp();
        await uncover();

        if (script != null)
            script.EnterScene(type);

        (_standing, _entered) = (type, (type, m_Param));
    }

    // The garbage of a change goes while the cover still hides the pause. The second time, what lives on leaves the young generations,
    // which would otherwise be copied once more in the middle of the first room that is opened.
    private static void ClearUp()
    {
        GC.Collect(1);
        GC.Collect(1);
    }

    private async Task ShowProgress(float share)
    {
        LoadingProgress = share;
        await this.NextFrame();
    }
}
