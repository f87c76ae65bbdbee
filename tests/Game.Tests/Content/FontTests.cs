using Engine.Assets;
using Engine.Assets.Fonts;
using Engine.Assets.Pictures;

namespace Game.Tests.Content;

public sealed class FontTests
{
    [Theory]
    [InlineData("regular")]
    [InlineData("bold")]
    [InlineData("rift")]
    public void A_face_has_solid_stems_open_counters_and_kerning(string name)
    {
        var fonts = AssetStore.Current.Load<FontSet>(FontSet.Address);
        var page = AssetStore.Current.Load<PicturePage>(fonts.Page).Decode();
        var face = fonts.Find(name)!;

        Assert.InRange(Middle('I'), 140, 255);
        Assert.InRange(Middle('O'), 0, 116);
        Assert.InRange(face.Kerning('A', 'V'), -.2f, -.02f);
        Assert.Equal(0, face.Kerning('H', 'H'));
        Assert.All("▲▼×·—’…é", letter => Assert.True(face.Has(letter)));

        // Capitals stand on the baseline, their field below it.
        Assert.Equal(face.Metrics.Spread / face.Metrics.TexelsPerEm, face['H'].Offset.Y + face['H'].Size.Y, tolerance: .025f);

        int Middle(char letter)
        {
            var place = face[letter].Texels;
            return page[(place.Y + place.Height / 2) * fonts.PageWidth + place.X + place.Width / 2];
        }
    }
}
