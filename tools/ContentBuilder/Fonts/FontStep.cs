using ContentBuilder.Pictures;
using ContentBuilder.Pictures.Sheets;
using Engine.Assets.Fonts;
using Engine.Assets.Pictures;

namespace ContentBuilder.Fonts;

/// <summary>Bakes the text face in its weights and the title face onto one page of distance fields.</summary>
internal sealed class FontStep : IBakeStep
{
    private const string Bundle = "fonts";

    // With these, names can be written in nearly all languages that use the Latin alphabet.
    private const char LastLatin = 'ſ';

    public IEnumerable<string> Code => BakeCode.WithoutGame;

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var (text, title) = (content.File("fonts/inter.yaml"), new Lettering(content));
        yield return new BakeJob("faces", [text, title.File], output => Bake(text, title, output)) { Inputs = [InterFiles.Package], Effort = 10 };
    }

    private static void Bake(SourceFile text, Lettering title, BakeOutput output)
    {
        var latin = Enumerable.Range(' ', LastLatin - ' ' + 1).Select(code => (char)code).Where(letter => !char.IsControl(letter));
        var letters = latin.Union(text.Yaml["beyond_latin"].Text()).ToList();
        var drafts = text.Yaml["weights"].Texts().AsParallel().AsOrdered().Select(weight => FaceDraft.OfInter(weight, letters)).ToList();
        drafts.Add(FaceDraft.OfRift(title, drafts[^1]));

        if (text.Yaml["beyond_latin"].Text().Except(drafts[0].Fields.Keys).ToArray() is [_, ..] missing)
            throw text.Error(text.Yaml["beyond_latin"].Row, $"The text face lacks {new string(missing)}.");

        var fields = drafts.SelectMany(draft => draft.Fields.Values).Distinct().ToList();
        var (width, height, places) = ShelfPacker.Pack([.. fields.Select(field => (field.Width, field.Height))], grid: 2)
            ?? throw text.Error(0, "These letters do not fit one page.");

        var placeOf = fields.Zip(places).ToDictionary();
        var page = new byte[width * height];

        foreach (var (field, place) in placeOf)
        {
            for (var row = 0; row < field.Height; row++)
                field.Texels.AsSpan(row * field.Width, field.Width).CopyTo(page.AsSpan((place.Y + row) * width + place.X));
        }

        var faces = drafts.Select(draft => new FontFace(
            draft.Name, draft.Metrics, draft.Fields.ToDictionary(x => x.Key, x => x.Value.At(placeOf[x.Value])), draft.Kerning));

        var pageAddress = output.AddPage("fonts", PicturePage.Encode(page, width, height, channels: 1), Bundle);
        output.Add(FontSet.Address, new FontSet(pageAddress, width, height, [.. faces]).ToBytes(), Bundle, nameof(FontSet));
    }
}
