using System.Collections.ObjectModel;

namespace Engine.Assets.Pictures;

/// <summary>Where a baked picture lies on its page and how it is laid out. It holds no pixels, so it is cheap to load.</summary>
public sealed class Picture
{
    /// <summary>Canvas units of the picture that a strip of its margin repeats, so that no seam shows where they meet.</summary>
    public const int SeamWidth = 8;

    /// <summary>The address under which the picture was baked, whatever alias led to it.</summary>
    public required string Name { get; init; }

    /// <summary>The address of the <see cref="PicturePage"/> that holds its pixels.</summary>
    public required string Page { get; init; }

    public required int PageWidth { get; init; }

    public required int PageHeight { get; init; }

    /// <summary>The texels it covers, <see cref="Pad"/> included, from the top left of the page.</summary>
    public required TexelRect Texels { get; init; }

    /// <summary>Texels per canvas unit.</summary>
    public required float Scale { get; init; }

    /// <summary>Canvas units of shadow or glow that stick out of the layout rectangle on every side.</summary>
    public float Pad { get; init; }

    public Slices Slices { get; init; }

    /// <summary>What was painted to both sides of it for wider screens: the left strip, and beside it the right one.</summary>
    public Picture? Sides { get; init; }

    /// <summary>What was painted above and below it for squarer screens: the upper strip, and under it the lower one.</summary>
    public Picture? Ends { get; init; }

    public bool HasMargin => Sides is not null || Ends is not null;

    /// <summary>Named places in canvas units from its top left, such as the stages on a map.</summary>
    public IReadOnlyDictionary<string, Vector2> Spots { get; init; } = ReadOnlyDictionary<string, Vector2>.Empty;

    /// <summary>The size in canvas units that the picture asks for, without its pad.</summary>
    public Vector2 Size => new Vector2(Texels.Width, Texels.Height) / Scale - new Vector2(2 * Pad);

    /// <summary>Left, top, right and bottom on the page, from 0 to 1.</summary>
    public Vector4 Uv => Texels.ToUv(PageWidth, PageHeight);

    /// <summary>Keeps the pixels of a picture that was made while the game runs from being collected.</summary>
    private PicturePage? MadePage { get; init; }

    /// <summary>A picture of a whole page that was made while the game runs. The page lasts as long as the picture.</summary>
    public static Picture Of(PicturePage page, string name)
    {
        var listed = AssetStore.Current.ListPage(page);

        return new()
        {
            Name = name,
            Page = listed.Address,
            MadePage = listed.Page,
            PageWidth = page.Width,
            PageHeight = page.Height,
            Texels = new TexelRect(0, 0, page.Width, page.Height),
            Scale = 1,
        };
    }

    public static Picture Read(Stream stream) => Read(new BinaryReader(stream));

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        Write(writer);
        return stream.ToArray();
    }

    public override string ToString() => Name;

    private static Picture Read(BinaryReader reader)
    {
        return new Picture
        {
            Name = reader.ReadString(),
            Page = reader.ReadString(),
            PageWidth = reader.ReadUInt16(),
            PageHeight = reader.ReadUInt16(),
            Texels = TexelRect.Read(reader),
            Scale = reader.ReadSingle(),
            Pad = reader.ReadSingle(),
            Slices = new Slices(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()),
            Spots = Enumerable.Range(0, reader.ReadUInt16())
                .ToDictionary(_ => reader.ReadString(), _ => new Vector2(reader.ReadSingle(), reader.ReadSingle())),
            Sides = reader.ReadBoolean() ? Read(reader) : null,
            Ends = reader.ReadBoolean() ? Read(reader) : null,
        };
    }

    private void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        writer.Write(Page);
        writer.Write(checked((ushort)PageWidth));
        writer.Write(checked((ushort)PageHeight));
        Texels.Write(writer);

        foreach (var number in (ReadOnlySpan<float>)[Scale, Pad, Slices.Left, Slices.Top, Slices.Right, Slices.Bottom])
            writer.Write(number);

        writer.Write(checked((ushort)Spots.Count));

        foreach (var (name, place) in Spots)
        {
            writer.Write(name);
            writer.Write(place.X);
            writer.Write(place.Y);
        }

        foreach (var strips in (Picture?[])[Sides, Ends])
        {
            writer.Write(strips is not null);
            strips?.Write(writer);
        }
    }
}

/// <summary>The borders that keep their size when a picture is stretched, in canvas units from the layout rectangle inwards.</summary>
public readonly record struct Slices(float Left, float Top, float Right, float Bottom)
{
    public bool IsSliced => this != default;
}

public sealed class PictureReader : IAssetReader<Picture>
{
    public Picture Read(AssetData data) => Picture.Read(new MemoryStream(data.Bytes));
}
