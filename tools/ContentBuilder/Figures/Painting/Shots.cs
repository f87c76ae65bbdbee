using Engine.Graphics;

namespace ContentBuilder.Figures.Painting;

/// <summary>A figure held still for a picture. At a turn of 0 it faces a camera that looks along +z.</summary>
public sealed record Sitter(FigureModel Model, string Clip = "idle", float Time = 0.4f, float Turn = 0, float Size = 1)
{
    public Matrix4x4[] Bones()
    {
        var (poses, placed) = (new BonePose[Model.Rig.Bones.Length], new Matrix4x4[Model.Rig.Bones.Length]);
        var root = Matrix4x4.CreateScale(Model.Size * Size) * Matrix4x4.CreateRotationY(float.DegreesToRadians(180 + Turn));
        Model.Clips[Clip].Sample(Time, poses);
        Model.Rig.Place(poses, root, placed);
        return placed;
    }

    public Vector3[] Points()
    {
        var bones = Bones();
        return Array.ConvertAll(Model.Mesh.Vertices, vertex => Vector3.Transform(vertex.Position, bones[vertex.Bone]));
    }
}

/// <summary>Premultiplied RGBA on a clear ground, top row first.</summary>
public sealed record Photo(int Width, int Height, byte[] Pixels);

/// <summary>Pictures of figures, made without a graphics card.</summary>
public static class Shots
{
    private const int Width = 880;
    private const int Height = 960;
    private const float FeetRow = 880;
    private const float PixelsPerMetre = 400;
    private const float FieldOfView = 14;
    private const float Pitch = 9;
    private const float Margin = 14;

    /// <summary>What is longer than it is tall shows its flank.</summary>
    private const float FlankTurn = 30;

    /// <summary>880 x 960 with the feet at 440, 880, so that all stand on a plate alike; what is too large is made smaller.</summary>
    public static Photo Standing(FigureModel model)
    {
        var sitter = new Sitter(model);
        var front = sitter.Points();
        var extent = front.Aggregate(Vector3.Max) - front.Aggregate(Vector3.Min);
        sitter = sitter with { Turn = extent.Z > extent.Y ? FlankTurn : 0 };

        var points = sitter.Points();
        var (wide, high) = (points.Max(point => MathF.Abs(point.X)), points.Max(point => point.Y));
        var fit = MathF.Min((Width / 2f - Margin) / wide, (FeetRow - 2 * Margin) / high);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Pitch));
        var target = Vector3.UnitY * ((FeetRow - Height / 2f) / PixelsPerMetre / cos);
        var distance = Height / PixelsPerMetre / 2 / CameraView.HalfHeightOf(FieldOfView);
        var eye = target + new Vector3(0, sin, -cos) * distance;

        var painter = new SoftwareRenderer(Width, Height, CameraView.Looking(eye, target, FieldOfView, Width / (float)Height));
        painter.Draw(sitter with { Size = MathF.Min(1, 0.97f * fit / PixelsPerMetre) });
        return painter.Finish();
    }
}
