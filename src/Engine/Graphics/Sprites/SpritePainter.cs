using System.Runtime.InteropServices;
using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>Turns the sprites that are switched on into quads of the UI's draw list, so that pictures look the same in both.</summary>
internal sealed class SpritePainter
{
    private readonly List<(FlatVisual Visual, (int Order, float Depth, long Serial) Rank)> _visuals = [];
    private long _serial;
    private DrawList _list = null!;
    private CameraView _view;
    private Vector2 _jolt;
    private Area _screen;
    private Area _window;
    private float _reach;
    private float _sharpness;
    private Picture _picture = null!;
    private Matrix3x2 _toCanvas;
    private DrawVertex _shared;

    public SpritePainter() => GameLoop.Current.On(FramePhase.FixedEnd, RememberFixedStep);

    public static SpritePainter Current => GameLoop.Current.Service<SpritePainter>();

    public float PixelsPerUnit { get; private set; }

    /// <param name="turn">Degrees clockwise.</param>
    public static Matrix3x2 Pose(Vector2 scale, float turn, Vector2 offset)
    {
        var (sin, cos) = turn == 0 ? (0, 1) : float.SinCosPi(turn / 180);

        return new Matrix3x2(cos * scale.X, -sin * scale.X, sin * scale.Y, cos * scale.Y, offset.X, offset.Y);
    }

    public void Add(FlatVisual visual) => _visuals.Add((visual, (0, 0, ++_serial)));

    public void Remove(FlatVisual visual)
    {
        for (var index = _visuals.Count - 1; index >= 0; index--)
        {
            if (ReferenceEquals(_visuals[index].Visual, visual))
            {
                _visuals.RemoveAt(index);
                return;
            }
        }
    }

    /// <param name="sharpness">Pixels of the window to one canvas unit.</param>
    public void Paint(DrawList list, float sharpness)
    {
        if (_visuals.Count == 0 || Camera.Main is not { } camera)
            return;

        (_list, _view, _jolt, _sharpness, PixelsPerUnit) = (list, camera.View, camera.Jolt, sharpness, camera.PixelsPerUnit);
        _screen = Canvas.Bounds;
        _reach = Math.Max(_screen.Width / Canvas.Core.Width, _screen.Height / Canvas.Core.Height);
        Sort();

        var (first, last) = camera.FieldOrders;
        var field = camera.StandsOnFloor ? Canvas.Core with { Max = _screen.Max with { X = Canvas.Core.Max.X } } : Canvas.Core;

        foreach (var (visual, _) in _visuals)
        {
            _window = visual.Order >= first && visual.Order <= last ? field : Area.Everything;

            if (visual is { Visible: true, IsAlive: true })
                visual.Paint(this);
        }
    }

    public Vector2 ToCanvas(Vector3 world) => _view.Project(world).AsVector2() * _screen.Max + _jolt;

    /// <summary>From picture units at a place in the world to the canvas.</summary>
    public Matrix3x2 ToCanvas(in Matrix4x4 placement, bool ignoreCamera = false)
    {
        var seen = _view.Project(placement.Translation);
        var zoom = seen.Z < 0 && !_view.IsOrthographic ? 0 : _screen.Max.Y / _view.HalfSizeAt(seen.Z).Y / PixelsPerUnit;
        var (x, y) = (Across(Vector3.TransformNormal(_view.Right, placement)), Across(Vector3.TransformNormal(_view.Up, placement)));
        var origin = seen.AsVector2() * _screen.Max + _jolt;

        // A sky is made for the core. It grows until it covers the canvas, and what hangs in it keeps its share of the way to the edge.
        if (ignoreCamera)
            (x, y, origin) = (x * _reach, y * _reach, Across(placement.Translation) * PixelsPerUnit * _screen.Size / Canvas.Core.Size);

        return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);

