/*
 * Builds the player's character and connects its parts: body, colliders, rigs, abilities and
 * states. Physics contacts are passed on to the obstacle, the item or the current state concerned,
 * and finds reach the abilities through Accept. Abilities run their timers from OnUpdate and call
 * NotifyObserver when speed or lives change. The order in OnCreated matters, because the abilities
 * and gravity rely on the body and the common data.
 */
using Engine.Physics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The player's character. It runs on the spot, and its speed drives the map and the backdrop.</summary>
public sealed partial class RunnerCharacterController
    : RunnerListener<RunnerCharacterController>, RunnerIObservable, RunnerIItemVisitable, RunnerIAdapter
{
    private RunnerObservers lstObserver = null!;
    /// <summary>
    /// The same objects as the ability properties below, kept together for the updates and for
    /// visitors. An ability left out here would get neither its timer nor any find.
    /// </summary>
    private RunnerCharacterAbility[] lstAbility = [];

    public RunnerCommonData commonData { get; private set; } = null!;

    public E_Mode gameMode { get; private set; }

    /// <summary>Where it runs; the entry and the return lead here.</summary>
    public Vector3 startPoint { get; private set; }

    /// <summary>
    /// Index into the speed multipliers of the common data. SetCommonData keeps it, so a new speed
    /// ability starts at the phase already reached.
    /// </summary>
    public int currentPhase { get; private set; }

    public RunnerRig anim { get; private set; } = null!;

    public RunnerCharacterLook Look { get; private set; } = null!;

    public Body rigidbody { get; private set; } = null!;

    public BoxCollider collider { get; private set; } = null!;

    public RunnerCharacterTakeArea TakeArea { get; private set; } = null!;

    public RunnerCharacterAbilitySpeed abilitySpeed { get; private set; } = null!;

    public RunnerCharacterAbilityJump abilityJump { get; private set; } = null!;

    public RunnerCharacterAbilityImmune abilityImmune { get; private set; } = null!;

    public RunnerCharacterAbilityShield abilityShield { get; private set; } = null!;

    public RunnerCharacterAbilityMagnetic abilityMagnetic { get; private set; } = null!;

    public RunnerCharacterAbilityLife abilityLife { get; private set; } = null!;

    public RunnerCharacterAbilityAttack abilityAttack { get; private set; } = null!;

    public RunnerCharacterDisplayInfo abilityDisplayInfo { get; private set; } = null!;

    /// <summary>The middle of its box.</summary>
    public Vector3 Centre => Object.Position + collider.Centre;

    /// <summary>
    /// Obstacles are solid too, so standing on one counts as ground. Touching the side of one while
    /// rising or falling does not, as the vertical speed is then not zero.
    /// </summary>
    public bool IsOnGround => rigidbody.Touching.Count > 0 && rigidbody.Velocity.Y == 0;

    internal RunnerRig fxRunnerOut { get; private set; } = null!;

    internal RunnerRig fxLife { get; private set; } = null!;

    internal RunnerRig fxImmune { get; private set; } = null!;

    internal RunnerRig fxShield { get; private set; } = null!;

    internal RunnerRig fxTime { get; private set; } = null!;

    internal RunnerRig fxSlow { get; private set; } = null!;

    internal RunnerRig fxMagnet { get; private set; } = null!;

    /// <summary>The companion who fires the rockets at the boss.</summary>
    internal RunnerRig fxAttackPlane { get; private set; } = null!;

    /// <summary>
    /// Needed before the Ready event, whose intro length and companion depend on the mode.
    /// </summary>
    public void SetGameMode(E_Mode mode) => gameMode = mode;

    /// <summary>
    /// Moves the character at once and also keeps the place, which Ready and StartRun later put it
    /// back to.
    /// </summary>
    public void SetStartPoint(Vector3 position) => Object.Position = startPoint = position;

    /// <summary>Makes all abilities anew, and forgets the observers.</summary>
    public void SetCommonData(RunnerCommonData data)
    {
        (commonData, lstObserver) = (data, new RunnerObservers(this));
        // Reads the gravity from the common data, so it has to follow the assignment above, and
        // the body must exist by now.
        UseGravity(true);
        lstAbility =
        [
            abilitySpeed = new(this, data.runSpeed, data.phaseRunSpeedMultiple[currentPhase]),
            abilityJump = new(this, data.jumpPower),
            abilityImmune = new(this),
            abilityShield = new(this),
            abilityMagnetic = new(this),
            abilityLife = new(this, data.lifeAmount),
            abilityAttack = new(this),
            abilityDisplayInfo = new(this),
        ];
    }

    public void SetAnimation(string name, bool isLoop, Action? onComplete = null) => anim.Play(name, isLoop, onComplete);

    public string GetCurrentAnimationName() => anim.Current;

    public int GetCurrentTargetCount() => abilityDisplayInfo.CoinValue;

    public void AttachObserver(RunnerIObserver observer) => lstObserver.Attach(observer);

    public void DetachObserver(RunnerIObserver observer) => lstObserver.Detach(observer);

    /// <summary>
    /// Called by the abilities after a change of speed or the loss of a life, and once after each
    /// visit.
    /// </summary>
    public void NotifyObserver() => lstObserver.Notify();

    public void Accept(RunnerIItemVisitor visitor)
    {
        // Each ability is handed over as the base type, so the visitor itself has to tell which
        // one its find concerns.
        foreach (var ability in lstAbility)
            ability.Accept(visitor);

        // Told once, after the last ability, so that observers see the whole effect of the find.
        NotifyObserver();
    }

    /// <summary>
    /// Changes only the pull, not the speed the body already has.
    /// </summary>
    internal void UseGravity(bool falls) => rigidbody.Gravity = new Vector3(0, falls ? -commonData.Gravity : 0, 0);

    protected override void OnCreated()
    {
        var setup = RunnerGameManager.Instance.Setup;

        base.OnCreated();
        (Object.Tag, Object.Layer) = (Tag.Player, Layer.Player);
        // This collider only senses obstacles; it is the body below that is stopped by them and by
        // the ground.
        collider = setup.Hero.Body.Fit(Object.Add(new BoxCollider { SensedLayers = Layers.MaskOf(Layer.Obstacle) }));
        rigidbody = Object.Add(new Body { SolidLayers = Layers.MaskOf(Layer.Ground, Layer.Obstacle) });
        // A child of the character, so the area moves along with it.
        TakeArea = new SceneObject(nameof(TakeArea), Object).Add(new RunnerCharacterTakeArea(this, setup.Hero.TakeArea));
        anim = RunnerRig.Create("Hero", Object);
        (fxLife, fxImmune, fxShield) = (Effect("FxLife"), Effect("FxImmune"), Effect("FxShield"));
        (fxTime, fxSlow, fxMagnet) = (Effect("FxTime"), Effect("FxSlow"), Effect("FxMagnet"));
        (fxRunnerOut, fxAttackPlane) = (Effect("FxOut", Object.Parent), Effect("Dwindle", Object.Parent));
        // After the body, whose gravity it sets, and after the effect rigs, which the new
        // abilities show.
        SetCommonData(setup.Common);
        AddStates();
        Object.Add(new RunnerCharacterShadow());
        Look = Object.Add(new RunnerCharacterLook(this));

        // What hurts looks out for the character by itself. A solid obstacle cannot, and is told.
        collider.Entered += other => other.Object.Get<RunnerMapObstacle>()?.OnTriggerEnter(this);
        collider.Exited += other => other.Object.Get<RunnerMapObstacle>()?.OnTriggerExit(this);
        // Contacts with solid things arrive through the body, and Touch sorts them by tag into
        // road and obstacle.
        rigidbody.Collided += (other, _) => Touch(other.Object);
        rigidbody.Separated += other => Leave(other.Object);

        // Effects start inactive and follow the character, except the two given its parent, which
        // stay where they are unless moved separately.
        RunnerRig Effect(string look, SceneObject? parent = null) => RunnerRig.Create(look, parent ?? Object, active: false);
    }

    protected override void OnUpdate()
    {
        // An ability whose timer has run out resets itself here.
        foreach (var ability in lstAbility)
            ability.Update();
    }

    private void Touch(SceneObject solid)
    {
        // Only the current state hears of a landing; affects such as a push do not.
        if (solid.Tag == Tag.Ground)
            stateContext.CurrentState?.OnGroundContact();
        else
            solid.Get<RunnerMapObstacle>()?.OnContactBegin(this);
    }

    private void Leave(SceneObject solid)
    {
        // Leaving the road, as in a jump, must not end a push; only parting from an obstacle does.
        if (solid.Tag == Tag.Obstacle)
            CancelPushed();
    }
}

/// <summary>The box round the character in which finds are picked up.</summary>
public sealed class RunnerCharacterTakeArea(RunnerCharacterController controller, RunnerBox box) : Component
{
    private BoxCollider collider = null!;
    /// <summary>
    /// Enlarge multiplies this and not the present size, so factors do not add up: 10 twice is
    /// still ten times, and 1 brings the first size back.
    /// </summary>
    private Vector3 originSize;

    /// <summary>Makes the box that many times as wide and as high as it was at first.</summary>
    public void Enlarge(float factor) => collider.Size = originSize * factor;

    protected override void OnCreated()
    {
        Object.Tag = Tag.TakeArea;
        collider =
            box.Fit(Object.Add(new BoxCollider { IsTrigger = true, SensesTriggers = true, SensedLayers = Layers.MaskOf(Layer.Item) }));
        // The item is given the character and not this area, since it is the character that the
        // find changes.
        collider.Entered += other => other.Object.Get<RunnerMapItem>()?.OnTriggerEnter(controller);
        // Read only after Fit has sized the box, or Enlarge(1) would bring back the wrong size.
        originSize = collider.Size;
    }
}
