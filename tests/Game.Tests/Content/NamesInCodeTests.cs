using System.Text.RegularExpressions;
using ContentBuilder.Baking;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;

namespace Game.Tests.Content;

/// <summary>Content that code asks for by a written name. A slip would only show as silence, or as a thing that stands still.</summary>
public sealed class NamesInCodeTests
{
    [Theory]
    [InlineData("""(Sounds\.(Play|PlayAt|PlayInRun|Loop)\(|Sound => )"(?<name>[\w.]+)["]""", "{0}.ogg")]
    [InlineData("""PlaySong\("(?<name>[\w.]+)["]""", "music/{0}.ogg")]
    [InlineData("""["](?<name>(fx|figure|arena|icon|mascot)/\w*[a-z0-9])["]""", "{0}")]
    public void Every_asset_is_baked(string pattern, string address)
    {
        using var loop = new GameLoop();

        AssertAll(pattern, name => AssetStore.Current.Has(string.Format(address, name)));
    }

    [Fact]
    public void Every_state_that_is_played_stands_in_a_template_or_among_the_clips()
    {
        using var loop = new GameLoop();
        Tables.LoadPackaged();

        var states = TemplateLibrary.Current.Addresses
            .SelectMany(address => Template.Instantiate(address, active: false).AllInChildren<Animator>(includeInactive: true))
            .SelectMany(animator => animator.Controller?.States ?? [], (_, state) => state.Name)
            .Concat(AssetStore.Current.Load<FigureModel>("figure/linstock").Clips.Keys)
            .ToHashSet();

        AssertAll("""(?<!Sounds)\.Play(Async)?\("(?<name>\w+)["]""", states.Contains);
    }

    private static void AssertAll(string pattern, Func<string, bool> exists)
    {
        var uses = ContentSources.OfRepository().Code("src/Game")
            .SelectMany(file => Regex.Matches(file.Text, $"(?<!//.*){pattern}"),
                (file, match) => (file, Name: match.Groups["name"].Value))
            .ToList();

        Assert.NotEmpty(uses);

        var slips = uses.Where(use => !exists(use.Name)).Select(use => $"{use.file.Path}({use.file.RowOf(use.Name)}): {use.Name}").ToList();

        Assert.True(slips.Count == 0, $"There is no such content:\n{string.Join('\n', slips)}");
    }
}