        Vector2 Across(Vector3 way) => new Vector2(Vector3.Dot(way, _view.Right), Vector3.Dot(way, _view.Up)) * zoom;
    }

    /// <summary>Sets what the following quads share.</summary>
    /// <param name="grey">Below 0 it whitens.</param>
    public void Begin(Picture picture, in Matrix3x2 toCanvas, Color color, float additive, float grey, Area clip)
    {
        (_picture, _toCanvas, clip) = (picture, toCanvas, clip.Intersect(_window));
        var end = Vector2.Max(clip.Min, clip.Max);
        _shared = new DrawVertex { Color = color.Pack(), Look = new(grey, additive, 0, 1), Clip = new(clip.Min, end.X, end.Y) };
    }

    /// <summary>The screen, in the space of the present picture.</summary>
    public Area SeenArea() => Matrix3x2.Invert(_toCanvas, out var inverse) ? _screen.Transform(inverse) : default;

    /// <summary>The picture stretched over a rectangle, with the glow that sticks out of it.</summary>
    public void AddWhole(Area whole) => AddPart(whole, whole.Grow(_picture.Pad * whole.Size / _picture.Size));

    public void AddPart(Area whole, Area part)
    {
        if (!part.IsEmpty && part.Transform(_toCanvas).Overlaps(_screen))
            AddCorners(whole, part.At(Vector2.UnitY), part.Max, part.At(Vector2.UnitX), part.Min);
    }

    /// <summary>The quad between four points of a rectangle over which the picture is stretched.</summary>
    public void AddCorners(Area whole, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var shrink = _picture.Size / whole.Size;
        var pixels = _sharpness * MathF.Sqrt(Math.Abs(_toCanvas.GetDeterminant()));

        _shared.Look.Z = DrawList.MipLevel(_picture.Scale * Math.Min(shrink.X, shrink.Y) / pixels);

        var quad = _list.Reserve(new UiTexture(_picture.Page), 4);

        (quad[0], quad[1], quad[2], quad[3]) = (At(a), At(b), At(c), At(d));

        DrawVertex At(Vector2 point) => Corner(point, (point - whole.Min) / whole.Size);
    }

    /// <summary>One piece of a band: the picture's rows between two shares of its height, laid between two lines across.</summary>
    public void AddBand(Vector2 from, Vector2 fromSide, float fromShare, Vector2 to, Vector2 toSide, float toShare)
    {
        var quad = _list.Reserve(new UiTexture(_picture.Page), 4);

        (quad[0], quad[1]) = (Corner(from - fromSide, new(0, fromShare)), Corner(from + fromSide, new(1, fromShare)));
        (quad[2], quad[3]) = (Corner(to + toSide, new(1, toShare)), Corner(to - toSide, new(0, toShare)));
    }

    private DrawVertex Corner(Vector2 point, Vector2 share)
    {
        var inPicture = new Vector2(share.X, 1 - share.Y) * _picture.Size + new Vector2(_picture.Pad);
        var texel = new Vector2(_picture.Texels.X, _picture.Texels.Y) + inPicture * _picture.Scale;

        return _shared with
        {
            Position = Vector2.Transform(point, _toCanvas),
            Uv = texel / new Vector2(_picture.PageWidth, _picture.PageHeight),
        };
    }

    // Insertion sort: free of garbage, and the list is nearly always sorted already.
    private void Sort()
    {
        var all = CollectionsMarshal.AsSpan(_visuals);

        for (var next = 0; next < all.Length; next++)
        {
            var visual = all[next].Visual;

            all[next].Rank.Order = visual.Order;
            all[next].Rank.Depth = visual.SortsByHeight ? -Vector3.Dot(visual.Object.Position, _view.Up) : float.MinValue;

            for (var at = next; at > 0 && all[at - 1].Rank.CompareTo(all[at].Rank) > 0; at--)
                (all[at - 1], all[at]) = (all[at], all[at - 1]);
        }
    }

    private void RememberFixedStep()
    {
        foreach (var (visual, _) in _visuals)
            visual.RememberFixedStep();
    }
}
