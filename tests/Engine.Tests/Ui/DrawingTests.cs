namespace Engine.Tests.Ui;

public sealed class DrawingTests : UiFixture
{
    [Theory]
    [InlineData("", 20000)]
    [InlineData("amount='.25'", 5000)]
    [InlineData("amount='.5 up'", 10000)]
    [InlineData("amount='.375 round'", 7500)]
    [InlineData("amount='0'", 0)]
    [InlineData("fit='contain'", 10000)]
    [InlineData("fit='cover' zoom='3'", 20000)]
    [InlineData("fit='tile' zoom='7'", 20000)]
    [InlineData("mask='cut 20'", 19600)]
    [InlineData("mask='poly 0 0 100 0 0 100'", 10000)]
    public void An_image_covers_the_area_that_its_words_say(string words, float area)
    {
        Show($"<sp_A src='px' size='200 100' {words}/>");
        The<Image>("sp_A").Picture = Square;

        var solid = Draw().Chunk(4).Where(quad => quad.All(vertex => vertex.Color >> 24 == 255));
        Assert.Equal(area,
            solid.Sum(quad => Math.Abs(Vector2.Cross(quad[2].Position - quad[0].Position, quad[3].Position - quad[1].Position)) / 2), 1.0);
    }

    [Fact]
    public void Layers_and_orders_sort_while_alpha_and_masks_reach_into_nested_canvases()
    {
        Show("""
            <trs size="50" clip="yes" alpha=".5"><sp src="px" size="99" tint="#030000" order="5" alpha=".5"/></trs>
            <sp src="px" size="99" tint="#020000" bg="px" bgtint="#010000"/>
            <sp src="px" size="99" at="c 5000 0"/>
            """);
        var above = UiRect.Create("Above", Canvas.Create("Upper", layer: 1).Object).Object.Add<Image>();
        (above.Picture, above.Color) = (Square, Color.FromBytes(4, 0, 0));

        var drawn = Draw().DistinctBy(vertex => vertex.Color).ToList();

        Assert.Equal([1u, 2, 3, 4], drawn.Select(vertex => vertex.Color & 255));
        Assert.Equal((64u, new Vector4(-25, -25, 25, 25)), (drawn[2].Color >> 24, drawn[2].Clip));
    }

    [Fact]
    public void An_inverted_mask_draws_around_its_opening_even_what_lies_wholly_outside()
    {
        Show("""
            <trs size="50" clip="yes">
              <sp src="px" size="20" at="c 300 0" tint="#010000" InvertsMask="yes"/><sp src="px" size="20" at="c 300 0" tint="#020000"/>
            </trs>
            """);

        var drawn = Assert.Single(Draw().DistinctBy(vertex => vertex.Color));

        Assert.Equal((1u, new Vector4(25, -25, -25, 25)), (drawn.Color & 255, drawn.Clip));
    }

    [Theory]
    [InlineData("a <color=#FF0000>b</color> [size=30]c", "a b c")]
    [InlineData("1 < 2 [x] <color=nothing>", "1 < 2 [x] <color=nothing>")]
    [InlineData("</color></size>a<", "a<")]
    public void Tags_vanish_and_what_only_looks_like_one_stays(string written, string read)
    {
        Show("<txt_A/>");
        The<Label>("txt_A").Text = written;
        Assert.Equal(read, The<Label>("txt_A").PlainText);
    }

    [Theory]
    [InlineData("size='300 40' fit='8'", "Some words that are far too long for it")]
    [InlineData("size='200 90' fit='8' wrap='yes'", "Some words that are far too long for it, and then even more of them")]
    [InlineData("size='100 900' wrap='yes'", "Unbreakablewordlongerthanitsline")]
    public void Text_stays_inside_its_box_and_loses_no_letter(string words, string text)
    {
        Show($"<txt_A font='bold 30' {words}>{text}</txt_A>");
        var box = The<UiRect>("txt_A").CanvasBounds;

        var centres = Draw().Chunk(4).Select(quad => (quad[0].Position + quad[2].Position) / 2).ToList();

        Assert.Equal(text.Count(letter => letter != ' '), centres.Count);
        Assert.All(centres, centre => Assert.True(box.Contains(centre)));
    }

    [Theory]
    [InlineData("l", new[] { 21, 3 })]
    [InlineData("c", new[] { 12, 12 })]
    public void Centred_lines_share_their_words_evenly_and_others_fill_up(string align, int[] lettersByLine)
    {
        Show($"<txt_A font='medium 20' size='350 90' wrap='yes' align='{align}'>AAA AAA AAA AAA AAA AAA AAA AAA</txt_A>");

        Assert.Equal(lettersByLine, Draw().Chunk(4).GroupBy(letter => letter[0].Position.Y).Select(line => line.Count()));
    }

    [Theory]
    [InlineData("no", 0, 0)]
    [InlineData("yes", 4, 12)]
    public void Only_italic_letters_lean_to_the_right(string isItalic, float least, float most)
    {
        Show($"<txt_A font='bold 30' IsItalic='{isItalic}'>H</txt_A>");

        var letter = Draw();

        Assert.InRange(letter[0].Position.X - letter[3].Position.X, least, most);
    }

    [Fact]
    public void A_graphic_that_fails_is_logged_once_and_the_others_are_drawn()
    {
        Show("<sp_Bad src='px' size='9'/><sp src='px' size='9'/>").FindByName("sp_Bad")!.Add<FailingEffect>();

        Draw();
        Assert.NotEmpty(Draw());
        Assert.Contains("sp_Bad", Assert.Single(Logged.Errors).Message);
        Logged.Clear();
    }

    private static Engine.Assets.Pictures.Picture Square =>
        new() { Name = "square", Page = "page", PageWidth = 8, PageHeight = 8, Texels = new(0, 0, 8, 8), Scale = 1 };

    private static DrawVertex[] Draw()
    {
        var list = new DrawList();
        list.Build();
        return list.Vertices.ToArray();
    }

    private sealed class FailingEffect : MeshEffect
    {
        public override void Modify(UiMesh mesh) => throw new InvalidOperationException();
    }
}
