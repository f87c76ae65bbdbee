namespace Engine.Ui;

/// <summary>A passing change to how an element and its children look.</summary>
/// <param name="Turn">Degrees, clockwise.</param>
/// <param name="Dim">The share of light; above 1 it brightens.</param>
public readonly record struct UiPose(float Alpha, float Scale, Vector2 Offset, float Turn, float Dim, float Grey)
{
    public static readonly UiPose Rest = new(1, 1, Vector2.Zero, 0, 1, 0);

    public static UiPose operator *(UiPose a, UiPose b) =>
        new(a.Alpha * b.Alpha, a.Scale * b.Scale, a.Offset + b.Offset, a.Turn + b.Turn, a.Dim * b.Dim, Math.Max(a.Grey, b.Grey));
}
