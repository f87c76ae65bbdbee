using ContentBuilder.Baking;
using ContentBuilder.Pictures;
using Engine.Assets;
using Engine.Assets.Pictures;

namespace Game.Tests.Content;

public sealed class PictureTests : IDisposable
{
    private readonly Bakehouse _house = new();

    public PictureTests()
    {
        _house.Write("content/ui/theme.xml", """<kit><color red="#FF0000" blue="#0000FF"/></kit>""");
        _house.Write("content/art/aliases.yaml", "face/*: old/*.png");
    }

    public void Dispose() => _house.Dispose();

    [Theory]
    [InlineData("fill red box 4 4 4 4", 5, 5, "FF0000FF")]
    [InlineData("fill red box 4 4 4 4", 3, 5, "00000000")]
    [InlineData("fill red/50 all", 0, 0, "7F00007F")]
    [InlineData("fill red~100(blue) box {2+2*3} {-(1-3)} 1 1", 8, 2, "0000FFFF")]
    [InlineData("mirror 8\n  fill red box 4 0 4 4", 1, 1, "FF0000FF")]
    [InlineData("at 8 8\n  fill blue box 0 0 1 1\nfill red box 0 0 1 1", 0, 0, "FF0000FF")]
    [InlineData("let tone=red\nrepeat 1\n  let tone=blue\nfill $tone all", 0, 0, "FF0000FF")]
    [InlineData("each x,tone 0,red 8,blue\n  fill $tone box $x 0\n  | 8 8", 9, 1, "0000FFFF")]
    [InlineData("clip box 2 2 12 12\n  rim blue 2\n    fill red box 6 6 4 4", 4, 8, "0000FFFF")]
    [InlineData("rim blue 2\n  fill red box 6 6 4 4", 3, 8, "00000000")]
    [InlineData("backlight blue 2 0\n  fill red box 4 4 8 8", 11, 8, "0000FFFF")]
    [InlineData("backlight blue 2 0\n  fill red box 4 4 8 8", 4, 8, "FF0000FF")]
    public void A_drawing_puts_its_colour_where_it_says(string drawing, int x, int y, string premultiplied)
    {
        WriteSheet(drawing);

        Assert.Empty(Build());
        Assert.Equal(premultiplied, TexelOf("mark", x, y));
    }

    [Theory]
    [InlineData("flil red all", "verb 'flil'")]
    [InlineData("fill rde all", "'rde' is no colour")]
    [InlineData("fill red box 1 2 3", "missing")]
    [InlineData("fill red all blurr=2", "'blurr' means nothing")]
    [InlineData("fill $tone all", "'tone'")]
    [InlineData("fill red circle {1+} 2 3", "cannot read '1+'")]
    [InlineData("use nothing", "no part 'nothing'")]
    [InlineData("as stranger", "cast")]
    public void A_slip_is_reported_with_its_row(string slip, string reason)
    {
        WriteSheet($"fill red all\nat 0 0\n  {slip}");

        var problem = Assert.Single(Build());

        Assert.Equal(("content/art/marks.yaml", 8), (problem.File, problem.Row));
        Assert.Contains(reason, problem.Reason);
    }

    [Fact]
    public void A_portrait_follows_its_record_and_the_parts_it_uses()
    {
        WriteHero("ada", "red");
        WriteHero("bo", "blue");
        _house.Write("content/art/parts.yaml", "parts: {head: fill $hair all}");
        _house.Write("content/art/faces.yaml", """
            uses: [parts]
            size: [5, 5]
            pictures:
              face/$key:
                each: heroes
                draw: |
                  as $key
                    use head
            """);

        Assert.Empty(Build());
        Assert.Equal(["FF0000FF", "0000FFFF"], [TexelOf("old/ada.png", 0, 0), TexelOf("face/bo", 0, 0)]);

        // What filtering reads just outside a picture is its own edge, not its neighbour.
        Assert.Equal(["FF0000FF", "0000FFFF"], [TexelOf("face/ada", 13, 0), TexelOf("face/bo", -4, -4)]);

        WriteHero("ada", "blue");
        Assert.Empty(Build());
        Assert.Equal("0000FFFF", TexelOf("face/ada", 0, 0));

        _house.Write("content/art/parts.yaml", "parts: {head: fill red all}");
        Assert.Empty(Build());
        Assert.Equal("FF0000FF", TexelOf("face/bo", 0, 0));
    }

