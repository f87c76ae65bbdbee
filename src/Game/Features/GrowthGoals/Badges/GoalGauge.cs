using Engine.Animation;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>One ring of a goal badge, which fills as the player gathers one resource.</summary>
public sealed class GoalGauge : UiComponent
{
    private const float FillSeconds = 0.3f;

    private Image sp_Fill = null!;
    private Tween? _filling;

    private Animator Look => Object.Get<Animator>()!;

    /// <summary>Shows how much of a cost is held. The ring is hidden where nothing of its resource is asked.</summary>
    /// <param name="paid">The resource that the player has just won; if it is this ring's, the ring greets it.</param>
    public void Show(GrowthGoalResources? cost, USER_RESOURCE_TYPE_12? paid = null)
    {
        Object.SetActive(cost is { res_requiredQty: > 0 });
        Show(cost?.Share ?? 0, cost is not null && cost.res_type == paid);
    }

    public void Show(float share, bool isHit)
    {
        _filling?.Kill();

        if (isHit)
            Look.Play(share < 1 ? "hit" : "full", 0);

        if (isHit && share > sp_Fill.Amount)
            _filling = this.Tween(sp_Fill.Amount, share, FillSeconds, Clock.Scaled, amount => sp_Fill.Amount = amount);
        else
            sp_Fill.Amount = share;
    }
}
