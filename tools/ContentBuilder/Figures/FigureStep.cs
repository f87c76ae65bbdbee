using ContentBuilder.Figures.Painting;
using ContentBuilder.Pictures;
using Engine.Assets.Pictures;
using Engine.Assets.World;
using Engine.Graphics;

namespace ContentBuilder.Figures;

/// <summary>Bakes each of the cast as a figure for the battle and as a picture of that figure for the screens.</summary>
public sealed class FigureStep : IBakeStep
{
    private const float FigureSeconds = 4;

    public IEnumerable<string> Code => BakeCode.WithoutGame;

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var maker = new FigureMaker(content);

        return maker.Records.Select(record => new BakeJob(record.Name, maker.SourcesOf(record.Name), output =>
        {
            var (name, folder) = (record.Name, record.FolderName);
            var model = maker.Make(name, FigureMaker.BattleDetail);

            output.Add(
                $"figure/{name}", FigureFormat.ToBytes(model), BundleOf(folder), nameof(FigureModel),
                [folder], [$"ui/spine/{folder}/{name}.prefab"]);
            AddPicture(output, name, folder, Shots.Standing(maker.Make(name)));
        }) { Inputs = [maker.InputOf(record.Name)], Effort = FigureSeconds });
    }

    private static string BundleOf(string folder) => $"figures-{folder}";

    private static void AddPicture(BakeOutput output, string name, string folder, Photo photo)
    {
        var (address, bundle) = ($"cast/{name}", BundleOf(folder));
        var picture = new Picture
        {
            Name = address,
            Page = output.AddPage(address, PicturePage.Encode(photo.Pixels, photo.Width, photo.Height, 4), bundle),
            PageWidth = photo.Width,
            PageHeight = photo.Height,
            Texels = new TexelRect(0, 0, photo.Width, photo.Height),
            Scale = 1,
        };

        output.Add(
            address, picture.ToBytes(), bundle, nameof(Picture), aliases: [$"ui/textures/characters/{folder}/512_bridge/{name}.png"]);
    }
}
