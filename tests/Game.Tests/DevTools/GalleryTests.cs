using ContentBuilder.Baking;
using ContentBuilder.Templates;
using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Gallery;

namespace Game.Tests.DevTools;

public sealed class GalleryTests
{
    [Fact]
    public void Every_template_loads_and_every_view_finds_its_children() =>
        Assert.Empty(TemplateCheck.Problems(ContentSources.OfRepository()));

    [Fact]
    public void Every_page_opens_draws_and_closes_without_an_error()
    {
        using var loop = new GameLoop();
        using var log = new LogRecorder();
        var (pilot, drawn) = (new Pilot(loop), new DrawList());
        Tables.LoadPackaged();

        foreach (var page in GalleryPage.Find())
        {
            page.Open();
            pilot.Frames(3);
            drawn.Build();
        }

        Assert.Empty(log.Errors);
    }

    [Fact]
    public void A_changed_kit_shows_at_once_and_a_broken_file_keeps_the_last_good_one()
    {
        using var loop = new GameLoop();
        using var log = new LogRecorder();
        var (pilot, repository) = (new Pilot(loop), DataFolder.Current.Root);
        var kit = Path.Combine(Directory.CreateDirectory(Path.Combine(repository, "content", "ui")).FullName, "words.xml");
        var watcher = new SourceWatcher(repository);
        var shown = new List<string>();
        TemplateLibrary.Current.Define("ui/greeting", "<txt text='{greeting}'/>");
        watcher.Changed.Subscribe(_ => shown.Add(Template.Instantiate<Label>("ui/greeting").Text));

        foreach (var (index, xml) in new[] { "<kit><let greeting='Hello'/></kit>", "<kit><let", "<kit><let greeting='Hi'/></kit>" }.Index())
        {
            File.WriteAllText(kit, xml);
            File.SetLastWriteTimeUtc(kit, DateTime.UnixEpoch.AddDays(index + 1));
            pilot.Finish(watcher.Look());
        }

        Assert.Equal(["Hello", "Hello", "Hi"], shown);
        Assert.Contains("content/ui/words.xml(1)", Assert.Single(log.Errors).Message);
    }

    [Theory]
    [InlineData("--fly", "--fly")]
    [InlineData("--data --seed 1", "FOLDER")]
    [InlineData("--seed many", "many")]
    [InlineData("--size 0x0", "0x0")]
    public void Wrong_words_on_the_command_line_are_named(string words, string named) =>
        Assert.Contains(named, Assert.Throws<FormatException>(() => Launch.Parse(words.Split(' '))).Message);

    [Theory]
    [InlineData("--seed 3 --fullscreen", true)]
    [InlineData("--gallery --seed 3", false)]
    [InlineData("--shot title.png", false)]
    public void Only_a_plain_start_may_use_the_players_saves(string words, bool isPlain) =>
        Assert.Equal(isPlain, Launch.Parse(words.Split(' ')).IsPlain);
}
