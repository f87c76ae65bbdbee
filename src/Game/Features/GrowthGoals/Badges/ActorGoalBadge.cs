using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>A goal badge that shows whose level-up it follows, with a ring for minerals.</summary>
public abstract class ActorGoalBadge : GoalBadge
{
    private Image heroThumbnailImage = null!;
    private Label heroName = null!;
    private Animator thumbnailEffect = null!;
    private SceneObject emptyThumbnail = null!;

    // A single persona's goal is not followed. Until there are more, the badge leads to the personas as a whole.
    private GrowthGoalLevelUpInfo _goal = new() { actor = ACTOR_TYPE.PERSONA };

    public GoalGauge MineralGauge { get; private set; } = null!;

    protected override (ContentType Room, Action Go) Way => (ContentType.Lab, () => ScannerExits.ToLobby(_goal.WayToLab()));

    public void ShowFace(GrowthGoalLevelUpInfo goal)
    {
        _goal = goal;

        if (goal.FindActor() is not { Portrait: { } portrait } actor)
            return;

        heroThumbnailImage.Object.SetActive(true);
        emptyThumbnail.SetActive(false);

        if (heroThumbnailImage.Picture != portrait)
            thumbnailEffect.Play("appear", 0);

        (heroThumbnailImage.Picture, heroName.Text) = (portrait, actor.Name);
    }

    public Task PlayAccomplishEffect(GrowthGoalLevelUpInfo goal) => Cheer(
        goal.category,
        Words.Of(
            goal.category == LAB_CATEGORY.SKILL ? "SCAN_VISUAL_SOUL_SKILL_LVUP_BUBBLE" : "SCAN_VISUAL_HERO_LVUP_BULBBLE",
            goal.FindActor()?.Name),
        Words.Of("SCAN_VISUAL_HERO_LVUP_BTN"),
        ScannerExits.IsOpen(ContentType.Lab),
        () => ScannerExits.ToLobby(goal.WayToLab()));
}

/// <summary>One list of level-up goals as a badge follows it: which are affordable already, and which is next.</summary>
internal sealed class GoalTrack
{
    private readonly HashSet<long> curAvailableIdxList = [];

    /// <summary>The first goal that is out of reach, or the last of all. Null before the first list.</summary>
    public GrowthGoalLevelUpInfo? Current { get; private set; }

    /// <summary>How many goals are affordable.</summary>
    public int Count { get; private set; }

    /// <summary>Takes in a list whose affordable goals stand first, and answers those that have just come into reach.</summary>
    public List<GrowthGoalLevelUpInfo> Advance(List<GrowthGoalLevelUpInfo> goals)
    {
        var affordable = goals.FindAll(goal => goal.isAvailable);

        // A goal can lose its reserved minerals to another. If it is shown as out of reach again, reaching it is news again.
        if (Current is { isAvailable: false })
            curAvailableIdxList.Remove(Current.idx);

        (Current, Count) = (goals[Math.Min(affordable.Count, goals.Count - 1)], affordable.Count);
        return affordable.FindAll(goal => curAvailableIdxList.Add(goal.idx));
    }
}
