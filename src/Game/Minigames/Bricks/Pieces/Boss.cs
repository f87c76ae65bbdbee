/*
 * Joins the boss's health, his sounds and poses, and the behaviour tree that moves him and lets
 * him shoot. A hit enters at OnHit and lowers the hardness in BossData, from which defeat and
 * fever are worked out afresh at each reading. MakePatterns must run before SetupTree, because the
 * pattern conditions search the list once, when they are built, and would miss a later entry. The
 * tree's TaskBullet calls back into PlayOddEye and Fire.
 */
using Engine.Physics;
using Kav.Minigames.Behaviour;

namespace Kav.Minigames.Bricks;

/// <summary>The Landlord: he patrols above the wall and drops nibs, as his patterns allow, and faster in fever.</summary>
public sealed class Boss(GameField game, BossData data) : Tree
{
    /// <summary>He is in fever with this share of his hardness left, or less.</summary>
    public const float FeverShare = 0.2f;

    private const int kBreakingPoint = 1;
    private const float FeverGain = 1;
    private const float LauncherDrop = 1.02f;
    private const float BulletDrop = 0.45f;

    private readonly List<BossPatternData> _patterns = [];
    /// <summary>
    /// Taken before the first hit, since the hardness in the data itself counts down.
    /// </summary>
    private readonly int _hpMax = data.Hardness;
    private CircleCollider _collider = null!;
    private BossLook _look = null!;

    /// <summary>His own copy, which hits wear down.</summary>
    public BossData BossData => data;

    public int Hardness => data.Hardness;

    public int Index => data.Index;

    public int CollisionPoints => data.CollisionPoints;

    public int KillPoints => data.KillPoints;

    public bool IsBeaten => Hardness < kBreakingPoint;

    /// <summary>
    /// With 10 hits at the start, fever begins when 2 are left: 2 / 10 is 0.2, and the limit itself
    /// counts.
    /// </summary>
    public bool IsInFever => GetHpProgress() <= FeverShare;

    /// <summary>The glove from which nibs fall.</summary>
    internal SceneObject Launcher { get; private set; } = null!;

    public float GetHpProgress() => (float)Hardness / _hpMax;

    public void MakePatterns(BossPatternInfo patternInfo)
    {
        CLogger.Log("Boss pattern is {0:b}", data.Pattern);
        // Bit n of the mask, counted from 0, stands for pattern n + 1: binary 101 adds patterns 1
        // and 3. Bits from DataCount upwards are ignored.
        _patterns.AddRange(Enumerable.Range(0, patternInfo.DataCount).Where(bit => (data.Pattern >> bit & 1) != 0)
            .Select(bit => patternInfo.GetData(bit + 1, isClone: true)!));
    }

    public void PlayEmotion(string name)
    {
        switch (name)
        {
            case "idle":
                game.SoundHelper.PlaySfx(IsInFever ? "FeverMoving" : "NormalMoving");
                break;
            case "pain":
                _look.Wince();
                game.SoundHelper.PlaySfx("HitBoss", Object.Position);
                break;
            case "fear":
                _look.Collapse();
                game.SoundHelper.StopSfx("FeverMoving");
                game.SoundHelper.PlaySfx("DeadBoss");
                break;
        }
    }

    /// <summary>The warning of a second before a shot.</summary>
    public void PlayOddEye() => _look.Warn();

    internal void Fire(float speed)
    {
        var bullet = game.Spawn.Bullets.Take(Launcher.Position - Vector3.UnitY * BulletDrop);

        bullet.Speed = speed;
        bullet.PlayShoot(GetHpProgress());
        game.SoundHelper.PlaySfx("LaunchBullet", Launcher.Position);
        _look.LetGo();
    }

    protected override void OnCreated()
    {
        Object.Layer = Layers.Enemy;
        Launcher = new SceneObject(nameof(Launcher), Object) { LocalPosition = -Vector3.UnitY * LauncherDrop };
        (_collider = Object.Add(new CircleCollider { Radius = game.Values.Boss.Radius })).Hit += OnHit;
        _look = Object.Add(new BossLook(this, game.Effects, BulletDrop));
    }

    protected override void Init() => PlayEmotion("idle");

    // A shot fails while it loads, so in every frame but that of a shot the boss patrols.
    protected override Node SetupTree() => new Selector(
        Branch("projectile", gain => new TaskBullet(this, data.BulletCooltime, data.BulletSpeed + gain)),
        Branch("move", gain => new TaskPatrol(Object, game.Values.Boss.Waypoints, data.Speed + gain)));

    /// <summary>
    /// Each call of task makes a node with its own timer or waypoint. When fever sets in under a
    /// speed-up pattern, the fever node therefore begins afresh: its loading starts at 0, or its
    /// patrol heads for the first waypoint. Without the speed-up pattern one node serves in and out
    /// of fever, and the gain stays 0.
    /// </summary>
    private Sequence Branch(string pattern, Func<float, Node> task) => new(
        new ContainsPatternData(pattern, _patterns),
        new Selector(
            new Sequence(
                new ContainsPatternData($"{pattern}_speed_up", _patterns),
                new Selector(new Sequence(new CheckBossFever(this), task(FeverGain)), new Sequence(new CheckBossNormal(this), task(0)))),
            new Sequence(new ExceptsPatternData($"{pattern}_speed_up", _patterns), task(0))));

    private void OnHit(Collider other, Vector3 normal)
    {
        if (other.Object.Get<IHitter>() is not { } hitter)
            return;

        // Comes first, because the collider, the sound and the report all go by the new value. The
        // last hit turns the collider off, so that he takes no more.
        data.Hardness--;
        _collider.Enabled = !IsBeaten;
        game.Effects.Chime(Object.Position + normal * _collider.Radius, size: 0.8f, seconds: 0.2f);
        // Repeated at each hit, so that the moving sound changes on the very hit that brings
        // fever.
        PlayEmotion("idle");

        if (!IsBeaten)
            PlayEmotion("pain");

        hitter.Hits.Report(this);
    }
}
