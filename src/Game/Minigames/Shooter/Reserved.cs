namespace Kav.Minigames.Shooter;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CTTAnimationEvent
{
    public void AnimationCompleteDestroy() => Object.Destroy();

    public void AnimationCompleteDestroyParent() => Object.Parent?.Destroy();
}

public sealed partial class CTTHero
{
    public void NextEffect() => projectileNum = (projectileNum + 1) % projectiles.Length;

    public void PreviousEffect() => projectileNum = (projectileNum + projectiles.Length - 1) % projectiles.Length;
}

public sealed partial class CTTJoyPad
{
    /// <summary>The lever's direction, at length one.</summary>
    public Observable<Vector2> ObserveMove() => m_OnMove;
}
