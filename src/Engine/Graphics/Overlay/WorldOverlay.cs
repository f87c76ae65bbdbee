using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>Shows bars and floating texts of the world on a canvas below all others, where they stay sharp and unlit.</summary>
internal sealed class WorldOverlay(List<Visual> visuals)
{
    private const int BelowAllScreens = -1000;
    private const float CaptionShare = 0.32f;
    private const float IconSize = 1.25f;
    private const float CostOfStraying = 0.04f;

    /// <summary>Highest start of a text, as a share of the way from the middle to the top; higher ones would rise behind the HUD.</summary>
    private const float Ceiling = 0.72f;

    /// <summary>Roughly, in ems.</summary>
    private const float LetterWidth = 0.68f;

    /// <summary>Least distance between two texts in ems, so that two numbers side by side are not read as one.</summary>
    private const float Gap = 0.6f;

    /// <summary>
    /// Longest step aside in canvas units. A long word that moved by its own length would seem to belong to somebody else.
    /// </summary>
    private const float LongestStride = 90;

    /// <summary>A text over a figure costs this much more than one over another text.</summary>
    private const float CostOfHidingFigure = 1.5f;

    /// <summary>Where a new text tries to stand, in multiples of its own size, the nearest places first.</summary>
    private static readonly Vector2[] Sidesteps =
    [
        .. Enumerable.Range(-1, 6).SelectMany(up => Enumerable.Range(-3, 7).Select(aside => new Vector2(aside, up)))
            .OrderBy(step => step.Length()),
    ];

    private static readonly Color Ink = Color.FromRgb(0x100C1E);
    private static readonly Color HotEdge = Color.FromRgb(0x8A1E10);
    private static readonly Color HotFoot = Color.FromRgb(0xFF9A3A);
    private static readonly Comparison<FloatingText> OldestFirst = (a, b) => b.Age.CompareTo(a.Age);

    private readonly List<FloatingText> _texts = [];
    private readonly List<(Area Area, float Alpha)> _taken = [];
    private readonly List<Figure> _figures = [];
    private OverlayShapes? _shapes;
    private Reused<Image> _images = null!;
    private Reused<Label> _labels = null!;

    public void Refresh()
    {
        var camera = Camera.Main;

        if (_shapes == null && camera == null)
            return;

        if (_shapes == null)
            MakeCanvas();

        _shapes!.Clear();

        if (camera != null)
            Show(camera.View);

        _images.HideTheRest();
        _labels.HideTheRest();
    }

    private void MakeCanvas()
    {
        var canvas = Canvas.Create(nameof(WorldOverlay), BelowAllScreens).Object;
        canvas.KeepAcrossScenes();
        _shapes = canvas.Add<OverlayShapes>();
        (_images, _labels) = (new(UiRect.Create("Pictures", canvas).Object), new(UiRect.Create("Texts", canvas).Object));
    }

    private void Show(in CameraView view)
    {
        _texts.Clear();
        _figures.Clear();

        foreach (var visual in visuals)
        {
            if (!visual.Visible || !visual.IsAlive)
                continue;

            if (visual is FloatingText { Finished: false } text)
                _texts.Add(text);
            else if (visual is Figure { IsOnScreen: false, Dissolve: < 1, Model: not null } figure)
                _figures.Add(figure);
            else if (visual is HealthBar bar && OnCanvas(view, bar.DrawnPosition) is { } at)
                _shapes!.AddBar(bar, at);
        }

        _texts.Sort(OldestFirst);
        _taken.Clear();

        // Only a text that is new looks for a place.
        if (_texts.Exists(static text => text.Sidestep is null))
            KeepClearOfFigures(view);

        foreach (var text in _texts)
        {
            if (OnCanvas(view, text.Anchor) is { } at)
                ShowText(text, at);
        }
    }

    private void KeepClearOfFigures(in CameraView view)
    {
        foreach (var figure in _figures)
        {
            var (feet, size, model) = (figure.Object.Position, figure.Object.Scale.Y, figure.Model!);

            if (OnCanvas(view, feet - view.Right * (model.Radius * size)) is { } low
                && OnCanvas(view, feet + view.Right * (model.Radius * size) + Vector3.UnitY * (model.Height * size)) is { } high)
                _taken.Add((Area.Around((low + high) / 2, Vector2.Abs(high - low)), CostOfHidingFigure));
        }
    }

