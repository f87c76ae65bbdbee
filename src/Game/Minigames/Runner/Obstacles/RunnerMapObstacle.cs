using Engine.Physics;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>Something that hurts or blocks the character, and that may fall, rise or rush when a trigger sets it off.</summary>
/// <param name="template">None for a bare box, such as the side of another obstacle.</param>
public partial class RunnerMapObstacle(RunnerMapObstacleData? template) : RunnerMapElement, RunnerIMapCommand
{
    /// <summary>How far below the road's line an obstacle that stands on it has its pivot.</summary>
    private const float Sink = 30;

    private RunnerIObstacleCommand? command;

    public RunnerMapObstacleData? data => template;

    public RunnerRig? SkeletonAnim { get; private set; }

    public BoxCollider Collider { get; private set; } = null!;

    /// <summary>Only a solid one has them.</summary>
    public RunnerMapObstacleColliders? Sides { get; private set; }

    public int ConnectIndex => connectIndex;

    public bool isCommandExcuted { get; private set; }

    /// <summary>Another one starts together with it, so its sounds are not repeated while they play.</summary>
    public bool isMultiSound { get; set; }

    /// <summary>Whether the obstacle is one of many in quick succession, which have sounds of their own.</summary>
    public bool isManySound { get; set; }

    public static RunnerMapObstacle Of(RunnerMapObstacleData data) =>
        data.IsMover ? new RunnerMapObstacleMover(data) : new RunnerMapObstacle(data);

    public override void Place(RunnerElementData entry)
    {
        base.Place(entry);

        if (Math.Abs(entry.position.Y) <= 1)
            Object.LocalPosition -= new Vector3(0, Sink, 0);

        if (data is { isBehavior: true })
            SetAnimation(AnimationName.Obstacle.On, loop: false);
        else
            SetAnimation(AnimationName.Obstacle.Loop, loop: true);

        if (IsNamed("bonfire"))
            RunnerSoundManager.SmartPlaySound(Object, Block_Fire_Loop, isLoop: true);
    }

    public void Execute()
    {
        isCommandExcuted = true;
        command?.ExecuteCommand();
    }

    /// <summary>Goes on with what the obstacle that it replaces had begun. What has risen does not rise again.</summary>
    public void TakeOverFrom(RunnerMapObstacle old)
    {
        if (old.command is RunnerObstacleRise)
            SetAnimation(AnimationName.Obstacle.Loop, loop: true);
        else
            Execute();
    }

    /// <summary>From now on it hurts, and stops nobody.</summary>
    public void MakeTrigger()
    {
        Collider.IsTrigger = true;
        Sides?.HideLeft();
        Sides?.HideRight();
    }

    public void SetAnimation(string name, bool loop, Action? callback = null) => SkeletonAnim?.Play(name, loop, callback);

    /// <summary>Plays a sound of its own, unless one that starts together with it plays that already.</summary>
    public void CheckPlaySound(RunnerDefine.Sound sound)
    {
        if (!isMultiSound || !RunnerSoundManager.IsPlay(sound))
            RunnerSoundManager.PlaySound(sound);
    }

    /// <summary>Called when the obstacle overlaps the character, and at least one of the two is a trigger.</summary>
    public void OnTriggerEnter(RunnerCharacterController character)
    {
        if (!character.collider.IsTrigger || Collider.IsTrigger)
            character.Damage();
        else
            Push(character);
    }

    public void OnTriggerExit(RunnerCharacterController character)
    {
        if (!Collider.IsTrigger)
            character.CancelPushed();
    }

    /// <summary>Both are solid and have met: the character has run into it, or landed on it.</summary>
    public void OnContactBegin(RunnerCharacterController character)
    {
        var box = character.collider.Shape;

        if (MeetsSolid(box with { Centre = box.Centre - new Vector2(2 * box.HalfSize.X, 0) }, Vector3.UnitX))
            Push(character);

        if (character.IsJump && MeetsSolid(box with { Centre = box.Centre + new Vector2(0, box.HalfSize.Y) }, -Vector3.UnitY))
            character.Run();
    }

    protected virtual RunnerIObstacleCommand? SetDataCommand() => data switch
    {
        { isRush: true } => new RunnerObstacleRush(this),
        { isBehavior: true, speed: > 0 } => new RunnerObstacleFall(this),
        { isBehavior: true } => new RunnerObstacleRise(this),
        _ => null,
    };

    protected override void OnCreated()
    {
        Collider = AddSensor(OnTriggerEnter);
        Collider.IsTrigger = data is { isCollision: true };

        if (data is null)
            return;

        data.Box.Fit(Collider, lift: data.Flies ? 0 : Sink);
        SkeletonAnim = RunnerRig.Create(Name, Object);
        Sides = data.isCollision ? null : new RunnerMapObstacleColliders(this);
        command = SetDataCommand();
    }

    protected override void OnEnabled()
    {
        isCommandExcuted = false;
        Sides?.Reset();
    }

    protected override void OnUpdate() => command?.Advance();

    protected override void OnDisabled() => command?.DisposeCommand();

    private static bool MeetsSolid(in Shape box, Vector3 direction)
    {
        CastHit hit = default;

        return PhysicsWorld.Current.Cast(
            box, direction, UnitSize, new Span<CastHit>(ref hit), Layers.MaskOf(Layer.Obstacle), triggers: false) > 0;
    }

    // Only the sides of a block stop a character that cannot be hurt.
    private void Push(RunnerCharacterController character)
    {
        if (!character.abilityImmune.IsImmune || Object.Parent?.Get<RunnerMapObstacle>() != null)
            character.Pushed();
    }
}

/// <summary>An obstacle that slides towards the character when it is set off, at once and without a sound.</summary>
public sealed class RunnerMapObstacleMover(RunnerMapObstacleData template) : RunnerMapObstacle(template)
{
    protected override RunnerIObstacleCommand SetDataCommand() => new RunnerObstacleSlide(this, delay: 0);
}

/// <summary>The two sides of a solid obstacle. Where equal ones touch they are hidden, so that the row acts as one block.</summary>
public sealed class RunnerMapObstacleColliders(RunnerMapObstacle owner)
{
    private const float Thickness = 8;

    private readonly SceneObject objLeft = AddSide(owner, direction: -1);
    private readonly SceneObject objRight = AddSide(owner, direction: 1);

    public void Reset()
    {
        objLeft.SetActive(true);
        objRight.SetActive(true);
    }

    public void HideLeft() => objLeft.SetActive(false);

    public void HideRight() => objRight.SetActive(false);

    // A little lower than the block, so that nobody who runs over its top stumbles on them.
    private static SceneObject AddSide(RunnerMapObstacle owner, int direction)
    {
        var (whole, side) = (owner.Collider, new SceneObject("Side", owner.Object).Add(new RunnerMapObstacle(null)));

        side.Collider.Size = new Vector3(Thickness, whole.Size.Y - Thickness, 1);
        side.Collider.Centre = whole.Centre + new Vector3(direction * whole.Size.X / 2, -Thickness / 2, 0);
        return side.Object;
    }
}
