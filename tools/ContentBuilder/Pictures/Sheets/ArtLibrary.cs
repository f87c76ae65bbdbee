using ContentBuilder.Fonts;
using ContentBuilder.Pictures.Language;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>What the pictures of one page may draw on. They see nothing else, so their cached bytes depend on nothing else.</summary>
internal sealed class ArtLibrary
{
    private readonly ArtSources _art;
    private readonly List<Sheet> _sheets = [];
    private readonly Dictionary<string, List<Instruction>> _drawings = [];
    private readonly SortedDictionary<string, Dictionary<string, string>?> _sitters = [];

    public ArtLibrary(ArtSources art, Sheet sheet, IEnumerable<PictureRecipe> pictures)
    {
        _art = art;
        Palette = new Palette(art.Colours);
        Take(sheet);

        var keys = pictures.Select(picture => picture.Values.GetValueOrDefault("key")).OfType<string>();

        foreach (var key in keys.Concat(_sheets.SelectMany(used => used.Cast)))
            _sitters[key] = art.Portrait(key);
    }

    public Palette Palette { get; }

    public Lettering Lettering => _art.Lettering;

    public IEnumerable<SourceFile> Sources => _sheets.Select(sheet => sheet.File).Append(Lettering.File);

    public IEnumerable<string> Inputs => _sitters.Select(sitter => string.Concat(sitter.Value ?? [])).Append(string.Concat(_art.Colours));

    public List<Instruction> Drawing(string name) =>
        _drawings.GetValueOrDefault(name) ?? throw new FormatException($"there is no part '{name}' in this sheet or in those it uses");

    public Dictionary<string, string> Sitter(string key) =>
        _sitters.GetValueOrDefault(key) ?? throw new FormatException(
            _sitters.ContainsKey(key) ? $"there is no portrait of '{key}' in content/cast" : $"'{key}' is not in this sheet's cast");

    private void Take(Sheet sheet)
    {
        if (_sheets.Contains(sheet))
            return;

        _sheets.Add(sheet);

        foreach (var (name, drawing) in sheet.Parts)
            Add(sheet, name, drawing);

        // A member of a family is its drawing with its own values set first.
        foreach (var picture in sheet.Pictures)
        {
            var values = string.Join(' ', picture.Values.Select(value => $"{value.Key}={value.Value}"));
            Add(sheet, picture.Address, [new Instruction("let", values, sheet.File.Path, 0, []), .. picture.Drawing]);
        }

        foreach (var name in sheet.Uses)
            Take(_art.Sheets.FirstOrDefault(other => other.Name == name.Text()) ?? throw name.Error($"There is no sheet '{name.Text()}'."));
    }

    private void Add(Sheet sheet, string name, List<Instruction> drawing)
    {
        if (!_drawings.TryAdd(name, drawing))
            throw sheet.File.Error(sheet.File.RowOf($"{name}:"), $"'{name}' is drawn in two sheets that are used together.");
    }
}
