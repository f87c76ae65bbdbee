using Kav.Features.Lobby;

namespace Kav.Ui.Framework;

// A panel or piece is made once and used again, until it is destroyed or its scene is left.
public sealed partial class UiManager
{
    private readonly ViewRegistry<UiBase> panelList = new();
    private readonly ViewRegistry<UiBase> pieceList = new();

    /// <summary>The key of the panel loaded last, in lower case.</summary>
    public string currentPanel { get; private set; } = "";

    public string prevPanel { get; private set; } = "";

    public bool IsInLobby => CurrentPanel is Panel_LobbyNew;

    public UiBase? CurrentPanel => panelList[currentPanel] ?? panelList.Last;

    public UiBase? GetPanel(string key) => panelList[key];

    public TPanel? GetPanel<TPanel>()
        where TPanel : UiBase => panelList[typeof(TPanel).Name] as TPanel;

    public IReadOnlyDictionary<string, UiBase> GetPanels() => panelList.All;

    /// <summary>Makes it the current panel, in front and inactive.</summary>
    public UiBase LoadPanel(string key, CanvasType canvasType = CanvasType.Panel, bool isPerspective = true)
    {
        if (!panelList.ContainsKey(key))
            SetCameraProjectionType(isPerspective);

        var panel = LoadHud(key, canvasType);

        (prevPanel, currentPanel) = (currentPanel, key.ToLowerInvariant());
        return panel;
    }

    /// <summary>Loads a panel without making it the current one.</summary>
    public UiBase LoadHud(string key, CanvasType canvasType = CanvasType.Hud)
    {
        var panel = panelList.FrontOrAdd(key, () => Make<UiBase>(key, dicCanvas[canvasType]));

        panel.Object.SetActive(false);
        return panel;
    }

    public UiBase OpenPanel(
        string key,
        CanvasType canvasType = CanvasType.Panel,
        ISetData? data = null,
        Action<UiBase>? finished = null,
        bool isPerspective = true,
        float? duration = null)
    {
        var panel = LoadPanel(key, canvasType, isPerspective);

        CloseRemarks();

        try
        {
            panel.OnShow(duration ?? fadeDuration, finished, data);
            return panel;
        }
        catch
        {
            // Left as it is, it would be unseen and still take every touch.
            panel.Object.SetActive(false);
            panelList.Destroy(key);
            currentPanel = prevPanel;
            throw;
        }
    }

    /// <summary>Opens the panel whose key is the name of its class.</summary>
    public TPanel OpenPanel<TPanel>(ISetData? data = null, CanvasType canvasType = CanvasType.Panel)
        where TPanel : UiBase => (TPanel)OpenPanel(typeof(TPanel).Name, canvasType, data);

    /// <summary>Completes when the fade starts.</summary>
    public async Task<UiBase> OpenPanelAsync(
        string key,
        CanvasType canvasType = CanvasType.Panel,
        ISetData? data = null,
        Action<UiBase>? finished = null,
        bool isPerspective = true,
        float? duration = null)
    {
        await Fetch(key);
        return OpenPanel(key, canvasType, data, finished, isPerspective, duration);
    }

    /// <summary>Hides it; it stays loaded.</summary>
    public void ClosePanel(string key, float? duration = null) => panelList[key]?.OnHide(duration ?? fadeDuration);

    /// <inheritdoc cref="ClosePanel(string, float?)"/>
    public void ClosePanel(UiBase view, float? duration = null) => ClosePanel(panelList.KeyOf(view) ?? "", duration);

    public void DestroyPanel(string key) => panelList[key]?.OnHide(fadeDuration, _ => panelList.Destroy(key));

    public UiBase OpenPiece(string key, SceneObject parent, UiBase? parentPanel = null, float? duration = null)
    {
        var piece = pieceList.FrontOrAdd(key, () =>
        {
            var made = Make<UiPiece>(key, parent);

            made.parentPanel = parentPanel;
            return made;
        });

        piece.OnShow(duration ?? fadeDuration);
        return piece;
    }

    public UiBase? GetPiece(string key) => pieceList[key];

    public void ClosePiece(string key) => pieceList[key]?.OnHide(fadeDuration);

    public void ClosePiece(UiBase view) => ClosePiece(view.Name);
}
