using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>How a monster swims, flinches and bursts. Out of sight it draws nothing and leaves no trail.</summary>
public sealed class MonsterLook(CTTMain game, CTTMonster monster) : Component
{
    private const float WakeSeconds = 0.06f;
    private const float SmokeSeconds = 0.05f;

    /// <summary>A rocket blinks for this long before it burns out.</summary>
    private const float SputterSeconds = 0.8f;

    private MonsterTemplate _template = null!;
    private WorldSprite _body = null!;
    private WorldSprite _foam = null!;
    private Moment _surfaced;
    private Moment _hit;
    private Moment _trailed;
    private float _phase;

    private bool IsInSight => game.heroMain.IsObjectInExpandedArea(monster.Place);

    public void Show(MonsterTemplate template)
    {
        (_template, _surfaced, _hit, _phase) = (template, Moment.Now, default, Dice.Effects.NextFloat());
        (_body.Order, _body.Turn) = (template.Gait == Gait.Anchored ? Depth.Missions : Depth.Afloat, 0);
        (_body.Visible, _foam.Visible) = (false, false);
        SeaEffects.ShowFoam(_foam, template.Foam);
        Object.SetActive(true);

        if (IsInSight)
            game.Effects.Surface(monster.Place);
    }

    public void Flinch()
    {
        _hit = Moment.Now;
        game.Effects.Sparks(monster.Place, 3);
        game.PlaySound("snd_monster_hit", monster.Place);
    }

    public void Burst()
    {
        Object.SetActive(false);

        if (_template.Gait == Gait.Anchored)
            game.Effects.Wreck(monster.Place);
        else if (IsInSight)
            game.Effects.Kill(monster.Place, isFiery: _template.Gait == Gait.Fly);
    }

    public void Dive()
    {
        if (IsInSight)
            game.Effects.Dive(monster.Place);
    }

    protected override void OnCreated() =>
        (_foam, _body) = (Object.Add(new WorldSprite { Order = Depth.Foam }), Object.Add(new WorldSprite()));

    protected override void OnLateUpdate()
    {
        if (!(_body.Visible = _body.SortsByHeight = _foam.Visible = IsInSight))
            return;

        var frames = _template.Looks[Math.Clamp(monster.hp, 1, _template.Looks.Length) - 1];
        var grown = _surfaced.Rise(0.25f, Ease.OutBack);
        var beat = Moment.Wave(0.7f, _phase);
        var shape = _template.Gait == Gait.Pulse ? new Vector2(1.02f + 0.07f * beat, 0.98f - 0.08f * beat) : Vector2.One;
        var isSputtering = monster.isHomingRocket && monster.Rocket.SecondsLeft < SputterSeconds && Moment.Wave(0.16f) > 0;

        _body.Picture = frames[(int)(_surfaced.Age / _template.FrameSeconds + _phase * frames.Length) % frames.Length];
        _body.Stretch = Vector2.Lerp(shape, new Vector2(1.25f, 0.8f), _hit.Fall(0.15f)) * grown;
        _body.Flash = _hit.Age < 0.06f ? 1 : isSputtering ? 0.5f : 0;
        _foam.Stretch = new Vector2((_template.Foam?.Scale ?? 0) * grown * (1 + 0.04f * beat));

        if (_template.Gait is Gait.Swim or Gait.Fly)
            FollowCourse();
    }

    private void FollowCourse()
    {
        var (course, flies) = (monster.Velocity.Normalized(), _template.Gait == Gait.Fly);

        _body.Turn = Angles.YawOf(course);

        if (_trailed.Age < (flies ? SmokeSeconds : WakeSeconds))
            return;

        _trailed = Moment.Now;

        if (flies)
            game.Effects.Smoke(monster.Place - course * 0.75f);
        else
            game.Effects.Wake(monster.Place - course * 0.4f, _body.Turn, isMonster: true);
    }
}
