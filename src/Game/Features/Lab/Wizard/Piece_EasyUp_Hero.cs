using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab.Wizard;

public sealed class Data_PieceEasyUpHero : ISetData
{
    public EASYUP_TYPE type = EASYUP_TYPE.LIST;
    public ACTOR_TYPE actor_type = ACTOR_TYPE.HERO;
}

/// <summary>Raises any number of heroes to one level, for minerals and DNA.</summary>
public sealed class Piece_EasyUp_Hero : LevelUpWizard
{
    public const string Key = "piece_easyup_hero";

    private ScrollView sv_EasyUp_Hero = null!;
    private Label txt_Coin_Hero = null!;
    private Label txt_Dna_LvUp = null!;

    protected override ScrollView Grid => sv_EasyUp_Hero;

    private protected override IRoster Roster { get; } = new HeroRoster();

    /// <summary>Shows it in the message box.</summary>
    public static Task Open() => Open(Key, new Data_PieceEasyUpHero(), new HeroRoster());

    public override void SetData(ISetData data) => Begin(((Data_PieceEasyUpHero)data).type);

    protected override void ShowCost(Price cost) => (txt_Coin_Hero.Text, txt_Dna_LvUp.Text) = (cost[0].Text, cost[1].Text);
}
