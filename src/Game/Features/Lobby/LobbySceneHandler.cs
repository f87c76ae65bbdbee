using Kav.Assets;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lobby;

/// <summary>The first panel of a lab that stands in the lobby's scene.</summary>
public interface ILobbyLab
{
    /// <summary>Runs at every entry.</summary>
    void Setup();

    /// <summary>Names the open list in the top bar, unless a page lies over it.</summary>
    void ShowTitle();
}

/// <summary>The gear list of a lab that stands in the lobby's scene.</summary>
public interface ILobbyCargo
{
    /// <summary>Whether gear is being picked to be broken down.</summary>
    bool ActiveDecompositionUI { get; set; }
}

/// <summary>The panels that the lab stacks over the ship, each over the one before.</summary>
public sealed partial class LobbySceneHandler : Component
{
    public SceneObject[] m_SwitchTargetSpace = [];
    public SceneObject? m_InnerSpaceShipCanvas;
    public SceneObject? m_LabMainPanel;
    public SceneObject? m_GergoPanel;

    private readonly OrderedDictionary<BelowHudPanelTag, SceneObject> m_OpenPanels = [];

    public int Count => m_OpenPanels.Count;

    public BelowHudPanelTag m_ActivePanelTag => m_OpenPanels.Keys.LastOrDefault();

    public SpriteAtlas LabCommonAtlas => CLabUtils.CommonAtlas;

    public bool IsActiveCargo => m_GergoPanel != null && m_GergoPanel.ActiveSelf;

    public bool GetActiveDecompositionUI => Cargo is { ActiveDecompositionUI: true };

    private ILobbyCargo? Cargo => m_GergoPanel != null ? m_GergoPanel.Get<ILobbyCargo>() : null;

    public static LobbySceneHandler? Find() => SceneManager.Current.Active.RootNamed(nameof(LobbySceneHandler))?.Get<LobbySceneHandler>();

    /// <summary>Opens the lab in the place of the ship, or brings the ship back. A scene without a lab of its own stays as it is.</summary>
    public void Setup(bool open)
    {
        if (m_LabMainPanel == null || m_InnerSpaceShipCanvas == null)
            return;

        foreach (var scenery in m_SwitchTargetSpace)
            scenery.SetActive(!open);

        SceneFrame.Current.PlaceRoom(m_LabMainPanel, m_InnerSpaceShipCanvas, open);

        if (!open)
            return;

        Push(BelowHudPanelTag.LabMain, m_LabMainPanel);
        m_LabMainPanel.Get<ILobbyLab>()?.Setup();
    }

    /// <summary>A panel that is open already stays where it is.</summary>
    public void Push(BelowHudPanelTag tag, SceneObject panel) => m_OpenPanels.TryAdd(tag, panel);

    public void CloseActive()
    {
        if (m_ActivePanelTag == BelowHudPanelTag.Decomposition)
            SceneFrame.Current.SetTitle(nameof(BelowHudPanelTag.Cargo));

        if (m_OpenPanels.Remove(m_ActivePanelTag, out var panel))
            panel.Destroy();

        if (m_OpenPanels.GetValueOrDefault(BelowHudPanelTag.LabMain) is { IsAlive: true } list)
            list.Get<ILobbyLab>()?.ShowTitle();
    }

    /// <summary>The lab's main panel is kept for the next visit.</summary>
    public void CloseLab()
    {
        foreach (var (tag, panel) in m_OpenPanels)
        {
            if (tag != BelowHudPanelTag.LabMain)
                panel.Destroy();
        }

        m_OpenPanels.Clear();
        Setup(false);
    }
}
