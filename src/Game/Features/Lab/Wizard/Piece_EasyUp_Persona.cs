using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.Wizard;

public sealed class Data_PieceEasyUpPersona : ISetData
{
    public EASYUP_TYPE type = EASYUP_TYPE.LIST;
}

/// <summary>Raises any number of personas to one level, for minerals, and for their Echoes where they pass a rank.</summary>
public sealed class Piece_EasyUp_Persona : LevelUpWizard
{
    public const string Key = "piece_easyup_persona";

    private ScrollView sv_EasyUp_Persona = null!;
    private Label txt_Coin_Persona = null!;
    private SceneObject trs_SoulResourceList = null!;
    private SceneObject stm_Soul = null!;

    protected override ScrollView Grid => sv_EasyUp_Persona;

    private protected override IRoster Roster { get; } = new PersonaRoster();

    /// <summary>Shows it in the message box.</summary>
    public static Task Open() => Open(Key, new Data_PieceEasyUpPersona(), new PersonaRoster());

    public override void SetData(ISetData data) => Begin(((Data_PieceEasyUpPersona)data).type);

    protected override void ShowCost(Price cost)
    {
        var echoes = cost.Costs.Where(line => line.ItemId != 0).Select(line => new Data_GridItemPersonaSoulItem
        {
            soul_id = line.ItemId,
            soul_qty = int.CreateSaturating(line.Required),
            userSoul_qty = int.CreateSaturating(line.Owned),
        }).ToList();

        txt_Coin_Persona.Text = cost[0].Text;
        trs_SoulResourceList.SetActive(echoes.Count > 0);
        Template.Repeat(stm_Soul, echoes, (item, echo) => item.Get<GridItem_PersonaSoulItem>()!.SetData(echo));
    }
}
