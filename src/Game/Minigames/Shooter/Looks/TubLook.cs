using Engine.Assets.Pictures;
using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>Skerra in her tub, with gun, lamp, shield, arrow and wake. Offsets are canvas units; none of it moves the hero.</summary>
public sealed class TubLook(CTTMain game, CTTHero hero) : Component
{
    private const float WorryDistance = 1.6f;
    private const float WakeGap = 28;
    private const float LeanDegrees = 8;
    private const float LampAlpha = 0.34f;
    private const float BeamAlpha = 0.55f;

    private readonly Picture _stern = SeaEffects.Picture("skerra_stern");
    private readonly Picture _glad = SeaEffects.Picture("skerra_glad");
    private readonly Picture _worried = SeaEffects.Picture("skerra_worried");
    private WorldSprite _lamp = null!, _beam = null!, _foam = null!, _back = null!, _skerra = null!, _front = null!;
    private WorldSprite _gun = null!, _flash = null!, _shield = null!, _arrow = null!;
    private Moment _cheered, _kicked, _stopped, _unshielded, _sunk;
    private Vector3 _lean;
    private Vector3 _lastWake;
    private float _aim;

    public void Cheer() => _cheered = Moment.Now;

    public void Kick() => (_kicked, _flash.Turn) = (Moment.Now, Dice.Effects.Range(0f, 360f));

    public void Sink() => (_sunk, _back.Visible, _front.Visible, _gun.Visible) = (Moment.Now, false, false, false);

    protected override void OnCreated()
    {
        _lamp = WorldSprite.Create(Object, "glow/round", Depth.Lamplight);
        (_lamp.Size, _lamp.Color, _lamp.Additive) = (new Vector2(660), Color.FromRgb(0xFFB040), 1);
        _beam = WorldSprite.Create(Object, "shooter/beam", Depth.Lamplight);
        (_beam.Pivot, _beam.Additive) = (new Vector2(0.5f, 0), 1);
        _foam = WorldSprite.Create(Object, "shooter/foam_white", Depth.Foam);
        _foam.Offset = new Vector2(0, -34);
        (_back, _skerra, _front, _gun) = (AddPart("tub_back"), AddPart("skerra_stern"), AddPart("tub_front"), AddPart("gun"));
        _flash = WorldSprite.Create(Object, "shooter/flash", Depth.Shots);
        _shield = WorldSprite.Create(hero.shield, "shooter/shield", Depth.Shots);
        _arrow = WorldSprite.Create(hero.directionArrow, "shooter/arrow", Depth.Bursts);
        HangBar(hero.heroHpBar, height: 5, drop: 74, Color.FromRgb(0x6FF0E0));
        HangBar(hero.heroCoolTimeBar, height: 3, drop: 80, Color.FromRgb(0xFFD060));
    }

    protected override void OnLateUpdate()
    {
        var bob = new Vector2(0, 3 * Moment.Wave(1.6f));

        ShowTub(bob);
        ShowGun(bob);
        LeaveWake();

        if (!hero.shield.ActiveSelf)
            _unshielded = Moment.Now;

        (_shield.Offset, _shield.Stretch) = (bob, new Vector2(_unshielded.Rise(0.2f, Ease.OutBack) * (1 + 0.03f * Moment.Wave(1.3f))));
        _arrow.Offset = new Vector2(0, 150 + 6 * Moment.Wave(0.7f));
    }

    private void ShowTub(Vector2 bob)
    {
        if (hero.IsMove)
            _stopped = Moment.Now;

        _lean = _lean.MoveTowards(hero.IsMove ? hero.Course : Vector3.Zero, Time.Delta / 0.1f);

        var rocking = -hero.Course.X * 0.7f * float.SinPi(4 * _stopped.Rise(0.4f)) * _stopped.Fall(0.4f);
        var hasWon = game.isGameEnd && !hero.isDie && game.GetMedalStatus() > 0;
        var hop = hasWon ? 9 * Math.Abs(Moment.Wave(0.7f)) : 8 * _cheered.Arc(0.25f);

        _back.Turn = _front.Turn = LeanDegrees * (_lean.X + rocking);
        _back.Offset = _front.Offset = bob;
        _foam.Stretch = new Vector2((1 + 0.04f * Moment.Wave(1.6f, 0.25f)) * (_sunk.HasHappened ? 0.75f : 1));
        _skerra.Turn = _sunk.HasHappened ? 6 * Moment.Wave(2.1f) : _back.Turn;
        _skerra.Offset = _sunk.HasHappened
            ? bob * 1.5f + new Vector2(0, 70 * _sunk.Arc(0.5f) - 26 * _sunk.Rise(0.5f))
            : bob - new Vector2(_lean.X, _lean.Z) * 4 + new Vector2(0, hop);
        _skerra.Picture = hero.isDie || game.monsterManager.NearestDistance < WorryDistance ? _worried
            : hasWon || _cheered.Age < 0.8f ? _glad
            : _stern;
    }

    private void ShowGun(Vector2 bob)
    {
        // The gun aims in fixed steps; its picture catches up in a few frames, and so turns smoothly at any frame rate.
        _aim += Angles.Delta(_aim, hero.bodyWeaponEffectPos.Yaw) * (1 - MathF.Exp(-45 * Time.Delta));

        var direction = Angles.Direction(_aim);
        var onScreen = new Vector2(direction.X, direction.Z);
        var light = _sunk.HasHappened ? _sunk.Fall(0.6f) : 1;

        // A hair higher on the screen puts it behind the tub.
        _gun.Object.LocalPosition = Vector3.UnitZ * (direction.Z > 0 ? 0.001f : -0.001f);
        (_gun.Turn, _gun.Offset) = (_aim, bob - onScreen * (10 * _kicked.Fall(0.1f)));
        _gun.Visible = game.StageData.isShootBullet && !hero.isDie;
        (_flash.Offset, _flash.Visible) = (bob + onScreen * 110, _kicked.Age < 0.05f);
        (_beam.Turn, _beam.Alpha, _lamp.Alpha) = (_aim, BeamAlpha * light, LampAlpha * light);
    }

    private void LeaveWake()
    {
        var (way, gap) = (hero.Place - _lastWake, WakeGap / game.Values.PixelsPerUnit);

        if (way.Length() < gap)
            return;

        _lastWake = hero.Place - way.Normalized() * (way.Length() % gap);
        game.Effects.Wake(_lastWake - Vector3.UnitZ * (30 / game.Values.PixelsPerUnit), Angles.YawOf(way), isMonster: false);
    }

    private static void HangBar(SceneObject bar, float height, float drop, Color color)
    {
        var sprite = WorldSprite.Create(bar, Theme.PlainPicture, Depth.Foam);

        (sprite.Size, sprite.Offset, sprite.Color) = (new Vector2(84, height), new Vector2(0, -drop), color.WithAlpha(0.7f));
    }

    private WorldSprite AddPart(string name)
    {
        var part = WorldSprite.Create(Object, $"shooter/{name}", Depth.Afloat);

        part.SortsByHeight = true;
        return part;
    }
}
