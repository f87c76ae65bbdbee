using Kav.Ui.Hud;

namespace Kav.Features.Bridge;

/// <summary>A small window beside a hero's cell: the pair, its power, and a button to deploy it or take it off its place.</summary>
public sealed class Popup_BridgeDeployment : UiPopup
{
    private GridModel_BridgeCell parentModel = null!;
    private GridItem_BridgeCell? parentCell;

    private GridItem_HeroCell heroCell => field ??= Template.Instantiate<GridItem_HeroCell>("ui/griditem/griditem_herocell", trs_HeroSlot);

    private GridItem_PersonaCell personaCell =>
        field ??= Template.Instantiate<GridItem_PersonaCell>("ui/griditem/griditem_personacell", trs_PersonaSlot);

    private SceneObject trs_HeroSlot = null!;
    private SceneObject trs_PersonaSlot = null!;
    private Button btn_Background = null!;
    private Button btn_SoulDive = null!;
    private Button btn_Deployment = null!;
    private Button btn_Remove = null!;
    private Label txt_Power = null!;

    public override void SetData(ISetData data)
    {
        var request = (Data_PopupBridgeDeployment)data;

        SetData(request.model, request.item);
        frame!.Object.Position = request.position;
    }

    public void SetData(GridModel_BridgeCell model, GridItem_BridgeCell? cell)
    {
        (parentModel, parentCell) = (model, cell);
        heroCell.OnCellActive(new GridModel_HeroCell { heroVO = model.Hero });
        personaCell.OnCellActive(new GridModel_PersonaCell { personaVO = model.Persona });
        txt_Power.SetAmount((model.Hero?.GetPower(withPersona: false) ?? 0) + (model.Persona?.GetPower() ?? 0));
        btn_Deployment.SetActive(model.slotIdx < 0);
        btn_Remove.SetActive(model.slotIdx >= 0);
    }

    public void OnClickSoulDive() => UiManager.Instance.ToastMessage("Soul Dive Open");

    public void OnClickDeployment(bool isDeploy)
    {
        var bridge = UiManager.Instance.GetPanel<Panel_Bridge>();

        if (isDeploy)
            bridge?.DeployReady(parentModel, parentCell);
        else
            bridge?.RemoveSlot(parentModel.slotIdx);

        UiManager.Instance.ClosePopup(this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = Close;
        btn_SoulDive.Action = OnClickSoulDive;
        btn_Deployment.Action = () => OnClickDeployment(isDeploy: true);
        btn_Remove.Action = () => OnClickDeployment(isDeploy: false);
    }
}

public sealed class Data_PopupBridgeDeployment : ISetData
{
    public required GridModel_BridgeCell model;
    public GridItem_BridgeCell? item;

    /// <summary>Where the window's middle goes, in canvas units.</summary>
    public Vector3 position;
}
