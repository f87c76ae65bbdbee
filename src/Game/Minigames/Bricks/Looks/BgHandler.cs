using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>The sky behind the tower: each mode has its own, with an eclipse whose rays turn, and beat like a heart on the last floor.</summary>
public sealed class BgHandler : Component
{
    private const float TurnSeconds = 90;

    // From the middle of the sky's right edge.
    private static readonly Vector2 EclipsePlace = new(-150, -100);

    private WorldSprite _image = null!;
    private WorldSprite _rays = null!;
    private bool _beats;

    /// <param name="mission">From 1, for the first mode.</param>
    public void SetBackgroundImage(int mission) => _image.Show($"bricks/sky_{mission}");

    public void PlayBackground(int stage) => _beats = stage >= MissionData.FinalStage;

    public WorldSprite AddToEclipse(string address)
    {
        var sprite = WorldSprite.Create(Object, address, Depth.Sky);

        (sprite.IsFixedToScreen, sprite.Offset) = (true, EclipsePlace);
        return sprite;
    }

    protected override void OnCreated()
    {
        _image = WorldSprite.Create(Object, null, Depth.Sky);
        (_image.IsFixedToScreen, _image.Pivot) = (true, new Vector2(1, 0.5f));
        _rays = AddToEclipse("bricks/corona");
        _rays.Additive = 1;
    }

    protected override void OnLateUpdate()
    {
        // Two beats close together, and a rest.
        var beat = _beats ? Math.Max(0, Moment.Wave(1.6f) + Moment.Wave(0.8f)) / 2 : (1 + Moment.Wave(7)) / 2;

        _rays.Turn = (float)(Time.Scaled / TurnSeconds % 1) * 360;
        (_rays.Stretch, _rays.Alpha) = (new Vector2(1 + 0.1f * beat), 0.35f + 0.5f * beat);
    }
}
