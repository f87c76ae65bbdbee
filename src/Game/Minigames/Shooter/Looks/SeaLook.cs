using Engine.Graphics;

namespace Kav.Minigames.Shooter;

/// <summary>A zone's water with its light and fog, the boom around the arena, and the shore beyond. Sizes are canvas units.</summary>
public sealed class SeaLook(ShooterScene values, Water water, CTTBoundsResizer bounds) : Component
{
    /// <summary>A little more than the widest and the squarest window can show, so that a shake shows no edge.</summary>
    private const float FloorScale = 2.52f;

    private const float ReefGap = 3.6f;
    private const float ShoreDistance = 2.5f;
    private const float FogSpeed = 20;

    private readonly List<(WorldSprite Sprite, Wall Wall)> _booms = [];
    private readonly List<WorldSprite> _buoys = [];
    private readonly List<WorldSprite> _fog = [];
    private WorldSprite _wideNet = null!;
    private WorldSprite _fineNet = null!;
    private WorldSprite _wavelets = null!;
    private Vector2 _extent;
    private Moment _entered;

    private static Dice Luck => Dice.Effects;

    protected override void OnCreated()
    {
        var floor = WorldSprite.Create(Object, water.Sea, Depth.Water);
        var light = Color.FromRgb(0x7AF0E0);

        (floor.Size, _entered) = (_extent = floor.Picture!.Size * FloorScale, Moment.Now);
        _wideNet = AddTiles("ripples", new Vector2(810, 567), light.WithAlpha(water.Ripples), additive: 1);
        _fineNet = AddTiles("ripples", new Vector2(486, 340), light.WithAlpha(water.Ripples * 0.6f), additive: 1);
        _wavelets = AddTiles("wavelets", new Vector2(540), Color.White.WithAlpha(0.3f), additive: 0);
        AddWalls();
        AddShore();

        for (var bank = 0; bank < water.Fog; bank++)
        {
            var share = new Vector2(Luck.NextFloat(), (bank + Luck.NextFloat()) / water.Fog);

            _fog.Add(Add("fog", Depth.Fog, (share - new Vector2(0.5f)) * values.Arena));
            (_fog[bank].Alpha, _fog[bank].FlipX) = (0.5f, Luck.Chance(0.5));
        }

        Add("night", Depth.Night).IsFixedToScreen = true;
    }

    protected override void OnLateUpdate()
    {
        (_wideNet.Scroll, _fineNet.Scroll) = (new Vector2(14, 6) * _entered.Age, new Vector2(-9, 11) * _entered.Age);
        _wavelets.Scroll = new Vector2(10 * Moment.Wave(3), 0);

        for (var buoy = 0; buoy < _buoys.Count; buoy++)
            _buoys[buoy].Turn = 4 * Moment.Wave(2.6f, buoy * 0.3f);

        foreach (var (boom, wall) in _booms)
        {
            var way = wall.End.Position - wall.Start.Position;

            (boom.Size, boom.Turn) = (new Vector2(way.Length() * values.PixelsPerUnit, boom.Picture!.Size.Y), Angles.YawOf(way) - 90);
        }

        foreach (var bank in _fog)
        {
            var (place, round) = (bank.Object.LocalPosition, (_extent.X + bank.Picture!.Size.X) / values.PixelsPerUnit);
            var drift = FogSpeed * Time.Delta / values.PixelsPerUnit;

            bank.Object.LocalPosition = place with { X = MathF.IEEERemainder(place.X + drift, round) };
        }
    }

    private void AddWalls()
    {
        foreach (var wall in (ReadOnlySpan<Wall>)[bounds.top, bounds.right, bounds.bottom, bounds.left])
        {
            var boom = WorldSprite.Create(wall.Start, "shooter/boom", Depth.Walls);

            (boom.Pivot, boom.TileSize) = (new Vector2(0, 0.5f), boom.Picture!.Size);
            _booms.Add((boom, wall));
        }

        foreach (var corner in (ReadOnlySpan<SceneObject>)[bounds.top.Start, bounds.top.End, bounds.bottom.Start, bounds.bottom.End])
            _buoys.Add(WorldSprite.Create(corner, "shooter/buoy", Depth.Walls));

        var inside = new Vector2(bounds.top.End.Position.X, bounds.top.End.Position.Z) * values.PixelsPerUnit;
        var band = _extent / 2 - inside;

        for (var side = -1; side <= 1; side += 2)
        {
            Shade(new Vector2(0, side * (inside.Y + band.Y / 2)), new Vector2(_extent.X, band.Y));
            Shade(new Vector2(side * (inside.X + band.X / 2), 0), new Vector2(band.X, 2 * inside.Y));
        }

        void Shade(Vector2 middle, Vector2 size)
        {
            var shade = WorldSprite.Create(Object, Theme.PlainPicture, Depth.Water);

            (shade.Offset, shade.Size, shade.Color) = (middle, size, Color.FromRgb(0x04183C).WithAlpha(0.46f));
        }
    }

    private void AddShore()
    {
        var shore = values.Arena / 2 + new Vector2(ShoreDistance);
        var (across, down, count) = ((int)MathF.Round(2 * shore.X / ReefGap), (int)MathF.Round(2 * shore.Y / ReefGap), 0);

        for (var column = 0; column <= across; column++)
        {
            for (var row = 0; row <= down; row += column == 0 || column == across ? 1 : down)
            {
                var place = shore * new Vector2(2f * column / across - 1, 2f * row / down - 1);

                if (values.Beacons.All(beacon => Vector2.Distance(beacon - Vector2.UnitY, place) > ReefGap * 0.6f))
                    Add($"reef_{count++ % 3 + 1}", Depth.Shore, place + Luck.InsideCircle() * 0.3f).SortsByHeight = true;
            }
        }

        foreach (var beacon in values.Beacons)
            Add("beacon", Depth.Shore, beacon).SortsByHeight = true;
    }

    private WorldSprite AddTiles(string name, Vector2 tile, Color tint, float additive)
    {
        var tiles = Add(name, Depth.Water);

        (tiles.Size, tiles.TileSize, tiles.Color, tiles.Additive) = (_extent, tile, tint, additive);
        return tiles;
    }

    private WorldSprite Add(string name, int order, Vector2 place = default) =>
        WorldSprite.Create(Object, $"shooter/{name}", order, new Vector3(place.X, 0, place.Y));
}
