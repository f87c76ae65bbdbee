using System.Text.RegularExpressions;
using ContentBuilder.Baking;

namespace Game.Tests.Data;

public sealed partial class StringKeyTests
{
    /// <summary>A look-up of an unknown key shows the key to the player, and one with a marker throws.</summary>
    [Fact]
    public void Every_key_that_the_code_looks_up_has_a_text_with_its_markers()
    {
        Tables.LoadPackaged();

        var lookups = ContentSources.OfRepository().Code("src/Game")
            .SelectMany(file => Lookup.Matches(file.Text)
                .Select(match => (file, Key: match.Groups["key"].Value, match.Groups["marker"].Captures)))
            .ToList();

        Assert.NotEmpty(lookups);

        var slips = lookups
            .Where(x => Tables.ClientStringTable[x.Key] is not { } text || x.Captures.Any(marker => !text.value.Contains(marker.Value)))
            .Select(x => $"{x.file.Path}({x.file.RowOf(x.Key)}): {x.Key} {string.Join(' ', x.Captures)}")
            .ToList();

        Assert.True(slips.Count == 0, $"content/strings lacks a text or its marker:\n{string.Join('\n', slips)}");
    }

    [GeneratedRegex(
        """\b(Get|Text|Words\.(Of|Or|Find|With)|GetStringWithArgument)\(\s*"(?<key>[A-Z]+(_[A-Z0-9]+)+)"(,\s*"(?<marker>\{\w+\})")*""")]
    private static partial Regex Lookup { get; }
}
