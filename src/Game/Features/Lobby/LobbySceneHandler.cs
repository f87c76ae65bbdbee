using static Kav.Ui.Framework.CConstants;

namespace Kav.Features.Lobby;

/// <summary>The panels that the lab stacks over the bridge, each over the one before.</summary>
public sealed class LobbySceneHandler : Component
{
    public SceneObject[] m_SwitchTargetSpace = [];
    public SceneObject? m_InnerSpaceShipCanvas;
    public SceneObject? m_LabMainPanel;
    public SceneObject? m_GergoPanel;

    private readonly OrderedDictionary<BelowHudPanelTag, SceneObject?> m_OpenPanels = [];

    public int Count => m_OpenPanels.Count;

    public BelowHudPanelTag m_ActivePanelTag => m_OpenPanels.Keys.LastOrDefault();

    public bool IsActiveCargo => m_GergoPanel != null && m_GergoPanel.ActiveSelf;

    public static LobbySceneHandler? Find() => SceneManager.Current.Active.RootNamed(nameof(LobbySceneHandler))?.Get<LobbySceneHandler>();

    /// <summary>Opens the lab in the place of the bridge, or brings the bridge back.</summary>
    public void Setup(bool open)
    {
        foreach (var scenery in m_SwitchTargetSpace)
            scenery.SetActive(!open);

        if (open)
            Push(BelowHudPanelTag.LabMain, m_LabMainPanel);

        if (m_LabMainPanel == null)
            return;

        m_LabMainPanel.SetParent(open ? UiManager.Instance.dicCanvas[CanvasType.Panel] : m_InnerSpaceShipCanvas);
        m_LabMainPanel.ResetPlacement();
        m_LabMainPanel.GetOrAdd<UiRect>().Fill();
    }

    /// <summary>A panel that is open already stays where it is.</summary>
    public void Push(BelowHudPanelTag tag, SceneObject? panel) => m_OpenPanels.TryAdd(tag, panel);

    public void CloseActive()
    {
        if (m_ActivePanelTag == BelowHudPanelTag.Decomposition && CSceneBase.UseNewUiSystem)
            UiManager.Instance.SetHudTitle(nameof(BelowHudPanelTag.Cargo));

        if (m_OpenPanels.Remove(m_ActivePanelTag, out var panel) && panel != null)
            panel.Destroy();
    }

    /// <summary>The lab's main panel is kept for the next visit.</summary>
    public void CloseLab()
    {
        foreach (var (tag, panel) in m_OpenPanels)
        {
            if (tag != BelowHudPanelTag.LabMain && panel != null)
                panel.Destroy();
        }

        m_OpenPanels.Clear();
        Setup(false);
    }
}
