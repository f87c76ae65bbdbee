/*
 * Remembers the number of paid draws last shown for each kind and redraws the badge when a new
 * goal arrives. A Set method must run first for each kind, because Update reads the stored count
 * to decide whether to cheer. Show then stores the new count and sets total, ring and destination.
 * The lists must not be empty, as their last entry is used.
 */
using Kav.Features.Lobby;
using static Kav.Features.GrowthGoals.VisualizationController;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>The fabricator badge: counts the draws that are paid for, and fills a ring towards the next of either kind.</summary>
public sealed class CFabricatorInfoPresenter : GoalBadgePresenter<CFabricatorInfoView>
{
    private readonly Dictionary<ACCOMPLISH_TYPE, int> _draws = [];

    private static CGrowthGoalManager Goals => CGrowthGoalManager.Instance;

    public void SetSoul(List<GrowthGoalProduceInfo> list) => Show(ACCOMPLISH_TYPE.SOUL, list[^1], isHit: false);

    public void SetHeroGear(List<GrowthGoalProduceInfo> list) => Show(ACCOMPLISH_TYPE.HEROGEAR, list[^1], isHit: false);

    public void UpdateSoul(List<GrowthGoalProduceInfo> list) => Update(ACCOMPLISH_TYPE.SOUL, list[^1]);

    public void UpdateHeroGear(List<GrowthGoalProduceInfo> list) => Update(ACCOMPLISH_TYPE.HEROGEAR, list[^1]);

    private GoalGauge GaugeOf(ACCOMPLISH_TYPE kind) => kind == ACCOMPLISH_TYPE.SOUL ? View.SpecialPieceGauge : View.EquipBoxGauge;

    private void Update(ACCOMPLISH_TYPE kind, GrowthGoalProduceInfo goal) => InTurn(async () =>
    {
        // Compared when the turn runs, so against the count last shown. A rise from 1 to 3 is
        // cheered once, with a full ring, before Show sets the remainder.
        if (goal.qty > _draws[kind])
        {
            GaugeOf(kind).Show(1, isHit: true);
            await View.PlayAccomplishEffect(kind);
        }

        Show(kind, goal, isHit: true);
    });

    private void Show(ACCOMPLISH_TYPE kind, GrowthGoalProduceInfo goal, bool isHit)
    {
        var price = kind == ACCOMPLISH_TYPE.SOUL ? Goals.PersonaQty : Goals.HeroEquipQty;
        var (held, spent) = (goal.res_info[0].res_userQty, goal.res_info[0].res_requiredQty);

        _draws[kind] = (int)goal.qty;
        // Leads to gear only when gear alone is paid for: 0 soul and 2 gear draws give Equipment1,
        // 0 and 0 give Persona1. Soul may not be set yet, hence the default.
        View.Draw = _draws.GetValueOrDefault(ACCOMPLISH_TYPE.SOUL) > 0 || _draws.Values.Sum() == 0
            ? SelectedIndex.Persona1
            : SelectedIndex.Equipment1;
        View.SetCount(_draws.Values.Sum());
        // With 250 held, 200 required and a price of 100, the ring is half full. A price of 0
        // shows an empty ring instead of dividing by zero.
        GaugeOf(kind).Show(price == 0 ? 0 : (float)(held - spent) / price, isHit);
    }
}

/// <summary>The fabricator's sign within rings for Soul Pieces and Gear Boxes.</summary>
public sealed class CFabricatorInfoView : GoalBadge
{
    public GoalGauge SpecialPieceGauge { get; private set; } = null!;

    public GoalGauge EquipBoxGauge { get; private set; } = null!;

    /// <summary>The draw to which the badge leads.</summary>
    public SelectedIndex Draw { private get; set; }

    protected override (ContentType Room, Action Go) Way =>
        (ContentType.Capsule, () => ScannerExits.ToLobby(GrowthGoalProduceInfo.WayTo(Draw)));

    public Task PlayAccomplishEffect(ACCOMPLISH_TYPE type)
    {
        var (message, button, draw) = type == ACCOMPLISH_TYPE.SOUL
            ? (Words.Of("SCAN_VISUAL_FAB_SOUL_BUBBLE"), Words.Of("SCAN_VISUAL_FAB_SOUL_BTN"), SelectedIndex.Persona1)
            : (Words.Of("SCAN_VISUAL_FAB_GEAR_BUBBLE"), Words.Of("SCAN_VISUAL_FAB_GEAR_BTN"), SelectedIndex.Equipment1);

        // Leads to the draw just cheered, not to Draw, which may point at the other kind.
        return Cheer(
            type, message, button, ScannerExits.IsOpen(ContentType.Capsule), () => ScannerExits.ToLobby(GrowthGoalProduceInfo.WayTo(draw)));
    }
}
