using Engine.Assets.Pictures;

namespace Engine.Ui;

public partial class Image
{
    private const int SweepSteps = 24;
    private const float ShortestBar = 6;
    private const int MostTiles = 4096;

    /// <summary>Canvas units that a picture may stretch, so that a window of nearly its own shape loads no margin.</summary>
    private static readonly Vector2 Slack = new(1);

    protected override void Build(UiMesh mesh, Area bounds)
    {
        if (Picture is not { } picture || Amount <= 0 || bounds.IsEmpty)
            return;

        mesh.Texture = new UiTexture(picture.Page);

        if (Fit == PictureFit.Contain)
            bounds = Area.Around(bounds.Centre, picture.Size * Math.Min(bounds.Width / picture.Size.X, bounds.Height / picture.Size.Y));

        if (Fit == PictureFit.Tile)
            AddTiles(mesh, picture, bounds);
        else if (Fit == PictureFit.Margin && picture.HasMargin)
            AddWithMargin(mesh, picture, bounds);
        else if (Amount < 1 && FillWay == FillWay.Round)
            AddSweep(mesh, new Spread(this, picture, bounds, bounds));
        else if (Silhouette is not null)
            AddSilhouette(mesh, new Spread(this, picture, Covering(picture, bounds), bounds), Silhouette);
        else if (picture.Slices.IsSliced)
            AddSlices(mesh, picture, Amount < 1 ? AtLeastShortest(FilledPart(bounds)) : bounds);
        else if (Fit is PictureFit.Cover or PictureFit.Margin)
            new Spread(this, picture, Covering(picture, bounds), bounds).AddPart(mesh, FilledPart(bounds));
        else
            new Spread(this, picture, bounds, bounds).AddPart(mesh, FilledPart(bounds.Grow(picture.Pad * bounds.Size / picture.Size)));
    }

    private static Area AtLeastShortest(Area bar) => bar with { Max = Vector2.Max(bar.Max, bar.Min + new Vector2(ShortestBar)) };

    private Area Covering(Picture picture, Area bounds)
    {
        var size = picture.Size * Math.Max(bounds.Width / picture.Size.X, bounds.Height / picture.Size.Y) * Zoom;
        var crop = (size - bounds.Size) * Focus;
        return Area.FromTopLeft(bounds.Min.X - crop.X, bounds.Max.Y + crop.Y, size);
    }

    private void AddTiles(UiMesh mesh, Picture picture, Area bounds)
    {
        var (size, filled) = (picture.Size * Zoom, FilledPart(bounds));
        var first = bounds.Min.X + TileShift - MathF.Ceiling(TileShift / size.X) * size.X;

        for (var top = bounds.Max.Y; top > bounds.Min.Y && mesh.Vertices.Count < 4 * MostTiles; top -= size.Y)
        {
            for (var left = first; left < bounds.Max.X && mesh.Vertices.Count < 4 * MostTiles; left += size.X)
            {
                var tile = Area.FromTopLeft(left, top, size);
                new Spread(this, picture, tile, bounds).AddPart(mesh, tile.Intersect(filled));
            }
        }
    }

    private void AddWithMargin(UiMesh mesh, Picture picture, Area bounds)
    {
        // Where nothing was painted to go on with, it has to grow.
        var growth = Vector2.Max(Vector2.One, bounds.Size / (picture.Size * Zoom));
        var scale = Zoom * Math.Max(picture.Sides is null ? growth.X : 1, picture.Ends is null ? growth.Y : 1);
        var frame = Area.Around(bounds.Centre, picture.Size * scale);
        var stretched = frame.Grow(Slack);
        new Spread(this, picture, frame, bounds).AddPart(mesh, stretched.Intersect(bounds));

        if (bounds.Width > stretched.Width && picture.Sides is { } sides)
            AddStrips(mesh = mesh.GoOnWith(new UiTexture(sides.Page)), sides, Vector2.UnitX);

        if (bounds.Height > stretched.Height && picture.Ends is { } ends)
            AddStrips(mesh.GoOnWith(new UiTexture(ends.Page)), ends, Vector2.UnitY);

        // Each strip is half of a picture that is laid where this half fits.
        void AddStrips(UiMesh strips, Picture both, Vector2 way)
        {
            var size = both.Size * scale;
            var reach = (size / 2 - new Vector2(Picture.SeamWidth * scale)) * way;
            var (start, end) = (frame.Min - reach, frame.Max + reach);
            var (before, after) = (new Area(start, frame.Max - frame.Size * way), new Area(frame.Min + frame.Size * way, end));

            new Spread(this, both, new Area(start, start + size), bounds).AddPart(strips, before.Intersect(bounds));
            new Spread(this, both, new Area(end - size, end), bounds).AddPart(strips, after.Intersect(bounds));
        }
    }

