using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Bridge;

/// <summary>A squad that has won before: its rank, score and five pairs at the levels they had then.</summary>
public sealed class GridItem_SquadCell : UiBase, IModelCell<GridModel_SquadCell>
{
    /// <summary>Where each pair is shown, so that the row reads like the bridge's places from left to right.</summary>
    private static readonly int[] ShownAt = [1, 3, 0, 2, 4];

    private GridModel_SquadCell cellModel = null!;

    [Child("grp_Slot")] private List<Group_Slot> list_Slot = [];
    private SceneObject trs_Rank_1 = null!;
    private SceneObject trs_Rank_2 = null!;
    private SceneObject trs_Rank_3 = null!;
    private SceneObject trs_Rank_4 = null!;
    private Label txt_Rank = null!;
    private Label txt_BattlePoint = null!;
    private Label txt_StageNumber = null!;
    private Button btn_Set = null!;

    public void OnCellActive(GridModel_SquadCell model) => OnCellActiveLogic(model);

    public void OnCellActiveLogic(GridModel_SquadCell model)
    {
        cellModel = model;

        foreach (var (index, place) in ShownAt.Index())
            list_Slot[place].Show(model.squadPkt.actor_pair_list.ElementAtOrDefault(index));

        trs_Rank_1.SetActive(model.rank == 1);
        trs_Rank_2.SetActive(model.rank == 2);
        trs_Rank_3.SetActive(model.rank == 3);
        trs_Rank_4.SetActive(model.rank > 3);
        txt_Rank.SetAmount(model.rank);
        txt_BattlePoint.SetAmount(model.squadPkt.battle_score);
        txt_StageNumber.Text = model.squadPkt.stage_no;
        btn_Set.Action = OnClickSquadApply;
    }

    public void OnClickSquadApply() => UiManager.Instance.GetPanel<Panel_Bridge>()?.SetSquad(cellModel.squadPkt).Forget();

    /// <summary>One pair of the squad.</summary>
    public sealed class Group_Slot
    {
        private SceneObject trs_HeroCell = null!;
        private SceneObject trs_PersonaCell = null!;

        private GridItem_HeroCell heroCell =>
            field ??= Template.Instantiate<GridItem_HeroCell>("ui/griditem/griditem_herocell", trs_HeroCell);

        private GridItem_PersonaCell personaCell =>
            field ??= Template.Instantiate<GridItem_PersonaCell>("ui/griditem/griditem_personacell", trs_PersonaCell);

        internal void Show(CActorPairPacket? pair)
        {
            var user = CUserInfo.Instance;
            pair ??= new();

            heroCell.SetData(new GridModel_HeroCell
            {
                heroVO = user.GetUserHero(pair.hero_idx), isHideAttribute = true, squadLevel = pair.hero_level,
            });
            personaCell.SetData(new GridModel_PersonaCell
            {
                personaVO = user.GetUserPersona(pair.persona_idx), isHideAttribute = true, squadLevel = pair.persona_level,
            });
        }
    }
}

public sealed class GridModel_SquadCell : IGridCellModel, IGridListModel
{
    /// <summary>The squad's place in the server's list, from 1.</summary>
    public int rank;
    public CBattleSquadPacket squadPkt = new();
}

public sealed class Data_GridItemSquadCell : ISetData;
