namespace Kav.Minigames.Shooter;

/// <summary>The player's tub: it goes where it is steered, gathers the items near it, and sinks when its hit points run out.</summary>
public sealed partial class CTTHero(CTTMain game) : Component
{
    private const float HpBarSeconds = 0.1f;

    private Moment _started;

    public float hp { get; private set; } = game.Values.Hero.Hp;

    public bool isDie { get; private set; }

    public bool IsMove { get; private set; }

    /// <summary>The direction in which it was last steered.</summary>
    public Vector3 Course { get; private set; } = Vector3.UnitZ;

    public Vector3 Place => Object.Position;

    /// <summary>Units a second.</summary>
    public float moveSpeed => game.StageData.moveSpeed + game.StageData.speedUpValue * game.currentSpeedUpCount;

    /// <summary>Active while the next hit will be absorbed.</summary>
    public SceneObject shield { get; private set; } = null!;

    /// <summary>Looks towards the mission object.</summary>
    public SceneObject directionArrow { get; private set; } = null!;

    /// <summary>The bar over the hero, as wide as the share of its hit points that is left.</summary>
    public SceneObject heroHpBar { get; private set; } = null!;

    /// <summary>Fills in the gun's usual rhythm. It holds no shot back.</summary>
    public SceneObject heroCoolTimeBar { get; private set; } = null!;

    public TubLook Look { get; private set; } = null!;

    private float defaultHp => game.Values.Hero.Hp;

    private float getItemDistance => game.Values.Hero.GetItemDistance;

    public void Init()
    {
        _started = Moment.Now;
        InitHeroSkill();

        // Without a gun, the very first rocket would sink whoever is still looking around.
        ApplyShield(game.StageData.gameMode == TTGameMode.EVIL_SHIP);
    }

    /// <summary>Goes this frame's way at full speed, and never out of the arena.</summary>
    /// <param name="angle">Degrees counter-clockwise from up the screen.</param>
    public void Move(bool isMove, float angle)
    {
        if (game.isGameEnd || !(IsMove = isMove))
            return;

        var half = game.Arena.Size / 2;

        Course = Angles.Direction(-angle);
        Object.LocalPosition = Vector3.Clamp(Object.LocalPosition + Course * (moveSpeed * Time.Delta), -half, half);

        if (attackTarget == null)
            bodyWeaponEffectPos.Yaw = -angle;
    }

    public void ApplyShield(bool isOn) => shield.SetActive(isOn);

    public void ApplyDamage(float value)
    {
        if (game.isGameEnd)
            return;

        if (shield.ActiveSelf)
        {
            ApplyShield(isOn: false);
            game.PlaySound("snd_shield_break");
            game.Effects.ShieldBreaks(Place);
        }
        else if ((hp -= value) <= 0)
        {
            game.PlaySound("snd_player_explosion");
            HeroDie();
        }
    }

    public void HeroDie()
    {
        if (game.isGameEnd)
            return;

        isDie = true;
        directionArrow.SetActive(false);
        game.Effects.Sinking(Place);
        Look.Sink();
        game.GameEnd(isCrashEnd: true).Forget();
    }

    protected override void OnCreated()
    {
        (heroHpBar, heroCoolTimeBar) = (new SceneObject("HpBar", Object), new SceneObject("CoolTimeBar", Object));
        (shield, directionArrow) = (new SceneObject("Shield", Object, active: false), new SceneObject("Arrow", Object, active: false));
        AddWeapon();
        Look = Object.Add(new TubLook(game, this));
    }

    protected override void OnFixedStep()
    {
        if (!game.IsPlaying)
            return;

        CheckDirection();

        var items = game.nomalItemList.Live;

        for (var index = 0; index < items.Count; index++)
        {
            if (Vector3.Distance(items[index].Object.Position, Place) < getItemDistance)
                items[index].StartMoveToHero();
        }
    }

    protected override void OnUpdate()
    {
        if (game.IsPlaying)
            RunGun();

        ShowBars();
    }

    private void ShowBars()
    {
        var health = new Vector3(Math.Clamp(hp / defaultHp, 0, 1), 1, 1);
        var isGunAtWork = _started.HasHappened && !isDie && game.StageData.isShootBullet;

        heroHpBar.LocalScale = isDie ? Vector3.Zero : heroHpBar.LocalScale.MoveTowards(health, Time.Delta / HpBarSeconds);
        heroCoolTimeBar.LocalScale = new Vector3(isGunAtWork ? _started.Age / game.Values.Hero.AttackCoolTime % 1 : 0, 1, 1);
    }
}
