using Kav.Assets;
using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

/// <summary>Opens popups by their tag, keeps them in a stack, and darkens the screen behind the top one.</summary>
public sealed partial class CPopupModel : Model
{
    internal const string BlockLayerAddress = "OldCommon/Prefabs/UI_BlockLayer";

    private const int RetryMilliseconds = 500;

    private readonly Subject<PopupTag> m_OnOpenPopup = new();
    private readonly Subject<PopupTag> m_OnClosePopup = new();
    private readonly Subject<PopupTag> m_OnHidePopup = new();
    private readonly Subject<(PopupTag, bool)> m_TopPopupTag = new();
    private readonly List<(PopupTag Tag, bool UsesBlockLayer)> m_OpenTagStack = [];
    private readonly OrderedDictionary<PopupTag, SceneObject> m_OpenPopups = [];
    private readonly Dictionary<PopupTag, string> m_Prefabs = [];
    private CBlockLayerPresenter? m_BlockLayer;

    public CPopupModel() =>
        CAddressableLoader.Instance.ObserveFetchPopup().Subscribe(found => AddPopup(found.Tag, found.Template)).AddTo(this);

    public static CPopupModel Current => CModelManager.Instance.Get<CPopupModel>();

    public bool IsExistOpenPopup => m_OpenPopups.Count > 0;

    /// <summary>Whether the dark layer belongs behind the popup that <see cref="GetBlockingPopup"/> finds.</summary>
    internal bool IsBlockLayerDue => Blocking.UsesBlockLayer;

    // A passing notice hides the popup below it for a moment, but takes no touches.
    private (PopupTag Tag, bool UsesBlockLayer) Blocking => m_OpenTagStack.FindLast(
        entry => GetOpenPopup(entry.Tag) is { } popup && popup.Get<UiGroup>() is not { TakesTouches: false });

    public static SceneObject GetUIRoot() => UiManager.Instance.dicCanvas[CanvasType.Popup];

    public static SceneObject GetUIHUD() => UiManager.Instance.dicCanvas[CanvasType.Hud];

    public Observable<(PopupTag Tag, bool UsesBlockLayer)> TopPopupTagAsObservable() => m_TopPopupTag;

    /// <summary>The first template of a tag stays.</summary>
    public void AddPopup(PopupTag tag, string popup) => m_Prefabs.TryAdd(tag, popup);

    /// <summary>Every baked template that names its tag is known from the start.</summary>
    public bool TryGetPrefab(PopupTag tag, out string template) =>
        (template = (m_Prefabs.GetValueOrDefault(tag) ?? TaggedTemplates.Find(tag))!) is not null;

    public bool IsOpen(PopupTag tag) => GetOpenPopup(tag) is { ActiveSelf: true };

    public SceneObject? GetOpenPopup(PopupTag tag) => m_OpenPopups.GetValueOrDefault(tag) is { IsAlive: true } popup ? popup : null;

    /// <summary>The topmost popup that can be seen.</summary>
    public (PopupTag Tag, SceneObject? Popup) GetCurrentOpenedPopup()
    {
        var tag = m_OpenTagStack.FindLast(entry => IsOpen(entry.Tag)).Tag;

        return (tag, GetOpenPopup(tag));
    }

    /// <summary>The topmost popup that keeps touches, and so keys, from what lies behind it. A passing notice does not.</summary>
    internal SceneObject? GetBlockingPopup() => GetOpenPopup(Blocking.Tag);

    /// <summary>One that is open already is set up anew and comes to the top. Null if no template has that tag.</summary>
    /// <param name="initTransform">Puts it in the middle of the screen, wherever its template has it.</param>
    public T? Open<T>(
        PopupTag tag,
        PopupOptions options = PopupOptions.Single,
        bool blockLayerUse = true,
        bool blockLayerCloseUse = false,
        bool initTransform = true,
        CPopupConfig? config = null)
        where T : CPopupPresenter, new()
    {
        if ((GetOpenPopup(tag) ?? Make(tag, initTransform)) is not { } popup)
            return null;

        if (blockLayerUse)
            InitBlockLayer(useBlockLayer: true, blockLayerCloseUse);

        m_OnOpenPopup.OnNext(tag);

        var presenter = popup.GetOrAdd<T>();

        presenter.Config = config ?? presenter.Config;
        presenter.Setup(tag, options);

        if (popup != null)
            PushToOpenTagStack(tag, blockLayerUse);

        return presenter;
    }

