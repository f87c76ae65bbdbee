namespace ContentBuilder.Data.Text;

/// <summary>The comics of the story, the tutorial and the minigames, and when each plays.</summary>
internal static class StoryRows
{
    private const string Comics = "cut_event_1.3";
    private const string Cuts = "cut_event_integration_1.3";

    private static readonly Dictionary<string, CUT_EVENT_APPEAR_TYPE_13> Moments = new()
    {
        ["before"] = CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE,
        ["after"] = CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE,
        ["on_map"] = CUT_EVENT_APPEAR_TYPE_13.CAMPAIGN_MAP_FIRST_ENTER,
    };

    public static void Add(TableSet set)
    {
        var script = set.Source("story");

        foreach (var scene in script["story"].Items)
        {
            var when = Moments.Keys.FirstOrDefault(scene.Has) ?? "after";
            var comic = new CutEventTable13Data
            {
                event_id = scene.Only("id", when, "stage", "lines")["id"].Int(),
                stage_id = StageOf(set, scene[when]),
                appear = Moments[when],
                bg = when == "on_map" ? CUT_EVENT_TYPE_BG.BLACK : CUT_EVENT_TYPE_BG.NONE,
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

    private static int StageOf(TableSet set, YamlValue name) =>
        set.Rows<CampaignStage13Data>().FirstOrDefault(row => row.title3 == name.Text())?.stage_id
        ?? set.Rows<CampaignAdvStage13Data>().FirstOrDefault(row => row.display_name == name.Text())?.adv_stage_id
        ?? throw name.Error($"There is no stage {name}.");

    // The player reads every comic's background from the campaign's table.
    private static void AddLesson(TableSet set, YamlValue lines, string cutsFile, bool dims)
    {
        var background = dims ? CUT_EVENT_TYPE_BG.BLACK : CUT_EVENT_TYPE_BG.NONE;

        set.Add(lines, new CutEventTable13Data { event_id = lines.KeyNumber(), bg = background }, Comics);
        new ComicPage(set, lines.KeyNumber(), cutsFile, reading: null).Add(lines);
    }
}
