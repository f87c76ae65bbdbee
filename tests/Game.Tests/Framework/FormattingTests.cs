using static Quillmarsh.Corvane.CMiscFunc;

namespace Game.Tests.Framework;

public sealed class FormattingTests
{
    public static TheoryData<string, string> Texts => new()
    {
        { "123.5K", ChangeNumberToString_KMBwithMaxDigit(123_456, 4) },
        { "1235K", ChangeNumberToString_KMBwithMaxDigit(1_234_567, 3) },
        { "-123K", ChangeNumberToString_KMBwithMaxDigit(-123_456, 4) },
        { "50", ChangeNumberToString_KMBwithMaxDigit(50, 3) },
        { "500/500", GenerateRequireResources(500, 500, "red") },
        { "<color=red>1,000/300</color>", GenerateRequireResources(300, 1000, "red") },
        { "<color=red>(+50)</color>", GenerateIncrementStat(100, 150, "red") },
        { "<color=bad>(-50)</color>", GenerateIncrementStat(150, 100, "red") },
        { "(<color=good>▲ 2</color>)", GenerateIncrementPersonaStat(10, 12.7f, "red") },
        { "111th 21st -3 111st", $"{ToOrdinal(111)} {ToOrdinal(21)} {ToOrdinal(-3)} {GetRankText(111)}" },
        { "1.23 2", $"{ToFixed(1.23456f, 2)} {ToFixed(2.5f, 0)}" },
        { "1,234", ChangeNumberToString(1234) },
        { "+1,234", CUIFunc.ConvertTextToOption(1234, TextOptions.NumberWithSign) },
        { "1234", CUIFunc.ConvertTextToOption(1234L, TextOptions.NumberWithSign) },
        { "blue.F Blue.F", $"{GetProperDisplayNameByNickname("blue fox", 20)} {GetProperDisplayNameByNickname("blue.fox", 20)}" },
        { "1D 02:03:04", new TimeSpan(1, 2, 3, 4).ToDynamicTimeString() },
        { "03:07", new TimeSpan(0, 3, 7).ToDynamicTimeString() },
        { "1.5 kB|2 mm|12  ", $"{MathHelper.ToSIString(1500, "B")}|{MathHelper.ToSIString(0.002, "m")}|{MathHelper.ToSIString(12)}" },
        { "AB", "_a__b_".ToPascalCase() },
        { "http://x/a%20b?q=%20&r=%25z#fg", UrlHelper.Combine("http://x/", "/a b", null, "?q=%20", "r=%z", "#f", "g") },
        { "page?a=3&c=x%20y", new UriQueryBuilder("page", false).AppendQueryParameter("a", "1").AppendQueryParameter("b", "")
            .AppendQueryParameter("c", "x y").AppendQueryParameter("a", "3").Build() },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void Texts_read_as_they_should(string expected, string actual) => Assert.Equal(expected, actual);

    [Theory]
    [InlineData(999, "999", "999", "999")]
    [InlineData(9_999, "9K", "9999", "9,999")]
    [InlineData(10_000, "10K", "10K", "10,000")]
    [InlineData(999_999, "999K", "999K", "999K")]
    [InlineData(1_500_000, "1M", "1500K", "1500K")]
    [InlineData(1_000_000_000_000, "1T", "1000B", "1000B")]
    [InlineData(-5_000, "-5000", "-5000", "-5,000")]
    public void Short_numbers_switch_at_one_ten_and_a_hundred_units(long number, string one, string ten, string hundred) =>
        Assert.Equal(
            (one, ten, hundred),
            (ChangeNumberToString_KMB(number), ChangeNumberToString_KMB_v2(number), ChangeNumberToString_KMB_v3(number)));

    [Theory]
    [InlineData(59, "00:59", "59S")]
    [InlineData(3_599, "59:59", "59M 59S")]
    [InlineData(3_600, "01:00:00", "1H 0M")]
    [InlineData(89_999, "24:59:59", "1D 0H")]
    [InlineData(90_000, "1 Day", "1D 1H")]
    [InlineData(172_800, "2 Days", "2D 0H")]
    public void Remaining_time_changes_its_form_at_the_edges(int seconds, string clock, string units) =>
        Assert.Equal((clock, units), (GetRemainTimeFormat(seconds, isTrim: true), ConvertTimeString(seconds)));
}