    /// <summary>Waits for the template to be registered, for as long as that takes.</summary>
    public async Task<T?> OpenAsync<T>(
        PopupTag tag,
        PopupOptions options = PopupOptions.Single,
        bool blockLayerUse = true,
        bool blockLayerCloseUse = false,
        bool initTransform = true,
        CPopupConfig? config = null)
        where T : CPopupPresenter, new()
    {
        while (!TryGetPrefab(tag, out _))
            await this.Delay(RetryMilliseconds, Clock.Scaled);

        return Open<T>(tag, options, blockLayerUse, blockLayerCloseUse, initTransform, config);
    }

    /// <summary>Brings back one that was hidden, as it was.</summary>
    public void Show(PopupTag tag, bool blockLayerUse = true, bool blockLayerCloseUse = false)
    {
        if (GetOpenPopup(tag) is not { } popup)
            return;

        if (blockLayerUse)
            InitBlockLayer(useBlockLayer: true, blockLayerCloseUse);

        popup.SetActive(true);
        m_OnOpenPopup.OnNext(tag);
        PushToOpenTagStack(tag, blockLayerUse);
    }

    public void Hide(PopupTag tag)
    {
        if (GetOpenPopup(tag) is not { } popup)
            return;

        popup.SetActive(false);
        m_OnHidePopup.OnNext(tag);
        RemoveFromStack(tag);
    }

    public void Close(PopupTag tag)
    {
        if (!m_OpenPopups.Remove(tag, out var popup))
            return;

        popup.Destroy();
        m_OnClosePopup.OnNext(tag);
        RemoveFromStack(tag);
    }

    public void CloseAll() => m_OpenPopups.Keys.ToList().ForEach(Close);

    /// <summary>A tag stands in the stack once.</summary>
    public void PushToOpenTagStack(PopupTag tag, bool useBlockLayer)
    {
        if (tag == PopupTag.None)
        {
            Log.Error("popupTag is None");
            return;
        }

        m_OpenTagStack.RemoveAll(entry => entry.Tag == tag);
        m_OpenTagStack.Add((tag, useBlockLayer));
        m_TopPopupTag.OnNext((tag, useBlockLayer));
    }

    /// <summary>The settings are those of the last popup that was opened with a layer, also when an earlier one comes back to the top.</summary>
    public void InitBlockLayer(bool useBlockLayer, bool useBlockLayerClose)
    {
        if (m_BlockLayer == null)
        {
            m_BlockLayer = Template.Instantiate(BlockLayerAddress, GetUIHUD(), active: false).GetOrAdd<CBlockLayerPresenter>();
            m_BlockLayer.Setup();
        }

        (m_BlockLayer.ForceInactive, m_BlockLayer.CloseButtonActive) = (!useBlockLayer, useBlockLayerClose);
    }

    private SceneObject? Make(PopupTag tag, bool initTransform)
    {
        if (!TryGetPrefab(tag, out var address))
        {
            Log.Error($"{tag}에 해당하는 팝업이 존재하지 않습니다.");
            return null;
        }

        var popup = m_OpenPopups[tag] = Template.Instantiate(address, GetUIRoot());

        if (initTransform && popup.Get<UiRect>() is { } rect)
            rect.AnchoredPosition = Vector2.Zero;

        return popup;
    }

    private void RemoveFromStack(PopupTag tag)
    {
        var wasOnTop = m_OpenTagStack is [.., var top] && top.Tag == tag;

        m_OpenTagStack.RemoveAll(entry => entry.Tag == tag);

        if (wasOnTop)
            m_TopPopupTag.OnNext(m_OpenTagStack.LastOrDefault());
    }
}
