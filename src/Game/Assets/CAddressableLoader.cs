using Engine.Assets;
using Engine.Assets.Downloads;
using Kav.Sound.Global;

namespace Kav.Assets;

/// <summary>
/// Readies what a scene's label stands for: fetches its bundles, and announces its panels, popups and sounds to those who register
/// them. A template is announced by its address, under the tag that its view carries.
/// </summary>
public sealed partial class CAddressableLoader : CMonoSingleton<CAddressableLoader>
{
    public const string ADDRESSABLE_RESOURCES_BASE = "Assets/AddressableResources";

    /// <summary>The empty scene that stands between two others.</summary>
    public const string LoadingScene = "scenes/LoadingScene";

    /// <summary>Popups come a little later, so that they take nothing from a scene's first moments.</summary>
    private const int PopupDelay = 3000;
    private const float DownloadShare = 0.5f;

    private const string CommentaryColor = "#FFCCA9";

    private readonly Subject<(CConstants.PopupTag, string)> m_OnFetchPopup = new();
    private readonly Subject<(CConstants.BelowHudPanelTag, string)> m_OnFetchPanel = new();
    private readonly Subject<SoundAssetData> m_OnFetchSoundAssetData = new();
    private readonly HashSet<string> m_LoadedLabels = [];

    public Observable<(CConstants.PopupTag Tag, string Template)> ObserveFetchPopup() => m_OnFetchPopup;

    public Observable<(CConstants.BelowHudPanelTag Tag, string Template)> ObserveFetchPanel() => m_OnFetchPanel;

    public Observable<SoundAssetData> ObserveFetchSoundAssetData() => m_OnFetchSoundAssetData;

    /// <summary>A label that was loaded before announces only its sounds again.</summary>
    /// <exception cref="AssetException">Its bundles could not be fetched; the call can be repeated.</exception>
    public async Task LoadAsyncByLabel(string label, ReactiveProperty<float> progress)
    {
        progress.Value = 0;
        var download = AssetDownloads.Current.Download(label);
        CLogger.LogColor($"LoadAddressable - {label}, downloadSize: {download.TotalBytes}", CommentaryColor);

        while (!download.IsDone)
        {
            progress.Value = DownloadShare * download.Progress;
            await this.NextFrame();
        }

        await download.Task;
        progress.Value = DownloadShare;

        var start = CMiscFunc.SafeGetTimer();
        Announce(label, progress);
        CLogger.LogColor($"LoadAddressable - {label}, duration: {CMiscFunc.SafeGetTimer() - start}", CommentaryColor);
    }

    public static async Task LoadAddressableSceneAsync(string scene)
    {
        var address = $"{ADDRESSABLE_RESOURCES_BASE}/{scene}";

        Template.LoadScene(LoadingScene);
        await AssetDownloads.Current.Download(address).Task;
        Template.LoadScene(address);
    }

    public static async Task<T> LoadAssetAsync<T>(string path)
        where T : class
    {
        using var handle = AssetStore.Current.LoadAsync<T>($"{ADDRESSABLE_RESOURCES_BASE}/{path}");

        return await handle;
    }

    private void Announce(string label, ReactiveProperty<float> progress)
    {
        var panels = NewTemplates(label, "Panel_");
        var popups = NewTemplates(label, "POP_");

        foreach (var (index, address) in panels.Index())
        {
            Announce(address, m_OnFetchPanel, (CBelowHudPanelView view) => view.m_PanelTag);
            progress.Value = float.Lerp(DownloadShare, 1, (index + 1f) / panels.Count);
        }

        AssetStore.Current.LoadAll<SoundAssetData>(label).ForAll(m_OnFetchSoundAssetData.OnNext);
        progress.Value = 1;
        m_LoadedLabels.Add(label);

        if (popups.Count > 0)
            AnnouncePopupsLater(popups).Forget();
    }

    private async Task AnnouncePopupsLater(List<string> popups)
    {
        await this.Delay(PopupDelay, Clock.Scaled);

        // One a frame, since the player is playing by now.
        foreach (var address in popups)
        {
            Log.Guard(() => Announce(address, m_OnFetchPopup, (CPopupView view) => view.m_PopupTag));
            await this.NextFrame();
        }
    }

    private List<string> NewTemplates(string label, string mark) =>
    [
        .. AssetStore.Current.Catalogue.WithLabel(label)
            .Where(entry => !m_LoadedLabels.Contains(label) && entry.Type == TemplateLibrary.TemplateType)
            .Where(entry => entry.Names.Any(name => name.Contains(mark)))
            .Select(entry => entry.Address),
    ];

    // The copy is never active, so none of its hooks runs.
    private static void Announce<TView, TTag>(string address, Subject<(TTag, string)> listeners, Func<TView, TTag> tagOf)
        where TView : class
        where TTag : struct, Enum
    {
        var copy = Template.Instantiate(address, active: false);
        var tag = copy.Get<TView>() is { } view ? tagOf(view) : default;
        copy.DestroyNow();

        if (!tag.IsNullOrDefault())
            listeners.OnNext((tag, address));
    }
}
