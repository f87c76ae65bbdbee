using Engine.Animation;
using Engine.Graphics;

namespace Kav.Features.Scanner.Effects;

/// <summary>A decoration that moves either by its animator's states or by a figure's clips.</summary>
public sealed class CScanSkeleton : Component
{
    public Figure? skeletonAnimation;
    public Animator? animator;

    private string? _repeated;

    public void PlayAnimation(string animationName) => animator?.Play(animationName);

    public void PlayAnimation(string animationName, bool loop) =>
        _repeated = skeletonAnimation?.Play(animationName) == true && loop ? animationName : null;

    protected override void OnCreated() => skeletonAnimation?.Completed += clip =>
    {
        if (_repeated is { } name && !clip.Loops)
            skeletonAnimation.Play(name);
    };
}
