namespace Kav.Features.Lab;

/// <summary>A frame of five tabs without behaviour of its own. The game enters the lab by <see cref="Panel_Lab_Main"/>.</summary>
public sealed class Panel_Lab : UiBase
{
    public ToggleGroup tgg_Menu = null!;
    public Toggle tgl_MenuSoulDive = null!;
    public Toggle tgl_MenuHeroes = null!;
    public Toggle tgl_MenuPersonas = null!;
    public Toggle tgl_MenuUltimateskill = null!;
    public Toggle tgl_MenuGears = null!;
    public SceneObject trs_PieceContents = null!;
}

/// <summary>A frame of five tabs that shows one piece at a time; only the soul dive's tab has one.</summary>
public sealed class Panel_LabNew : UiBase
{
    private UiBase? currentPiece;

    private ToggleGroup tgg_Menu = null!;
    private SceneObject trs_PieceContents = null!;

    public void OnClickMenu(string groupName)
    {
        var (ui, previous) = (UiManager.Instance, currentPiece);
        currentPiece = groupName == "grp_SoulDive" ? ui.OpenPiece("piece_souldive", trs_PieceContents, this) : null;

        if (previous != null && previous != currentPiece)
            ui.ClosePiece(previous);
    }

    protected override void OnStarted()
    {
        foreach (var toggle in tgg_Menu.Object.AllInChildren<Toggle>())
            toggle.Values.Where(isOn => isOn).Subscribe(_ => OnClickMenu(toggle.Object.Parent!.Name)).AddTo(this);
    }
}
