using Kav.DevTools;

namespace Game.Tests.DevTools;

public sealed class LaunchTests
{
    [Theory]
    [InlineData("--nothing", "no option '--nothing'")]
    [InlineData("--data ", "--data needs FOLDER")]
    [InlineData("--seed --verbose", "--seed needs NUMBER")]
    [InlineData("--headless", "only goes with --stage")]
    [InlineData("--size 32000x32000", "at most")]
    [InlineData("--shot a.png --after Infinity", "number of seconds")]
    [InlineData("--remote --mishaps 7", "not '7'")]
    [InlineData("--stage 9-99", "no stage '9-99'")]
    [InlineData("--stage 1-4 --squad tisane,tisane", "only once")]
    [InlineData("--stage 1-4 --squad tisane@-5", "no level")]
    public void Words_that_cannot_be_followed_are_refused_with_the_reason(string words, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Launch.Parse(words.Split(' '))).Message);
}
