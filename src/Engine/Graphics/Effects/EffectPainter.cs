namespace Engine.Graphics;

/// <summary>One showing of an effect.</summary>
public readonly record struct EffectPlay(Matrix4x4 Placement, float Age, int Seed, bool Loop, float Alpha = 1, Color? Tint = null);

/// <summary>Works out where the marks of an effect are at its age, and adds their quads to a frame.</summary>
public sealed partial class EffectPainter(QuadList sprites, QuadList smoke, QuadList ground)
{
    private const float Invisible = 0.004f;

    /// <summary>Marks lie side by side in the order of their numbers, so their births are shuffled, evenly for any count.</summary>
    private const float GoldenShare = 0.618034f;

    public CameraView View { get; set; }

    /// <param name="arena">The arena that the effect belongs to: layers that would hide its field are left out.</param>
    public void Paint(EffectModel model, in EffectPlay play, ArenaLayout? arena = null)
    {
        // An effect that was not made to loop is played again and again as a whole.
        var age = play.Loop && !model.Loops && model.Length > 0 ? play.Age % model.Length : play.Age;

        for (var index = 0; index < model.Layers.Length; index++)
        {
            ref readonly var layer = ref model.Layers[index];

            if (!model.Loops && (age < layer.Start || age > layer.Start + layer.Stagger + layer.Life))
                continue;

            if (arena?.HidesField(layer.Position, View.Eye) == true)
                continue;

            var frame = Matrix4x4.CreateFromQuaternion(layer.Rotation) * Matrix4x4.CreateTranslation(layer.Position) * play.Placement;

            for (var i = 0; i < layer.Count; i++)
            {
                var lives = (age - layer.Start - (model.Loops ? layer.Life : layer.Stagger) * (i * GoldenShare % 1)) / layer.Life;
                var lap = model.Loops ? MathF.Floor(lives) : 0;

                if (lives - lap is >= 0 and < 1)
                    Paint(new Particle(layer, frame, i, play.Seed + 7919 * index + 613 * i + 104729 * (int)lap, lives - lap), play);
            }
        }
    }

    private void Paint(in Particle particle, in EffectPlay play)
    {
        var color = new Vector4(Tinted(particle.Color, play.Tint), particle.Alpha * play.Alpha);

        if (color.W < Invisible)
            return;

        switch (particle.Layer.Mark)
        {
            case Mark.Slash: PaintSlash(particle, color); break;
            case Mark.Spark or Mark.Arrow: PaintStreak(particle, color); break;
            case Mark.Trail or Mark.Beam or Mark.Lightning: PaintRibbon(particle, color, play.Age); break;
            case Mark.Pillar: PaintPillar(particle, color); break;
            case >= Mark.Seal: PaintOnGround(particle, color); break;
            default: PaintFacing(particle, color); break;
        }
    }

    private static Vector3 Tinted(Vector3 color, Color? tint)
    {
        if (tint is not { } hue)
            return color;

        var grey = MathF.Min(color.X, MathF.Min(color.Y, color.Z));
        return new Vector3(grey) + hue.Rgb * (MathF.Max(color.X, MathF.Max(color.Y, color.Z)) - grey);
    }
}
