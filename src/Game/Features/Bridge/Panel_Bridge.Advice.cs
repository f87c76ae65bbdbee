using Kav.Features.Lobby;

namespace Kav.Features.Bridge;

// The line under the title. It says what a press does now, or whom the lab should make ready for the battle.
public sealed partial class Panel_Bridge
{
    /// <summary>Share of the squad's mean level below which a hero would soon fall, which costs a star.</summary>
    private const double FitShare = 0.5;

    private Label txt_Hint = null!;
    private Button btn_Prepare = null!;
    private Label txt_Prepare = null!;

    private double FitLevel => Board.Deployed.Select(model => model.Hero!.Level).DefaultIfEmpty().Average() * FitShare;

    private bool IsAnyoneFit => Board.Spares.Any(model => model.Hero!.Level >= FitLevel);

    private CUserHeroVO? BestSpare => Board.Spares.MaxBy(model => model.Hero!.Level)?.Hero;

    private CUserHeroVO? WeakestDeployed =>
        Board.Deployed.MinBy(model => model.Hero!.Level)?.Hero is { } hero && hero.Level < FitLevel ? hero : null;

    private void ShowHint()
    {
        var canAdvise = IsLabOpen && !IsOnlyStory && Board is { Picked: null, Awaited: null };
        var lacksHeroes = DeployedCount < DeployBoard.Places && !IsAnyoneFit;
        var unlinked = canAdvise && lacksHeroes ? User.UnlinkedHero : null;
        var weak = canAdvise ? WeakestDeployed ?? (lacksHeroes ? BestSpare : null) : null;
        btn_Prepare.SetActive((unlinked ?? weak) is not null);

        if (unlinked is not null)
            Advise(unlinked, LAB_CATEGORY.SOULDIVE, "BRIDGE_HINT_LINK", "BRIDGE_SOUL_DIVE");
        else if (weak is not null)
            Advise(weak, LAB_CATEGORY.LEVEL, "BRIDGE_HINT_RAISE", "BRIDGE_LAB");
        else
            txt_Hint.Text = Words.Of(HintKey);
    }

    private string HintKey => Board.Picked switch
    {
        null when Board.Awaited is not null => "BRIDGE_HINT_WHO",
        null when IsOnlyStory => "BRIDGE_HINT_STORY",
        null when Board.Spares.Count > 0 && isSystemView => "BRIDGE_HINT_PICK",
        null when Board.Spares.Count > 0 && DeployedCount < DeployBoard.Places => "BRIDGE_HINT_ADD",
        null => "BRIDGE_HINT_CHANGE",
        { isSlotModel: true } => "BRIDGE_HINT_MOVE",
        _ => "BRIDGE_HINT_PLACE",
    };

    private void Advise(CUserHeroVO hero, LAB_CATEGORY page, string hint, string button)
    {
        txt_Hint.Text = Words.Of(hint, hero.ShownName, hero.Level);
        txt_Prepare.Text = Words.Of(button);
        btn_Prepare.Action = () => GoToLab(page, hero).Forget();
    }
}
