using Ondrel;

namespace Kav.Ui.Hud;

public sealed class GridModel_SoulDiveCell : IGridCellModel
{
    public required CUserHeroVO heroVO;

    /// <summary>What a tap on the pair does.</summary>
    public Action? action;
}

/// <summary>A hero beside their persona, or the empty place for one, above the power of both.</summary>
public sealed class GridItem_SoulDiveCell : UiBase, IModelCell<GridModel_SoulDiveCell>
{
    private Button btn_GridItem = null!;
    private SceneObject trs_SoulDiveActiveBack = null!;
    private SceneObject trs_Bg_NoDive = null!;
    private Label txt_Power = null!;
    private GridItem_HeroCell trs_HeroCell = null!;
    private GridItem_PersonaCell trs_PersonaCell = null!;
    private SceneObject trs_PersonaEmpty = null!;
    private SceneObject trs_SoulDiveActive = null!;

    public void OnCellActive(GridModel_SoulDiveCell model)
    {
        var persona = CUserInfo.Instance.GetUserPersonaByHeroIdx(model.heroVO.HeroIdx);
        var isLinked = persona is not null;

        btn_GridItem.Action = model.action;
        txt_Power.SetAmount(model.heroVO.GetPower());
        trs_HeroCell.SetData(new GridModel_HeroCell { heroVO = model.heroVO });
        trs_PersonaCell.SetData(new GridModel_PersonaCell { personaVO = persona });

        trs_Bg_NoDive.SetActive(!isLinked);
        trs_PersonaEmpty.SetActive(!isLinked);
        trs_SoulDiveActiveBack.SetActive(isLinked);
        trs_SoulDiveActive.SetActive(isLinked);
        trs_PersonaCell.SetActive(isLinked);
    }
}
