using ContentBuilder.Pictures.Sheets;
using Engine.Assets.Pictures;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Paints the sheets of content/art: a sheet's pictures share a page, or have a page and a job each.</summary>
internal sealed class PictureStep : IBakeStep
{
    private const float TexelsASecond = 2e6f;

    public IEnumerable<string> Code =>
    [
        .. BakeCode.Least, "src/Engine/Assets/Pictures", "src/Engine/Graphics/Effects/Scatter.cs",
        "tools/ContentBuilder/Fonts/Lettering.cs", Formulas.FormulaReader.Folder,
    ];

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var art = new ArtSources(content);

        foreach (var sheet in art.Sheets.Where(sheet => sheet.Pictures.Count > 0))
        {
            if (!sheet.IsSeparate)
                yield return Job(art, sheet, sheet.Name, sheet.Pictures);

            foreach (var picture in sheet.IsSeparate ? sheet.Pictures : [])
                yield return Job(art, sheet, picture.Address, [picture]);
        }
    }

    private static BakeJob Job(ArtSources art, Sheet sheet, string name, IReadOnlyList<PictureRecipe> recipes)
    {
        var library = new ArtLibrary(art, sheet, recipes);
        var aliases = recipes.ToDictionary(recipe => recipe, recipe => art.AliasesOf(recipe.Address).ToList());

        var inputs = library.Inputs.Concat(aliases.Values.Select(names => string.Join(',', names)));
        return new BakeJob(name, library.Sources, Bake) { Inputs = inputs, Effort = recipes.Sum(recipe => recipe.TexelCount) / TexelsASecond };

        void Bake(BakeOutput output)
        {
            var bundle = $"art-{sheet.Name.Replace('/', '-')}";
            var painted = recipes.Select(recipe => recipe.Paint(library)).ToList();
            var (sides, ends) = CutMargin(painted, output, bundle);
            var (page, places) = PagePacker.Pack(painted.ConvertAll(painting => painting.Pixels))
                ?? throw sheet.File.Error(0, "These pictures do not fit one page: split the sheet.");
            painted.ForEach(painting => painting.Pixels.Dispose());
            var pageAddress = output.AddPage(name, page, bundle);

            foreach (var (recipe, place, painting) in recipes.Zip(places, painted))
            {
                var picture = new Picture
                {
                    Name = recipe.Address,
                    Page = pageAddress,
                    PageWidth = page.Width,
                    PageHeight = page.Height,
                    Texels = place,
                    Scale = recipe.Scale,
                    Pad = recipe.Pad,
                    Slices = recipe.Slices,
                    Spots = painting.Spots,
                    Sides = sides,
                    Ends = ends,
                };

                output.Add(recipe.Address, picture.ToBytes(), bundle, nameof(Picture), aliases: aliases[recipe]);
            }
        }

        (Picture? Sides, Picture? Ends) CutMargin(List<Painting> painted, BakeOutput output, string bundle)
        {
            if (recipes.All(recipe => recipe.Margin == Vector2.Zero))
                return default;

            if (painted is not [var only])
                throw sheet.File.Error(0, "A picture with a margin needs a page of its own: set 'separate'.");

            var (frame, sides, ends) = MarginCutter.Cut(only.Pixels, recipes[0].Margin, recipes[0].Scale);
            only.Pixels.Dispose();
            painted[0] = only with { Pixels = frame };
            return (Strips("sides", sides), Strips("ends", ends));

            Picture? Strips(string which, SKBitmap? pixels) =>
                pixels is null ? null : AddStrips(output, $"{name}/{which}", bundle, pixels, recipes[0].Scale);
        }
    }

    private static Picture AddStrips(BakeOutput output, string address, string bundle, SKBitmap pixels, float scale)
    {
        using (pixels)
        {
            var (page, places) = PagePacker.Pack([pixels])!.Value;

            return new Picture
            {
                Name = address,
                Page = output.AddPage(address, page, bundle),
                PageWidth = page.Width,
                PageHeight = page.Height,
                Texels = places[0],
                Scale = scale,
            };
        }
    }
}