    // In a crowd no place is free. Then it takes the one where it hides least, and rather what is fading anyway.
    private Vector2 FreestSpotNear(Vector2 at, Vector2 size)
    {
        var (best, least) = (Vector2.Zero, float.PositiveInfinity);
        var stride = size with { X = Math.Min(size.X, LongestStride) };

        foreach (var step in Sidesteps)
        {
            if (step.Length() * CostOfStraying >= least)
                break;

            var wanted = Area.Around(at + step * stride, size);
            var hidden = Math.Max(wanted.Max.Y - Ceiling * Canvas.Bounds.Max.Y, 0) * size.X;

            foreach (var (taken, alpha) in _taken)
            {
                var shared = Vector2.Max(Vector2.Min(taken.Max, wanted.Max) - Vector2.Max(taken.Min, wanted.Min), Vector2.Zero);
                hidden += shared.X * shared.Y * alpha;
            }

            // A sliver is not worth straying from one's unit.
            var cost = hidden / (size.X * size.Y) + step.Length() * CostOfStraying;

            if (cost < least)
                (best, least) = (step * stride, cost);
        }

        return best;
    }

    private static Vector2? OnCanvas(in CameraView view, Vector3 world) =>
        view.Project(world) is { Z: > CameraView.Near } seen ? seen.AsVector2() * Canvas.Bounds.Max : null;

    private void ShowText(FloatingText text, Vector2 at)
    {
        var (size, color) = (text.FontSize * text.Pop, text.Color.WithAlpha(text.Color.A * text.Alpha));
        Span<char> letters = stackalloc char[text.Text.Length + 20];
        text.Text.CopyTo(letters);
        var digits = 0;
        text.Number?.TryFormat(letters[text.Text.Length..], out digits);
        var length = text.Text.Length + digits;

        var width = length * LetterWidth + Gap + (text.Icon is null ? 0 : IconSize);
        var room = new Vector2(width, text.Caption is null && text.Icon is null ? 0.9f : 1.4f) * text.FontSize;
        at += text.Sidestep ??= FreestSpotNear(at, room);
        _taken.Add((Area.Around(at, room), text.Alpha));

        // Icon and words are centred together.
        at.X += text.Icon is null ? 0 : size * IconSize / 2;
        var label = ShowWords(letters[..length], text, at, size, color, text.Burst);

        if (text.Burst)
            _shapes!.AddRays(at, size, HotFoot.WithAlpha(0.85f * text.Alpha));

        if (text.Caption is { } caption)
            ShowWords(caption, text, at - Vector2.UnitY * (size * 0.6f), size * CaptionShare, color, hot: false);

        if (text.Icon is { } icon)
            ShowPicture(icon, at with { X = at.X - label.PreferredWidth / 2 - size * 0.8f }, size * IconSize, new(1, 1, 1, color.A));
    }

    private Label ShowWords(ReadOnlySpan<char> words, FloatingText text, Vector2 at, float size, Color color, bool hot)
    {
        var label = _labels.Next(at, new Vector2(words.Length, 2) * size);
        (label.Font, label.FontSize, label.Alignment, label.ReadsRuns) = (text.Font, size, new Vector2(0.5f), false);
        (label.Color, label.BottomColor) = (color, hot ? HotFoot.WithAlpha(color.A) : text.BottomColor?.WithAlpha(color.A));
        label.Outline = new TextOutline((hot ? HotEdge : Ink).WithAlpha(color.A), 1 + size * 0.06f);
        label.SetText(words);
        return label;
    }

    private void ShowPicture(Picture picture, Vector2 at, float height, Color color)
    {
        var image = _images.Next(at, picture.Size * height / picture.Size.Y);
        (image.Picture, image.Color) = (picture, color);
    }

    /// <summary>Graphics that are handed out in order in every frame, and made when there are too few.</summary>
    private sealed class Reused<T>(SceneObject parent) where T : Graphic, new()
    {
        private readonly List<T> _all = [];
        private int _used;

        public T Next(Vector2 at, Vector2 size)
        {
            if (_used == _all.Count)
                _all.Add(UiRect.Create(typeof(T).Name, parent).Object.Add<T>());

            var graphic = _all[_used++];
            var rect = graphic.Rect;
            (graphic.Enabled, rect.AnchorMin, rect.AnchorMax) = (true, new Vector2(0.5f), new Vector2(0.5f));
            (rect.SizeDelta, rect.AnchoredPosition) = (size, at);
            return graphic;
        }

        public void HideTheRest()
        {
            for (var index = _used; index < _all.Count; index++)
                _all[index].Enabled = false;

            _used = 0;
        }
    }
}