    [Fact]
    public void A_spot_is_baked_in_canvas_units_whatever_the_scale_and_pad()
    {
        _house.Write("content/art/map.yaml", "size: [16, 16]\nscale: 3\npad: 2\npictures:\n  map: |\n    at 4 2 2\n      spot 1-X 3 1\n");

        Assert.Empty(Build());
        Assert.Equal(new Vector2(10, 4), new AssetStore(_house.PathOf("baked")).Load<Picture>("map").Spots["1-X"]);
    }

    [Theory]
    [InlineData(600, 300, -90, 110, "0000FFFF")]
    [InlineData(600, 300, 490, 210, "0000FFFF")]
    [InlineData(400, 460, 110, -70, "0000FFFF")]
    [InlineData(400, 460, 310, 370, "0000FFFF")]
    [InlineData(600, 300, -3, 150, "FF0000FF")]
    [InlineData(400, 460, 150, 303, "FF0000FF")]
    [InlineData(400, 300, 390, 290, "FF0000FF")]
    public void A_wider_or_squarer_screen_sees_the_margin_where_it_was_painted(int width, int height, int x, int y, string colour)
    {
        _house.Write("content/art/rooms.yaml", """
            size: [400, 300]
            margin: [100, 80]
            separate: true
            pictures:
              room: |
                fill red box 0 0 400 300
                each x,y -100,100 480,200 100,-80 300,360
                  fill blue box $x $y 20 20
            """);
        Assert.Empty(Build());

        using var loop = new GameLoop();
        var store = new AssetStore(_house.PathOf("baked"));
        var image = UiRect.Create("Room", Canvas.Create("Screen", layer: 0).Object).Object.Add<Image>();
        (image.Picture, image.Fit, image.Rect.Size) = (store.Load<Picture>("room"), PictureFit.Margin, new Vector2(width, height));

        var place = new Vector2(x - 200, 150 - y);
        Assert.Equal(colour, TexelSeenAt(place, image.Mesh, store));
    }

    private static string TexelSeenAt(Vector2 place, UiMesh? mesh, AssetStore store)
    {
        for (; mesh is not null; mesh = mesh.Next)
        {
            foreach (var quad in mesh.Vertices.Chunk(4))
            {
                var (topLeft, bottomRight) = (quad[0], quad[2]);
                var share = (place - topLeft.Position) / (bottomRight.Position - topLeft.Position);

                if (share.X is < 0 or > 1 || share.Y is < 0 or > 1)
                    continue;

                var page = store.Load<PicturePage>(mesh.Texture.Page!);
                var texel = (topLeft.Uv + (bottomRight.Uv - topLeft.Uv) * share) * new Vector2(page.Width, page.Height);
                return Convert.ToHexString(page.Decode(), ((int)texel.Y * page.Width + (int)texel.X) * 4, 4);
            }
        }

        return "nothing";
    }

    private void WriteHero(string key, string hair) =>
        _house.Write($"content/cast/heroes/{key}.yaml", $"key: {key}\nelement: fire\nportrait: {{hair: {hair}}}");

    private void WriteSheet(string drawing) =>
        _house.Write(
            "content/art/marks.yaml", $"size: [16, 16]\nscale: 1\n\npictures:\n  mark: |\n    {drawing.Replace("\n", "\n    ")}\n");

    private IReadOnlyList<ContentProblem> Build() => _house.Build(new PictureStep().Plan);

    private string TexelOf(string address, int x, int y)
    {
        var store = new AssetStore(_house.PathOf("baked"));
        var picture = store.Load<Picture>(address);
        var texel = (picture.Texels.Y + y) * picture.PageWidth + picture.Texels.X + x;
        return Convert.ToHexString(store.Load<PicturePage>(picture.Page).Decode(), texel * 4, 4);
    }
}
