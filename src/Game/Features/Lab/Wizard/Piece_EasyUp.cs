using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab.Wizard;

public sealed class Data_PieceEasyUp : ISetData
{
    public EASYUP_TYPE type = EASYUP_TYPE.LIST;

    /// <summary>Anything but HERO leaves the grid empty.</summary>
    public ACTOR_TYPE actor_type = ACTOR_TYPE.HERO;
}

/// <summary>A plainer wizard for heroes: its target is free to pass what can be paid, and it asks once more before it sends.</summary>
public sealed class Piece_EasyUp : EasyUpPiece
{
    public const string Key = "piece_easyup";

    private const int m_MaxTargetLevel = 200;
    private const int CardMilliseconds = 500;

    private static readonly Vector2 QuestionSize = new(850, 550);

    private ScrollView sv_EasyUp_Hero = null!;
    private Label txt_Coin_Hero = null!;
    private Label txt_Dna_LvUp = null!;

    protected override ScrollView Grid => sv_EasyUp_Hero;

    protected override bool GuardsSelection => false;

    protected override bool HasTips => false;

    private protected override IRoster Roster { get; } = new HeroRoster();

    /// <summary>Shows it in the message box.</summary>
    public static Task Open(Data_PieceEasyUp data) => Open(Key, data, new HeroRoster());

    public override void SetData(ISetData data)
    {
        var wish = (Data_PieceEasyUp)data;

        Begin(wish.type, isEmpty: wish.actor_type != ACTOR_TYPE.HERO);
    }

    protected override void OnLoadSetUp()
    {
        ChangeLevelUnit = m_LevelChangeUnit.FirstOrDefault();
        Aim(m_MinTargetLevel);
    }

    protected override void Plus()
    {
        if (TargetLevel + ChangeLevelUnit <= m_MaxTargetLevel)
            Aim(TargetLevel + ChangeLevelUnit);
    }

    protected override void Minus()
    {
        if (TargetLevel >= ChangeLevelUnit && TargetLevel > m_MinTargetLevel)
            Aim(TargetLevel - ChangeLevelUnit);
    }

    protected override void Max() => TargetLevel = m_MaxTargetLevel;

    protected override void TurnUnit(int direction)
    {
        if (m_LevelChangeUnit.ElementAtOrDefault(Array.IndexOf(m_LevelChangeUnit, ChangeLevelUnit) + direction) is > 0 and var unit)
            ChangeLevelUnit = unit;
    }

    protected override void ShowCost(Price cost) => (txt_Coin_Hero.Text, txt_Dna_LvUp.Text) = (cost[0].Text, cost[1].Text);

    protected override void OnClickLevelUp() => UiManager.Instance.DisplaySystemDialogWithPieceAsync(new MessageBoxInfo(
        Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSPOPUP_TITLE"),
        Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSPOPUP_DESCRIPTION"),
        QuestionSize,
        new ButtonInfo(Words.Of("LAB_COMMON_BUTTON_OK"), () => ApplyBulkLevelup(_ => null).Forget()),
        new ButtonInfo(Words.Of("LAB_COMMON_BUTTON_CLOSE")))).Forget();

    protected override async Task AfterCard(ILifetime dealing) => await dealing.Delay(CardMilliseconds, Clock.Scaled);

    // Levels above the cap have no price, and cannot be bought.
    private void Aim(int level) => ShowTarget(level, level <= Roster.LevelCap ? Roster.CostOf(SelectedIndexes, level) : new());
}