    private void AddSlices(UiMesh mesh, Picture picture, Area bounds)
    {
        var (slices, pad, uv) = (picture.Slices, picture.Pad, picture.Uv);

        // Borders that do not fit shrink together, so that cut corners keep their angle.
        var shrink = Math.Min(1, Math.Min(bounds.Width / (slices.Left + slices.Right), bounds.Height / (slices.Top + slices.Bottom)));
        var outer = bounds.Grow(new Vector2(pad * shrink));
        var perUnit = new Vector2(uv.Z - uv.X, uv.W - uv.Y) / (picture.Size + new Vector2(2 * pad));
        Span<float> xs = [outer.Min.X, bounds.Min.X + slices.Left * shrink, bounds.Max.X - slices.Right * shrink, outer.Max.X];
        Span<float> ys = [outer.Max.Y, bounds.Max.Y - slices.Top * shrink, bounds.Min.Y + slices.Bottom * shrink, outer.Min.Y];
        Span<float> us = [uv.X, uv.X + (pad + slices.Left) * perUnit.X, uv.Z - (pad + slices.Right) * perUnit.X, uv.Z];
        Span<float> vs = [uv.Y, uv.Y + (pad + slices.Top) * perUnit.Y, uv.W - (pad + slices.Bottom) * perUnit.Y, uv.W];

        if (Flip)
        {
            us.Reverse();
            (xs[1], xs[2]) = (bounds.Min.X + slices.Right * shrink, bounds.Max.X - slices.Left * shrink);
        }

        for (var row = 0; row < 3; row++)
        {
            var (top, bottom) = (ColorAt((ys[row] - bounds.Min.Y) / bounds.Height), ColorAt((ys[row + 1] - bounds.Min.Y) / bounds.Height));

            for (var column = 0; column < 3; column++)
            {
                var cell = new Area(new Vector2(xs[column], ys[row + 1]), new Vector2(xs[column + 1], ys[row]));
                var texels = new Vector4(us[column], vs[row], us[column + 1], vs[row + 1]);

                if (!cell.IsEmpty)
                    mesh.AddQuad(cell, texels, top, bottom, new UiVertex { Detail = picture.Scale / shrink });
            }
        }
    }

    private void AddSweep(UiMesh mesh, Spread spread)
    {
        for (var step = 0; step < Amount * SweepSteps; step++)
        {
            var (from, to) = (OnRim((float)step / SweepSteps), OnRim(Math.Min(Amount, (step + 1f) / SweepSteps)));
            mesh.AddTriangle(spread.At(spread.Bounds.Centre), spread.At(from), spread.At(to));
        }

        Vector2 OnRim(float turn)
        {
            var (x, y) = float.SinCosPi(2 * turn);
            return spread.Bounds.Centre + new Vector2(x, y) / Math.Max(Math.Abs(x), Math.Abs(y)) * spread.Bounds.Size / 2;
        }
    }

    private static void AddSilhouette(UiMesh mesh, Spread spread, Silhouette shape)
    {
        Span<Vector2> corners = stackalloc Vector2[Silhouette.MostCorners];
        corners = corners[..shape.Trace(spread.Bounds, corners)];

        for (var index = 1; index + 1 < corners.Length; index += 2)
        {
            var last = corners[Math.Min(index + 2, corners.Length - 1)];
            mesh.AddQuad(spread.At(corners[0]), spread.At(corners[index]), spread.At(corners[index + 1]), spread.At(last));
        }

        // Slanted edges fade out over one unit, or they would be stairs.
        for (var index = 0; index < corners.Length; index++)
        {
            var (from, to) = (spread.At(corners[index]), spread.At(corners[(index + 1) % corners.Length]));
            var along = to.Position - from.Position;

            if (along.X == 0 || along.Y == 0)
                continue;

            var outwards = Vector2.Normalize(new Vector2(-along.Y, along.X));
            mesh.AddQuad(from, to, Faded(to, outwards), Faded(from, outwards));
        }

        static UiVertex Faded(UiVertex vertex, Vector2 by) =>
            vertex with { Position = vertex.Position + by, Color = vertex.Color with { A = 0 } };
    }

    /// <summary>A picture laid over <paramref name="Whole"/>, of which any part can be drawn.</summary>
    private readonly record struct Spread(Image Image, Picture Picture, Area Whole, Area Bounds)
    {
        public UiVertex At(Vector2 point)
        {
            var share = (point - Whole.Min) / Whole.Size;
            share = new Vector2(Image.Flip ? 1 - share.X : share.X, 1 - share.Y);
            var texel = new Vector2(Picture.Texels.X, Picture.Texels.Y) + (share * Picture.Size + new Vector2(Picture.Pad)) * Picture.Scale;

            return new UiVertex
            {
                Position = point,
                Uv = texel / new Vector2(Picture.PageWidth, Picture.PageHeight),
                Color = Image.ColorAt((point.Y - Bounds.Min.Y) / Bounds.Height),
                Detail = Picture.Scale * Math.Min(Picture.Size.X / Math.Abs(Whole.Width), Picture.Size.Y / Math.Abs(Whole.Height)),
            };
        }

        public void AddPart(UiMesh mesh, Area part)
        {
            if (!part.IsEmpty)
                mesh.AddQuad(At(part.At(Vector2.UnitY)), At(part.Max), At(part.At(Vector2.UnitX)), At(part.Min));
        }
    }
}
