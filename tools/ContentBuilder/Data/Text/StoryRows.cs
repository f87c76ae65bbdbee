namespace ContentBuilder.Data.Text;

/// <summary>The comics of the story, the tutorial and the minigames, and when each plays.</summary>
internal static class StoryRows
{
    private const string Comics = "cut_event_1.3";
    private const string Cuts = "cut_event_integration_1.3";

    public static void Add(TableSet set)
    {
        var script = set.Source("story");

        foreach (var scene in script["story"].Items)
        {
            var before = scene.Only("id", "before", "after", "stage", "lines").Has("before");
            var number = scene[before ? "before" : "after"];
            var stage = set.Rows<CampaignStage13Data>().FirstOrDefault(row => row.title3 == number.Text());
            var comic = new CutEventTable13Data
            {
                event_id = scene["id"].Int(),
                stage_id = stage?.stage_id ?? throw number.Error($"There is no stage {number}."),
                appear = before ? CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE : CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE,
            };

            var acting = new ComicActing(set, comic.event_id);

            set.Add(scene, comic, Comics);
            acting.Cast(scene["stage"], scene["lines"]);
            new ComicPage(set, comic.event_id, Cuts, script["reading"]).Add(scene["lines"], acting);
        }

        // The tutorial darkens the screen around its spotlight already.
        foreach (var lesson in script["tutorial"].Members)
            AddLesson(set, lesson, Cuts, dims: false);

        // A talk dims the screen; a single hint leaves it bright.
        foreach (var lesson in script["minigames"].Members)
        {
            var comic = new CutEventTable13Data { event_id = lesson.KeyNumber(), appear = CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE };
            set.Add(lesson, comic, "cut_event_minigame");
            AddLesson(set, lesson, "cut_event_integration_minigame", dims: lesson.Items.Count > 1);
        }
    }

    // The player reads every comic's background from the campaign's table.
    private static void AddLesson(TableSet set, YamlValue lines, string cutsFile, bool dims)
    {
        var background = dims ? CUT_EVENT_TYPE_BG.BLACK : CUT_EVENT_TYPE_BG.NONE;

        set.Add(lines, new CutEventTable13Data { event_id = lines.KeyNumber(), bg = background }, Comics);
        new ComicPage(set, lines.KeyNumber(), cutsFile, reading: null).Add(lines);
    }
}
