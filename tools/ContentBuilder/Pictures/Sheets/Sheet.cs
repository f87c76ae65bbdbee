using ContentBuilder.Pictures.Language;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>One file of content/art: pictures that belong together, and parts for them and for the sheets that use this one.</summary>
internal sealed class Sheet
{
    private const string Folder = "content/art/";

    public Sheet(SourceFile file, ArtSources art)
    {
        var yaml = file.Yaml.Only("uses", "cast", "separate", "each", "size", "scale", "pad", "margin", "slices", "parts", "pictures");
        File = file;
        Name = Path.ChangeExtension(file.Path[Folder.Length..], null);
        Uses = yaml["uses"].Items;
        Cast = yaml["cast"].Texts();
        IsSeparate = yaml["separate"].Bool(false);
        Parts = yaml["parts"].Members.ToDictionary(part => part.Key, ReadDrawing);
        Pictures = [.. yaml["pictures"].Members.SelectMany(entry => PictureRecipe.Read(entry, this, art))];
    }

    public SourceFile File { get; }

    /// <summary>The path below content/art, without suffix.</summary>
    public string Name { get; }

    public IReadOnlyList<YamlValue> Uses { get; }

    /// <summary>The keys of those who appear in it by name.</summary>
    public IReadOnlyList<string> Cast { get; }

    public bool IsSeparate { get; }

    public IReadOnlyDictionary<string, List<Instruction>> Parts { get; }

    public IReadOnlyList<PictureRecipe> Pictures { get; }

    public static List<Instruction> ReadDrawing(YamlValue value) =>
        Instruction.Parse(value.Text(), value.File, value.Row + (value.Text().Contains('\n') ? 1 : 0));
}
