using Engine.Animation;

namespace Quillmarsh.Corvane;

/// <summary>Waits for an animator's state.</summary>
public static partial class AnimatorHelper
{
    /// <summary>
    /// Ends with the state, when another takes over, when the animator goes, or on cancellation. None of these is an error.
    /// </summary>
    public static async Task PlayAsync(
        this Animator? animator, string name, float normalizeTime = 0, CancellationToken cancellationToken = default)
    {
        if (animator is not { IsActiveAndEnabled: true } || !animator.Play(name, normalizeTime))
            return;

        await GameLoop.Current.Until(
            () => cancellationToken.IsCancellationRequested || IsOver(animator, name), token: CancellationToken.None);
    }

    private static bool IsOver(Animator animator, string name) =>
        !animator.IsActiveAndEnabled || (!animator.IsInTransition && (!animator.IsPlaying(name) || animator.Current?.NormalizedTime >= 1));
}
