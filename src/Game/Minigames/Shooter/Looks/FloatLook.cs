using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>A gift, a crate or the drifter: it pops up, bobs in its foam, and when it is taken flies into the tub.</summary>
public sealed class FloatLook(CTTMain game) : Component
{
    private const float FlightSeconds = 0.12f;

    private WorldSprite _body = null!;
    private WorldSprite _foam = null!;
    private Moment _shown;
    private Moment _taken;
    private Vector3 _takenAt;
    private float _foamScale;
    private float _phase;

    /// <summary>Called when it has flown into the tub, and nothing of it is left to see.</summary>
    public required Action Arrived { get; init; }

    public void Show(FloatTemplate template)
    {
        (_body.Picture, _foamScale) = (template.Picture, template.Foam.Scale);
        (_shown, _taken, _phase) = (Moment.Now, default, Dice.Effects.NextFloat());
        (_body.Stretch, _foam.Stretch) = (Vector2.Zero, Vector2.Zero);
        SeaEffects.ShowFoam(_foam, template.Foam);
    }

    public void FlyToHero()
    {
        (_taken, _takenAt) = (Moment.Now, Object.Position);
        game.heroMain.Look.Cheer();
    }

    protected override void OnCreated() =>
        (_foam, _body) = (Object.Add(new WorldSprite { Order = Depth.Foam }), Object.Add(new WorldSprite { Order = Depth.Missions }));

    protected override void OnLateUpdate()
    {
        var (grown, flown) = (_shown.Rise(0.25f, Ease.OutBack), _taken.HasHappened ? _taken.Rise(FlightSeconds, Ease.InQuad) : 0);

        (_body.Stretch, _body.Offset) = (new Vector2(grown * (1 - flown / 2)), new Vector2(0, 4 * Moment.Wave(1.4f, _phase)));
        _foam.Stretch = new Vector2(_taken.HasHappened ? 0 : _foamScale * grown * (1 + 0.05f * Moment.Wave(1.4f, _phase + 0.25f)));

        if (_taken.HasHappened)
            Object.Position = Vector3.Lerp(_takenAt, game.heroMain.Place, flown);

        if (flown < 1)
            return;

        game.Effects.Gift(Object.Position);
        Arrived();
    }
}
