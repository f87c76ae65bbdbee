using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

/// <summary>The costs of one step of growth, above the button that buys it or a dimmed twin that says what is short.</summary>
public sealed class PriceTag : Component
{
    public Button Buy = null!;
    public Button Short = null!;

    /// <summary>Stands in place of both buttons when there is no further step.</summary>
    public SceneObject Done = null!;

    /// <summary>Writes what the player has beside each cost.</summary>
    public bool ShowsStock;

    [Child("grp_Cost")]
    private List<CostLine> _lines = null!;

    private Label txt_Short = null!;

    /// <param name="price">Null if there is no further step.</param>
    public void Show(Price? price)
    {
        foreach (var (place, line) in _lines.Index())
            line.Show(price?[place] ?? default, ShowsStock);

        Buy.SetActive(price is { IsAffordable: true });
        Short.SetActive(price is { IsAffordable: false });
        Done.SetActive(price is null);
        txt_Short.Text = price is { IsAffordable: false } ? price.Shortfall : "";
        CLabUtils.CheckBattlePlayData(Buy);
    }
}

/// <summary>The icon and the amount of one cost; hidden if it costs nothing.</summary>
public sealed class CostLine : Component
{
    private Image tex_Cost = null!;
    private Label txt_Cost = null!;

    public void Show(Cost cost, bool withStock = false)
    {
        Object.SetActive(cost.Required >= 1);

        if (cost.Required < 1)
            return;

        tex_Cost.Picture = RewardUtil.GetRewardThumbnail((int)cost.Type, cost.ItemId);
        txt_Cost.Text = withStock ? cost.TextWithStock : cost.Text;
    }
}
