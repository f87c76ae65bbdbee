using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>The bell that a ball is drawn as: it spins, flattens where it hits, and has a tail whose colour tells its speed.</summary>
public sealed class BallLook(Ball ball) : Component
{
    private const float ShiverSeconds = 0.4f;

    private static readonly Color Fast = Color.FromRgb(0xFF6A4A);
    private static readonly Color Slow = Color.FromRgb(0x9AD0FF);

    private WorldSprite _bell = null!;
    private SpriteTrail _mainTrail = null!;
    private SpriteTrail _auraTrail = null!;
    private Moment _hit;
    private float _hitAngle;

    public void Flatten(Vector3 normal)
    {
        (_hit, _hitAngle) = (Moment.Now, normal.AsVector2().VectorToDeg());
        _bell.Object.LocalRotation = Angles.Euler(0, 0, _hitAngle);
        _mainTrail.Mark();
        _auraTrail.Mark();
    }

    public void ClearTrails()
    {
        _mainTrail.Clear();
        _auraTrail.Clear();
    }

    protected override void OnCreated()
    {
        var tail = BricksEffects.Picture("bricks/trail");

        _auraTrail = Object.Add(new SpriteTrail { Picture = tail, Width = 88, Order = Depth.Trails });
        _mainTrail = Object.Add(new SpriteTrail { Picture = tail, Width = 40, Order = Depth.Trails });
        _bell = WorldSprite.Create(Object, "bricks/ball", Depth.Balls);
    }

    protected override void OnLateUpdate()
    {
        var (flat, isHeld) = (0.25f * _hit.Fall(0.1f), ball.HeldFor > 0);
        var tint = ball.SpeedGain > 0.1f ? Fast : ball.SpeedGain < -0.1f ? Slow : Color.White;

        (_mainTrail.Color, _auraTrail.Color) = (tint, tint.WithAlpha(0.25f));
        (_mainTrail.Visible, _auraTrail.Visible) = (!isHeld, !isHeld);
        _bell.Object.LocalScale = new Vector3(1 - flat, 1 + flat / 2, 1);
        _bell.Object.LocalPosition = isHeld && ball.HeldFor < ShiverSeconds ? new Vector3(0.025f * Moment.Wave(0.06f), 0, 0) : default;
        _bell.Turn = _hitAngle + (isHeld ? 0 : (float)(Time.Scaled % 1) * 360);
    }
}
