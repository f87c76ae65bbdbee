namespace Kav.Features.GrowthGoals;

/// <summary>The player's amounts in one pass over the goals. Affordable goals reserve their costs, so all can be paid together.</summary>
internal sealed class GoalPurse(CUserInfo user)
{
    private readonly Dictionary<USER_RESOURCE_TYPE_12, long> _reserved = [];

    public GrowthGoalResources Cost(USER_RESOURCE_TYPE_12 type, int required, int itemId = 0) =>
        GrowthGoalResources.Of(type, Math.Max(user.GetUserResource(type, itemId), 0) - _reserved.GetValueOrDefault(type), required, itemId);

    /// <summary>Decides whether the goal is affordable, and then reserves its costs or else works out its progress.</summary>
    /// <param name="waived">A cost that is listed and reserved but never stands in the way.</param>
    public GrowthGoalLevelUpInfo Weigh(GrowthGoalLevelUpInfo goal, USER_RESOURCE_TYPE_12? waived = null)
    {
        var lacking = Array.FindAll(goal.res_info, cost => cost is { Missing: > 0, res_requiredQty: > 0 } && cost.res_type != waived);

        goal.goalTotalRes = goal.res_info.Sum(cost => cost.res_requiredQty);
        goal.isAvailable = lacking.Length == 0;

        if (!goal.isAvailable)
        {
            goal.progress = CGrowthGoalManager.CalculateProgress(
                lacking.Sum(cost => cost.res_requiredQty), lacking.Sum(cost => cost.res_userQty));

            return goal;
        }

        // Each persona ranks up with a material of its own, which no other goal wants.
        foreach (var cost in goal.res_info.Where(cost => cost.res_type != USER_RESOURCE_TYPE_12.MaterialItem))
            _reserved[cost.res_type] = _reserved.GetValueOrDefault(cost.res_type) + cost.res_requiredQty;

        return goal;
    }
}
