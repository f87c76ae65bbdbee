using Engine.Animation;

namespace Engine.Ui;

/// <summary>The clips of one animator state, each on its element. What the state does not move is at rest while it plays.</summary>
/// <param name="moved">Every element that any state of the animator moves.</param>
internal sealed class UiMotion(
    string name, float length, bool loops, IReadOnlyList<MotionEvent> events,
        Animator animator, List<UiRect> moved, (UiRect, UiClip)[] tracks)
    : Motion(name, length, loops, events)
{
    public Appearance[] Appearances { get; init; } = [];

    public override void Apply(SceneObject target, float time)
    {
        // Clips that repeat keep their own period, whatever the length of the state.
        var played = (animator.Next ?? animator.Current)?.Time ?? time;

        foreach (var rect in moved)
        {
            var pose = UiPose.Rest;

            foreach (var (element, clip) in tracks)
            {
                if (ReferenceEquals(element, rect))
                    pose *= clip.PoseAt(clip.Repeats ? played : time);
            }

            rect.SetPose(PoseSource.Animator, pose);
        }

        foreach (var (shown, from, to) in Appearances)
            shown.SetActive(time >= from && time < to);
    }

    public override void Restore(SceneObject target)
    {
        foreach (var (element, _) in tracks)
            element.SetPose(PoseSource.Animator, UiPose.Rest);
    }
}

/// <summary>The seconds of a state in which an object is active.</summary>
internal readonly record struct Appearance(SceneObject Target, float From, float To);

/// <summary>Shows and hides objects when a state is entered.</summary>
internal sealed class ShowOnEnter(SceneObject[] shown, SceneObject[] hidden) : StateBehaviour
{
    public override void OnEnter(Animator animator, in AnimatorStateInfo info)
    {
        foreach (var target in hidden)
            target.SetActive(false);

        foreach (var target in shown)
            target.SetActive(true);
    }
}
