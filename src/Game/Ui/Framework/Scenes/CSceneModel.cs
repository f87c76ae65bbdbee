using Engine.Assets;
using Kav.App;
using Kav.Assets;
using Kav.Features.Campaign;
using Kav.Sound.Global;

namespace Kav.Ui.Framework;

/// <summary>Every change of scene: a caller names the scene and hands over its entry record, and the model does the rest.</summary>
public sealed partial class CSceneModel : Model
{
    private readonly Dictionary<SceneType, CSceneData> m_SceneDatas = [];
    private readonly Subject<SceneType> m_OnChangeScene = new();
    private readonly Subject<SceneType> m_OnLoadingScreenShowedSubject = new();
    private readonly List<SoundAssetData> m_SoundAssets = [];
    private readonly Value<float> m_Progress = new();
    private (Type? Type, object? Value) m_Param;
    private bool _isReturningToLogin;

    public CSceneModel()
    {
        CAddressableLoader.Instance.ObserveFetchSoundAssetData().Subscribe(m_SoundAssets.Add).AddTo(this);
        Log.Guard(LoadSceneModelAssets);
    }

    public static CSceneModel Current => CModelManager.Instance.Get<CSceneModel>();

    public SceneType PrevSceneType { get; private set; }

    /// <summary>Changes only when the new scene has been loaded, and not at all on the way back to the login.</summary>
    public SceneType CurrentSceneType { get; private set; }

    public bool InitSceneData { get; private set; }

    public Observable<SceneType> OnChangeScene => m_OnChangeScene;

    public Observable<SceneType> OnLoadingScreenShowedObservable => m_OnLoadingScreenShowedSubject;

    /// <summary>Progress of the label that is being loaded, from 0 to 1.</summary>
    public ReadOnlyReactiveProperty<float> Progress => m_Progress;

    /// <summary>The gauge of the loading screen that is up.</summary>
    public float LoadingProgress
    {
        get => Screens.LoadingScreen?.LoadingProgress ?? 0;
        set => Screens.LoadingScreen?.LoadingProgress = value;
    }

    private static UiManager Screens => UiManager.Instance;

    public bool TryGetSceneData(SceneType sceneType, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out CSceneData? data) =>
        m_SceneDatas.TryGetValue(sceneType, out data);

    /// <summary>From now on its type of scene stands for this record.</summary>
    public void Replace(CSceneData data) => m_SceneDatas[data.Type] = data;

    /// <summary>Whether the game has that scene, so that a door to it can be shown as open.</summary>
    public bool CanEnter(SceneType sceneType) =>
        TryGetSceneData(Resolve(sceneType), out var data) && Template.Exists(data.SceneAssetReference);

    public void SetNextScene(SceneType sceneType) => Request(sceneType, default);

    /// <param name="param">The scene reads it with <see cref="TryGetParam"/>, by exactly this type.</param>
    public void SetNextScene<T>(SceneType sceneType, T param) => Request(sceneType, (typeof(T), param));

    public void SetNextSceneParam<T>(T param) => m_Param = (typeof(T), param);

    /// <summary>Reading does not use the record up.</summary>
    public bool TryGetParam<T>(out T result)
    {
        var isStored = m_Param.Type == typeof(T);

        result = isStored ? (T)m_Param.Value! : default!;
        return isStored;
    }

    /// <summary>Answers whether the change has begun; it does not if the player declines a download that the space needs.</summary>
    public async Task<bool> MoveToCampaignScene(CCampaignSceneConfig config, bool belowHudPanelCloseAll = false)
    {
        if (!await AddressableManager.Instance.AdditionalBundleDownloads(config.spaceId))
            return false;

        if (belowHudPanelCloseAll)
            CBelowHudPanelModel.Current.CloseAll();

        SetNextScene(SceneType.Campaign, config);
        return true;
    }

    /// <summary>While the login is still at work, it only begins again.</summary>
    public void MoveToLoginScene()
    {
        if (LoginProcessManager.Exists && !LoginProcessManager.Instance.IsTasksCompleted)
        {
            LoginProcessManager.Instance.RestartProcess();
        }
        else if (!_isReturningToLogin)
        {
            _isReturningToLogin = true;
            Enqueue(SceneType.Login, ReturnToLogin);
        }
    }

    /// <summary>Loads a scene with no cover, music or script steps.</summary>
    public async Task<bool> LoadScene(SceneType sceneType)
    {
        if (!TryGetSceneData(sceneType, out var data))
            return false;

        await Load(data);
        Arrive(sceneType);
        return true;
    }

    private static SceneType Resolve(SceneType type) => type == SceneType.Scan && CSceneBase.UseNewUiSystem ? SceneType.ScanNew : type;

    private void Request(SceneType nextSceneType, (Type?, object?) param)
    {
        if (nextSceneType == SceneType.Init)
            throw new ArgumentException("The boot scene is never a target.", nameof(nextSceneType));

        // A door that was pressed just before would pull the player off the title again.
        if (!_isReturningToLogin)
            Enqueue(Resolve(nextSceneType), data => Switch(data, param));
    }

    private void LoadSceneModelAssets()
    {
        foreach (var type in Enum.GetValues<SceneType>().Where(type => type != SceneType.Init))
        {
            var address = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/SceneModel/{type}.asset";
            var data = AssetStore.Current.Load<CSceneData>(address);

            if (!m_SceneDatas.TryAdd(data.Type, data))
                throw new InvalidDataException($"Asset:{address} has duplicate SceneType:{data.Type}. Check asset!");
        }

        InitSceneData = true;
    }
}
