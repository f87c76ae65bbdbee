using Kav.Assets;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

/// <summary>Opens full-screen panels by their tag. One is seen at a time, and closing it brings back the one before.</summary>
public sealed partial class CBelowHudPanelModel : Model
{
    private readonly OrderedDictionary<BelowHudPanelTag, SceneObject> m_OpenPanels = [];
    private readonly Dictionary<BelowHudPanelTag, string> m_Prefabs = [];
    private readonly Subject<IReadOnlyDictionary<BelowHudPanelTag, SceneObject>> m_OnChangedOpenPanels = new();
    private bool m_CurrentBackToLobby;
    private bool m_CurrentPreventBack;
    private bool m_IsSetup;

    public CBelowHudPanelModel() =>
        CAddressableLoader.Instance.ObserveFetchPanel().Subscribe(found => AddPanelPrefab(found.Tag, found.Template)).AddTo(this);

    public static CBelowHudPanelModel Current => CModelManager.Instance.Get<CBelowHudPanelModel>();

    public int Count => m_OpenPanels.Count;

    public bool IsExistOpenPanel => Count > 0;

    public bool HasActivePanel => m_ActivePanelTag != BelowHudPanelTag.None;

    private bool CanGoBack => !m_CurrentPreventBack && (m_CurrentBackToLobby || Count > 1);

    private BelowHudPanelTag m_ActivePanelTag => m_OpenPanels.Keys.LastOrDefault();

    public static SceneObject GetUIRoot() => UiManager.Instance.dicCanvas[CanvasType.Panel];

    public Observable<IReadOnlyDictionary<BelowHudPanelTag, SceneObject>> ObserveChangedOpenPanel() => m_OnChangedOpenPanels;

    /// <summary>The first template of a tag stays.</summary>
    public void AddPanelPrefab(BelowHudPanelTag tag, string panel) => m_Prefabs.TryAdd(tag, panel);

    public string? GetPrefab(BelowHudPanelTag tag) => m_Prefabs.GetValueOrDefault(tag) ?? TaggedTemplates.Find(tag);

    public bool IsOpen(BelowHudPanelTag tag) => GetOpenPanel(tag) is { ActiveSelf: true };

    public SceneObject? GetOpenPanel(BelowHudPanelTag tag) => m_OpenPanels.GetValueOrDefault(tag) is { IsAlive: true } panel ? panel : null;

    /// <summary>One that is open already comes back as it was, and <paramref name="config"/> is not used.</summary>
    /// <exception cref="InvalidOperationException">No template has that tag.</exception>
    public T Open<T>(BelowHudPanelTag tag, CBelowHudPanelConfig? config = null)
        where T : CBelowHudPanelPresenter, new()
    {
        if (GetOpenPanel(tag) is { } open)
        {
            Show(tag);
            return open.GetOrAdd<T>();
        }

        var address = GetPrefab(tag) ?? throw new InvalidOperationException($"No panel has the tag {tag}.");
        var presenter = Template.Instantiate(address, GetUIRoot()).GetOrAdd<T>();

        presenter.Setup(tag, config);
        Activate(tag, presenter);
        return presenter;
    }

    public void Show(BelowHudPanelTag tag)
    {
        if (GetOpenPanel(tag)?.Get<CBelowHudPanelPresenter>() is not { } presenter)
            return;

        presenter.OnReopen();
        Activate(tag, presenter);
    }

    public void Close(BelowHudPanelTag tag)
    {
        if (!Drop(tag))
            return;

        if (HasActivePanel)
            Show(m_ActivePanelTag);
        else
            m_OnChangedOpenPanels.OnNext(m_OpenPanels);
    }

    public void CloseActive() => Close(m_ActivePanelTag);

    public void CloseAll()
    {
        foreach (var tag in m_OpenPanels.Keys.ToList())
            Drop(tag);

        m_OnChangedOpenPanels.OnNext(m_OpenPanels);
    }

    /// <summary>Takes over the back button of the HUD, once.</summary>
    public void Setup(IMainHud hud)
    {
        if (m_IsSetup)
            return;

        m_IsSetup = true;
        m_OnChangedOpenPanels.Subscribe(_ => hud.SetActiveBackButton(CanGoBack)).AddTo(this);
        hud.ObserveActionBack().Subscribe(_ => GoBack()).AddTo(this);
    }

    private void GoBack()
    {
        if (!m_CurrentBackToLobby)
        {
            CloseActive();
            return;
        }

        CloseAll();
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
    }

    private void Activate(BelowHudPanelTag tag, CBelowHudPanelPresenter presenter)
    {
        m_OpenPanels.Remove(tag);
        m_OpenPanels.Add(tag, presenter.Object);
        (m_CurrentBackToLobby, m_CurrentPreventBack) = (presenter.IsBackToLobby, presenter.IsPreventBack);

        foreach (var panel in m_OpenPanels.Values.ToList())
            panel.SetActive(panel == presenter.Object);

        presenter.InitHud();
        m_OnChangedOpenPanels.OnNext(m_OpenPanels);
    }

    // A change of scene has destroyed the objects already; their presenters must still give the HUD back.
    private bool Drop(BelowHudPanelTag tag)
    {
        if (!m_OpenPanels.Remove(tag, out var panel))
            return false;

        panel.Get<CBelowHudPanelPresenter>()?.OnClose();
        panel.Destroy();
        return true;
    }
}
