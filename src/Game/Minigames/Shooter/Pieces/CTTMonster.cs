using Engine.Physics;

namespace Kav.Minigames.Shooter;

/// <summary>An enemy that sinks the hero with a touch and can be shot. The evil ship is one too, but only rockets reach it.</summary>
public sealed class CTTMonster(CTTMain game, Flock<CTTMonster> flock) : Component
{
    /// <summary>Between the middles, in units.</summary>
    public const float TouchDistance = 0.5f;

    private const float LostDistance = 40;
    private const float DyingSeconds = 5;

    private static readonly string[] DeathSounds = ["snd_meteor_explosion_1", "snd_meteor_explosion_2", "snd_meteor_explosion_3"];

    private BoxCollider boxCollider = null!;
    private Body rb = null!;
    private MonsterLook imageBody = null!;
    private CTTProceduralTorque? _torque;
    private Moment _death;

    public int hp { get; private set; }

    /// <summary>The monster's <see cref="MonsterKind"/>.</summary>
    public int monsterIndex { get; private set; }

    public bool isDie => _death.HasHappened;

    public bool isHomingRocket => monsterIndex == MonsterKind.Tracing;

    public CTTHomingRocket Rocket { get; private set; } = null!;

    public Vector3 Place => Object.Position;

    public Vector3 Velocity
    {
        get => rb.Velocity;
        set => rb.Velocity = value;
    }

    public void Init(MonsterTemplate template, int defaultHp, int index)
    {
        (_death, Velocity, Rocket.Enabled) = (default, Vector3.Zero, false);
        (boxCollider.Size, boxCollider.Enabled) = (new Vector3(template.Box), template.Box > 0);
        SetHp(defaultHp, index);

        if (template.Spin is { } spin)
            _torque ??= Object.Add(new CTTProceduralTorque { SpeedMin = spin.X, SpeedMax = spin.Y, isRotationRight = true });

        _torque?.Enabled = template.Spin is not null;
        imageBody.Show(template);
    }

    public void SetHp(int defaultHp, int index) => (hp, monsterIndex) = (defaultHp, index);

    /// <summary>Strikes the evil ship or the hero if it has reached one, and leaves the sea if it is far away or long dead.</summary>
    /// <returns>The distance from the hero; infinite for a dead monster.</returns>
    public float CheckCollide(Vector3 hero)
    {
        if (isHomingRocket && !isDie && game.itemSpawner.currentItem is CTTMonster ship)
            CheckMissionObject(ship);

        var distance = isDie ? float.PositiveInfinity : Vector3.Distance(Place, hero);

        if (distance < TouchDistance)
            ApplyDamage(isAttack: false);
        else if (isDie ? _death.Age >= DyingSeconds : distance > LostDistance)
            Remove();

        return distance;
    }

    /// <param name="isAttack">Whether a shot has hit it, or else it has touched the hero.</param>
    public void ApplyDamage(bool isAttack)
    {
        if (isDie)
            return;

        if (isAttack)
        {
            game.ShakeCamera();
            hp--;
        }
        else
        {
            game.PlaySound(DeathSounds[monsterIndex], Place);
            game.SetHeroDamage();
            hp = 0;
        }

        if (hp > 0)
            imageBody.Flinch();
        else
            Die(isAttack);
    }

    /// <param name="isAttack">Whether the player has earned it, so that it may drop items.</param>
    public void Die(bool isAttack)
    {
        if (isDie)
            return;

        (_death, hp, Velocity, boxCollider.Enabled, Rocket.Enabled) = (Moment.Now, 0, Vector3.Zero, false, false);
        _torque?.Enabled = false;
        imageBody.Burst();

        if (isHomingRocket)
            game.PlaySoundLimit("snd_rocket_explosion");

        if (!isAttack)
            return;

        game.PlaySound(DeathSounds[monsterIndex], Place, Dice.Effects.Range(-1.5f, 1.5f));
        CheckItemDrop();
    }

    /// <summary>Leaves the sea with no more than a ripple.</summary>
    public void Dive()
    {
        if (!isDie)
            imageBody.Dive();

        Remove();
    }

    protected override void OnCreated()
    {
        Object.Layer = Layers.Enemy;
        (boxCollider, rb) = (Object.Add<BoxCollider>(), Object.Add<Body>());
        Rocket = Object.Add(new CTTHomingRocket(this) { Enabled = false });
        imageBody = new SceneObject("Look", Object).Add(new MonsterLook(game, this));
    }

    private void Remove()
    {
        if (game.heroMain.attackTarget == this)
            game.heroMain.attackTarget = null;

        flock.Return(this);
    }

    private void CheckMissionObject(CTTMonster ship)
    {
        var distance = Vector3.Distance(Place, ship.Place);

        if (distance > LostDistance)
            Remove();

        if (distance >= TouchDistance)
            return;

        game.itemSpawner.SinkEvilShip(ship);
        game.AddScore(1);
        Die(isAttack: false);
    }

    private void CheckItemDrop()
    {
        foreach (var (type, rate) in game.StageData.dropItemList)
        {
            var isUseless = type == TTItemType.SpeedUp && game.currentSpeedUpCount >= CTTMain.maxSpeedUpCount;

            if (!isUseless && Dice.Rules.Range(0, DropItem.Certain) < rate)
                game.nomalItemList.Take(Place).Init(type, game.ttStageData.GetItemObj(type)!);
        }
    }
}

/// <summary>Steers a monster after the hero, with a limit to how sharply it turns and how long it lasts.</summary>
public sealed class CTTHomingRocket(CTTMonster monster) : Component
{
    private SceneObject target = null!;
    private float speed;
    private float rotateSpeed;
    private float selfDestroyTime;
    private float _heading;
    private Moment _launch;

    /// <summary>Infinite for a rocket that never burns out.</summary>
    public float SecondsLeft => selfDestroyTime - _launch.Age;

    /// <param name="destoryTime">Its lifetime, cut to whole seconds; 0 for no end.</param>
    /// <param name="degreesInStep">The largest turn in one fixed step.</param>
    public void Init(SceneObject hero, float destoryTime, float unitsPerSecond, float degreesInStep)
    {
        (target, speed, rotateSpeed, _heading, _launch, Enabled) = (hero, unitsPerSecond, degreesInStep, 0, Moment.Now, true);
        selfDestroyTime = destoryTime > 0 ? MathF.Floor(destoryTime) : float.PositiveInfinity;
    }

    protected override void OnFixedStep()
    {
        _heading = Angles.MoveTowards(_heading, Angles.YawOf(target.Position - monster.Place), rotateSpeed);
        monster.Velocity = Angles.Direction(_heading) * speed;

        if (SecondsLeft <= 0)
            monster.Die(isAttack: false);
    }
}
