using Engine.Assets.Downloads;

namespace Kav.Ui.Framework;

/// <summary>The layers of the UI, from bottom to top.</summary>
public enum CanvasType
{
    Panel,
    Hud,
    BelowPopup,
    Popup,
    AbovePopup,
    Screen,
    Touch,
}

/// <summary>Opens and closes every screen by its key, which is the name of its template: Panel_Lab lies at ui/panel/panel_lab.</summary>
public sealed partial class UiManager : Singleton<UiManager>
{
    // A canvas that belongs to a scene has layer 0, and lies below all of these.
    private const int LowestLayer = 1;

    public Dictionary<CanvasType, SceneObject> dicCanvas { get; } = [];

    public float fadeDuration { get; set; } = 0.3f;

    public Vector2 minAspectRatio { get; } = new(4, 3);

    public Vector2 maxAspectRatio { get; } = new(22, 9);

    /// <summary>What the newest panel asked for. The UI is drawn flat either way.</summary>
    public bool IsPerspective { get; private set; } = true;

    public static string AddressOf(string key) => $"ui/{key.Split('_')[0]}/{key}".ToLowerInvariant();

    public void SetCameraProjectionType(bool isPerspective) => IsPerspective = isPerspective;

    /// <summary>Takes away the screens of the scene that is being left. Dialogs, toasts and HUDs stay.</summary>
    /// <param name="isForceAll">The loading screens go too.</param>
    public void Clear(bool isForceAll)
    {
        string[] kept = isForceAll ? [] : [Panel_Loading.Key, Panel_ScanLoading.Key];

        panelStack.Clear();

        foreach (var key in kept.Where(panelList.ContainsKey))
            panelStack.Push(key);

        foreach (var key in panelList.Keys.Except(kept).ToList())
            panelList.Destroy(key);

        var loose = dicCanvas[CanvasType.Panel].Children.ToList();

        loose.Remove(loose.Find(child => child.Name == currentPanel)!);
        loose.ForEach(child => child.Destroy());
        pieceList.DestroyAll();
        CloseAllPopup();
    }

    // Each layer is a canvas of its own, so that the order of a nested canvas never lifts it over a higher layer.
    protected override void OnCreated()
    {
        base.OnCreated();

        foreach (var type in Enum.GetValues<CanvasType>())
        {
            dicCanvas[type] = Canvas.Create($"{type}", LowestLayer + (int)type).Object;
            dicCanvas[type].SetParent(Object);
        }
    }

    protected override void OnUpdate()
    {
        if (Sound.SoundManager.Exists)
            Sound.SoundManager.Instance.Music.Tune.GivesWay = HasOpenPopups;

        var input = InputState.Current;

        if (input.WasReleased() && isTouchEffectVisible)
            ShowTouch(input.Pointer);

        WatchKeys();
        HandKeysToStory(input);

        if (input.BackPressed)
            OnEscape();

        WatchTab(input);
        WatchMainKeys(input);
    }

    /// <summary>The view is inactive: none of its hooks has run yet.</summary>
    private static TView Make<TView>(string key, SceneObject parent, string? address = null)
        where TView : UiBase
    {
        var made = Template.Instantiate(address ?? AddressOf(key), parent, active: false);

        made.Name = key;

        if (made.Get<TView>() is { } view)
            return view;

        made.Destroy();
        throw new TemplateException($"The root of {key} has no {typeof(TView).Name}: name the file after its class.");
    }

    private Task Fetch(string key) => AssetDownloads.Current.Download(AddressOf(key)).Task.For(this);
}
