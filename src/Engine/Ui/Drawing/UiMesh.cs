namespace Engine.Ui;

/// <summary>A corner of a graphic, in the space of its rectangle.</summary>
public struct UiVertex
{
    public Vector2 Position;
    public Vector2 Uv;

    /// <summary>A value that mesh effects hand on among themselves; the renderer does not read it.</summary>
    public Vector2 Uv1;

    public Color Color;

    /// <summary>Texels per canvas unit for a picture; for a letter, the canvas units that its distance field spans.</summary>
    public float Detail;

    /// <summary>How far a letter is widened, and how far its edge is blurred, to serve as an outline.</summary>
    public Vector2 Outline;

    /// <summary>Where a letter's line starts, which is moved onto a whole pixel.</summary>
    public Vector2 Pen;
}

/// <summary>What one graphic draws from one texture: quads of four vertices each, in drawing order.</summary>
public sealed class UiMesh
{
    public List<UiVertex> Vertices { get; } = [];

    public UiTexture Texture { get; set; }

    /// <summary>What the graphic draws from a further texture.</summary>
    public UiMesh? Next { get; private set; }

    /// <summary>Goes on with quads from another texture, which lie over those so far.</summary>
    public UiMesh GoOnWith(UiTexture texture)
    {
        Next ??= new UiMesh();
        Next.Texture = texture;
        return Next;
    }

    public void Clear()
    {
        Vertices.Clear();
        Next?.Clear();
    }

    /// <summary>Adds an upright quad; <paramref name="uv"/> is left, top, right and bottom on the texture.</summary>
    public void AddQuad(Area place, Vector4 uv, Color top, Color bottom, UiVertex shared)
    {
        Vertices.Add(shared with { Position = new Vector2(place.Min.X, place.Max.Y), Uv = new Vector2(uv.X, uv.Y), Color = top });
        Vertices.Add(shared with { Position = place.Max, Uv = new Vector2(uv.Z, uv.Y), Color = top });
        Vertices.Add(shared with { Position = new Vector2(place.Max.X, place.Min.Y), Uv = new Vector2(uv.Z, uv.W), Color = bottom });
        Vertices.Add(shared with { Position = place.Min, Uv = new Vector2(uv.X, uv.W), Color = bottom });
    }

    public void AddQuad(in UiVertex a, in UiVertex b, in UiVertex c, in UiVertex d)
    {
        Vertices.Add(a);
        Vertices.Add(b);
        Vertices.Add(c);
        Vertices.Add(d);
    }

    public void AddTriangle(in UiVertex a, in UiVertex b, in UiVertex c) => AddQuad(a, b, c, c);
}

/// <summary>Where texels come from: a baked page by its address, or a picture that the host renders anew.</summary>
public readonly record struct UiTexture(string? Page, bool IsFont = false, LivePicture? Live = null);

/// <summary>A premultiplied texture that a renderer fills while the game runs, such as a figure shown inside a screen.</summary>
public sealed class LivePicture
{
    /// <summary>The graphics driver's name for it; nothing is drawn while it is 0.</summary>
    public uint Handle { get; set; }
}
