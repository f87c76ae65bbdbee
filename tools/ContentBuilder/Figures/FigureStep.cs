using ContentBuilder.Figures.Painting;
using Engine.Assets.Pictures;
using Engine.Assets.World;
using Engine.Graphics;

namespace ContentBuilder.Figures;

/// <summary>Bakes each of the cast as a figure for the battle and as a picture of that figure for the screens.</summary>
public sealed class FigureStep : IBakeStep
{
    public IEnumerable<string> Code => BakeCode.WithoutGame;

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var maker = new FigureMaker(content);

        return maker.Records.Select(record => new BakeJob(record.Name, maker.SourcesOf(record.Name), output =>
        {
            var bundle = $"figures-{record.FolderName}";
            var model = maker.Make(record.Name, FigureMaker.BattleDetail);
            output.Add($"figure/{record.Name}", FigureFormat.ToBytes(model), bundle, nameof(FigureModel), [record.FolderName]);
            AddPicture(output, $"cast/{record.Name}", Shots.Standing(maker.Make(record.Name)), bundle);
        }) { Inputs = [maker.InputOf(record.Name)] });
    }

    private static void AddPicture(BakeOutput output, string address, Photo photo, string bundle)
    {
        var picture = new Picture
        {
            Name = address,
            Page = $"page/{address}",
            PageWidth = photo.Width,
            PageHeight = photo.Height,
            Texels = new TexelRect(0, 0, photo.Width, photo.Height),
            Scale = 1,
        };

        output.Add(address, picture.ToBytes(), bundle, nameof(Picture));
        output.Add(picture.Page, PicturePage.Encode(photo.Pixels, photo.Width, photo.Height, 4).ToBytes(), bundle, nameof(PicturePage));
    }
}
