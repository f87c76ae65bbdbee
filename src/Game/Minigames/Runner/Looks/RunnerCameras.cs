using Engine.Graphics;

namespace Kav.Minigames.Runner;

/// <summary>Shakes the runner's picture when the boss is hit.</summary>
public sealed class RunnerShakeCamera : Singletone<RunnerShakeCamera>
{
    private const float Strength = 10;

    public void Shake(float duration) => Object.Get<FlatWorld>()!.Shake(Strength, duration);
}

/// <summary>Moves a camera sideways as far as its target has moved.</summary>
public sealed class RunnerFollowCamera(SceneObject target) : Component
{
    private Vector3 originPos;
    private Vector3 targetOriginPos;

    protected override void OnCreated() => (originPos, targetOriginPos) = (Object.Position, target.Position);

    protected override void OnLateUpdate() => Object.Position = originPos + new Vector3(target.Position.X - targetOriginPos.X, 0, 0);
}

/// <summary>The shadow on the road under a figure. It shows while the figure does, and is close above the ground.</summary>
public sealed class RunnerCharacterShadow(float size = 1) : Component
{
    private WorldSprite objShadow = null!;

    protected override void OnCreated()
    {
        objShadow = WorldSprite.Create(Object, "runner/fx/shadow", (int)RunnerDepth.Shadow);
        objShadow.Stretch = new Vector2(size, MathF.Sqrt(size));
    }

    protected override void OnLateUpdate()
    {
        var ground = Object.Get<RunnerCharacterLook>() is { IsBlinkedOut: true } ? null : RunnerGround.Below(Object.Position);

        objShadow.Visible = ground is not null;
        objShadow.Object.Position = Object.Position with { Y = ground ?? 0 };
    }
}
