using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>The persona badge: follows both the next level-up and the next skill level, and shows whichever is nearer.</summary>
public sealed class CPersonaLevelUpInfoPresenter : GoalBadgePresenter<CPersonaLevelUpInfoView>
{
    private readonly GoalTrack _levels = new();
    private readonly GoalTrack _skills = new();

    public bool HasLevelUpGoal => _levels.Current is not null;

    public bool HasSkillGoal => _skills.Current is not null;

    /// <summary>The goal that is out of reach, or the nearer of two such; of equals the level-up.</summary>
    private GrowthGoalLevelUpInfo? ClosestGoal =>
        new[] { _levels.Current, _skills.Current }.Where(goal => goal is { isAvailable: false }).MinBy(goal => GetTotalRemain(goal!));

    public void SetLevelUpInfo(List<GrowthGoalLevelUpInfo> list) => SetUp(_levels, _skills, list);

    public void SetSkillUpInfo(List<GrowthGoalLevelUpInfo> list) => SetUp(_skills, _levels, list);

    /// <summary>A level-up is cheered only when minerals from the reels have brought it into reach.</summary>
    public void UpdateLevelUpInfo(List<GrowthGoalLevelUpInfo> list) =>
        Update(_levels, list, cheers: GoalBadge.PayingSymbol == USER_RESOURCE_TYPE_12.Minerals);

    public void UpdateSkillUpInfo(List<GrowthGoalLevelUpInfo> list) => Update(_skills, list, cheers: true);

    /// <summary>The share of all its costs that a goal still lacks.</summary>
    private static float GetTotalRemain(GrowthGoalLevelUpInfo goal) =>
        (float)goal.res_info.Sum(cost => cost.Missing) / goal.res_info.Sum(cost => cost.res_requiredQty);

    private void SetUp(GoalTrack track, GoalTrack other, List<GrowthGoalLevelUpInfo> list)
    {
        track.Advance(list);
        Show(track.Current!.isAvailable || other.Current is not { isAvailable: false } ? track.Current : ClosestGoal!, paid: null);
        View.SetCount(_levels.Count + _skills.Count);
    }

    private void Update(GoalTrack track, List<GrowthGoalLevelUpInfo> list, bool cheers)
    {
        var paid = GoalBadge.PayingSymbol;

        InTurn(async () =>
        {
            foreach (var goal in track.Advance(list))
            {
                Show(goal, paid);

                if (cheers)
                    await View.PlayAccomplishEffect(goal);
            }

            if (ClosestGoal is { } next)
                Show(next, paid);

            View.SetCount(_levels.Count + _skills.Count);
        });
    }

    private void Show(GrowthGoalLevelUpInfo goal, USER_RESOURCE_TYPE_12? paid)
    {
        var isSkill = goal.category == LAB_CATEGORY.SKILL;

        View.ShowFace(goal);
        View.Title = Words.Of(isSkill ? "SCAN_VISUAL_PANEL_SKILL_UP" : "SCAN_VISUAL_PANEL_LVUP");
        View.MineralGauge.Show(goal.res_info[0], paid);
        View.SkillBookGauge.Show(isSkill ? goal.res_info[1] : null, paid);
    }
}

/// <summary>A persona's portrait within rings for minerals and skill books, and a tag that names the kind of goal.</summary>
public sealed class CPersonaLevelUpInfoView : ActorGoalBadge
{
    private Label title = null!;

    public GoalGauge SkillBookGauge { get; private set; } = null!;

    public string Title
    {
        set
        {
            title.Text = value;
            title.Object.Parent!.SetActive(true);
        }
    }
}
