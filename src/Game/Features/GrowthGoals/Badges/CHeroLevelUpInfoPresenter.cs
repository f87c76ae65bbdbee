using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>The hero badge: cheers each hero whose level-up comes into reach, and then follows the next one who is short.</summary>
public sealed class CHeroLevelUpInfoPresenter : GoalBadgePresenter<CHeroLevelUpInfoView>
{
    private readonly GoalTrack _heroes = new();

    /// <summary>Heroes who are affordable already are counted in silence.</summary>
    public void Setup(List<GrowthGoalLevelUpInfo> list)
    {
        _heroes.Advance(list);
        Show(_heroes.Current!, paid: null);
        View.SetCount(_heroes.Count);
    }

    public void UpdateData(List<GrowthGoalLevelUpInfo> list)
    {
        var paid = GoalBadge.PayingSymbol;

        InTurn(async () =>
        {
            if (_heroes.Current is not { isAvailable: false })
                return;

            foreach (var goal in _heroes.Advance(list))
            {
                Show(goal, paid);
                View.DnaGauge.Show(goal.res_info[1], DNAs);
                await View.PlayAccomplishEffect(goal);
            }

            if (!_heroes.Current.isAvailable)
                Show(_heroes.Current, paid);

            View.SetCount(_heroes.Count);
        });
    }

    private void Show(GrowthGoalLevelUpInfo goal, USER_RESOURCE_TYPE_12? paid)
    {
        View.ShowFace(goal);
        View.MineralGauge.Show(goal.res_info[0], paid);
        View.DnaGauge.Show(goal.res_info[1], paid);
    }
}

/// <summary>A hero's portrait within rings for minerals and DNA.</summary>
public sealed class CHeroLevelUpInfoView : ActorGoalBadge
{
    public GoalGauge DnaGauge { get; private set; } = null!;
}
