namespace ContentBuilder.Data.Text;

/// <summary>The comics: each line of the script becomes one cut.</summary>
internal static class StoryRows
{
    private static readonly string[] Faces = ["calm", "glad", "cross", "worried"];

    public static void Add(TableSet set)
    {
        var script = set.Source("story");

        foreach (var scene in script["story"].Items)
        {
            var before = scene.Only("id", "before", "after", "lines").Has("before");
            var number = scene[before ? "before" : "after"];
            var stage = set.Rows<CampaignStage13Data>().FirstOrDefault(row => row.title3 == number.Text());

            AddEvent(set, scene, scene["lines"], script["reading"], new CutEventTable13Data
            {
                event_id = scene["id"].Int(),
                stage_id = stage?.stage_id ?? throw number.Error($"There is no stage {number}."),
                appear = before ? CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE : CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE,
            });
        }

        foreach (var lesson in script["tutorial"].Members)
            AddEvent(set, lesson, lesson, reading: null, new CutEventTable13Data { event_id = lesson.KeyNumber() });
    }

    private static void AddEvent(TableSet set, YamlValue origin, YamlValue lines, YamlValue? reading, CutEventTable13Data comic)
    {
        var shownAt = new Dictionary<CUT_POSITION_TYPE_13, int>();
        set.Add(origin, comic, "cut_event_1.3");

        foreach (var (index, line) in lines.Items.SelectMany(item => item.Members).Index())
        {
            var cut = Cut(set, line);

            cut.event_id = comic.event_id;
            cut.cut_id = index + 1;
            cut.hide_cut_id = shownAt.TryGetValue(cut.pos, out var covered) ? $"{covered}" : "";
            shownAt[cut.pos] = cut.cut_id;

            if (reading is null)
                cut.wait = 1;
            else
                cut.duration = MathF.Round(reading["seconds"].Float() + reading["per_letter"].Float() * cut.text.Length, 2);

            set.Add(line, cut, "cut_event_integration_1.3");
        }
    }

    private static CutEventIntegrationTable13Data Cut(TableSet set, YamlValue line)
    {
        var label = line.Key.Split(", ");
        var face = Array.IndexOf(Faces, label.ElementAtOrDefault(1) ?? Faces[0]);
        var manner = set.Source("story")["speakers"][label[0]];
        var actor = set.Rows<ActorBasicTableData>().FirstOrDefault(row => row.repository == label[0]);
        var isMonster = actor is { grade: not MONSTER_GRADE_TYPE_12.NONE };
        var isPersona = actor is { active_skill.Length: > 0 };
        var isBoss = actor is { grade: MONSTER_GRADE_TYPE_12.BOSS };

        if (actor is null && !manner.Exists)
            throw line.Error($"Nobody is called '{label[0]}'.");

        return new CutEventIntegrationTable13Data
        {
            text = line.Text(),
            toon_id = manner["toon"].Int(actor?.actor_id),
            toon_index = face >= 0 ? face + 1 : throw line.Error($"The face must be one of {string.Join(", ", Faces)}."),
            pos = manner["pos"].Enum<CUT_POSITION_TYPE_13>(isMonster ? CUT_POSITION_TYPE_13.RIGHT : CUT_POSITION_TYPE_13.LEFT),
            bubble = manner["bubble"].Enum<SPEECH_BUBBLE_TYPE_13>(
                isMonster ? SPEECH_BUBBLE_TYPE_13.CHRONOS_1 : isPersona ? SPEECH_BUBBLE_TYPE_13.HOLY_1 : SPEECH_BUBBLE_TYPE_13.NORMAL),
            eff_in = manner["enters"].Enum<CUT_EFF_IN_TYPE_13>(isBoss ? CUT_EFF_IN_TYPE_13.ZOOM : CUT_EFF_IN_TYPE_13.SOFT),
            eff_out = CUT_EFF_OUT_TYPE_13.SOFT,
        };
    }
}
