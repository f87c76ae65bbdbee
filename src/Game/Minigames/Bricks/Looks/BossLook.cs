using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>The Landlord's parts and all that they do: he floats, leans, glares before a shot, winces, and at last falls apart.</summary>
/// <param name="nibDrop">How far below the glove a nib starts, in units.</param>
public sealed class BossLook(Boss boss, BricksEffects effects, float nibDrop) : Component
{
    private const float WinceSeconds = 0.15f;

    private static readonly Vector2 HatPlace = new(8, 88);
    private static readonly Vector2 KeysPlace = new(-136, -70);

    private SceneObject _body = null!;
    private WorldSprite _cloak = null!;
    private WorldSprite _dial = null!;
    private WorldSprite _gauge = null!;
    private WorldSprite _hat = null!;
    private WorldSprite _eye = null!;
    private WorldSprite _whiskers = null!;
    private WorldSprite _keys = null!;
    private WorldSprite _nib = null!;
    private WorldSprite _glove = null!;
    private (string Dial, string Eye) _shown;
    private Moment _warned;
    private Moment _hit;
    private Moment _beaten;
    private Vector3 _trailing;

    public void Warn()
    {
        _warned = Moment.Now;
        _nib.Show(Bullet.PictureFor(boss.GetHpProgress()));
    }

    public void LetGo() => _warned = default;

    public void Wince()
    {
        _hit = Moment.Now;
        effects.Shake(4, 0.1f);
    }

    public void Collapse()
    {
        (_beaten, _warned) = (Moment.Now, default);
        effects.Shake(12, 0.6f);
        effects.Shards(Object.Position, Theme.Current.Color("gold"), 24);

        for (var burst = 0; burst < 5; burst++)
            effects.Chime(Object.Position + new Vector3(Dice.Effects.InsideCircle() * 0.8f, 0), 1.6f, 0.3f, delay: burst * 0.08f);
    }

    protected override void OnCreated()
    {
        (_body, _trailing) = (new SceneObject("Body", Object), Object.Position);
        (_cloak, _dial, _gauge, _hat) = (Part("cloak"), Part("calm"), Part("gauge"), Part("hat"));
        (_eye, _whiskers, _keys) = (Part("eye_calm"), Part("whiskers"), Part("keys"));
        (_gauge.Color, _eye.Offset, _whiskers.Offset) = (Color.FromRgb(0xFF5A8A), new Vector2(0, 16), new Vector2(0, -38));
        _nib = WorldSprite.Create(boss.Launcher, null, Depth.Boss);
        _glove = WorldSprite.Create(boss.Launcher, "bricks/owner_glove", Depth.Boss);

        WorldSprite Part(string name) => WorldSprite.Create(_body, $"bricks/owner_{name}", Depth.Boss);
    }

    protected override void OnLateUpdate()
    {
        _trailing = Vector3.Lerp(Object.Position, _trailing, MathF.Exp(-Time.Delta / 0.1f));

        var lag = (_trailing - Object.Position).AsVector2() * effects.PixelsPerUnit;
        var end = _beaten.HasHappened ? _beaten.Rise(1) : 0;
        var drop = Ease.InBack.At(Vectors.InverseLerp(0.25f, 1, end)) * 1100;
        var drift = new Vector2(boss.IsInFever ? 2 * Moment.Wave(0.07f) : 0, 6 * Moment.Wave(2) - drop);
        var grown = _warned.HasHappened ? _warned.Rise(TaskBullet.WarningSeconds, Ease.OutQuad) : 0;

        _body.LocalPosition = new Vector3(drift / effects.PixelsPerUnit, 0);
        _body.LocalRotation = Angles.Euler(0, 0, Math.Clamp(lag.X / 2, -6, 6) + 30 * end * end);
        (_cloak.Offset, _keys.Offset, _keys.Turn) = (lag, KeysPlace + lag, -lag.X + 4 * Moment.Wave(2, 0.3f));
        (_hat.Offset, _hat.Turn) = (HatPlace + new Vector2(260 * end, 24 * _hit.Arc(0.3f) + 1000 * end + drop), 7 + 540 * end);
        _whiskers.Turn = 15 * _hit.Fall(0.4f) * Moment.Wave(0.13f) + 1080 * end;
        _cloak.Flash = _dial.Flash = _hat.Flash = 0.85f * _hit.Fall(WinceSeconds, Ease.InQuad);
        (_gauge.Sweep, _glove.Offset) = (boss.GetHpProgress(), new Vector2(0, -drop));
        (_nib.Stretch, _nib.Offset) = (new Vector2(grown), new Vector2(0, -nibDrop * effects.PixelsPerUnit * grown));
        ShowFace();
    }

    private void ShowFace()
    {
        var eye = _beaten.HasHappened ? "bricks/owner_eye_fear"
            : _hit.Age < WinceSeconds ? "bricks/owner_eye_shut"
            : !_warned.HasHappened ? "bricks/owner_eye_calm"
            : boss.IsInFever ? "bricks/owner_eye_red" : "bricks/owner_eye_warn";

        var face = (Dial: boss.IsInFever ? "bricks/owner_fever" : "bricks/owner_calm", Eye: eye);

        if (face == _shown)
            return;

        _shown = face;
        _dial.Show(face.Dial);
        _eye.Show(face.Eye);
    }
}
