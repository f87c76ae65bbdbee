namespace Kav.Features.Collection;

/// <summary>A line of light from the machine to a zone, along which its tiles run outwards.</summary>
public sealed class CollectionLine : UiComponent
{
    private const float UnitsPerSecond = 60;

    private Image sp_Tiles = null!;

    public void SetPoints(Vector2 from, Vector2 to)
    {
        var way = to - from;

        (Rect.AnchoredPosition, Rect.Width) = (from, way.Length());
        Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
    }

    // The whole strip slides by one tile and jumps back; machine and landmark cover its ends.
    protected override void OnUpdate()
    {
        var tile = sp_Tiles.Picture!.Size.X;
        sp_Tiles.Rect.AnchoredPosition = new Vector2((float)(Time.Unscaled * UnitsPerSecond % tile) - tile, 0);
    }
}
