using Engine.Ui;
using static Kav.Data.CUT_POSITION_TYPE_13;

namespace ContentBuilder.Data.Text;

/// <summary>Turns the lines of one comic into cuts, each of which takes away the panels that stand in its way.</summary>
/// <param name="reading">How long a cut stays; without it, cuts wait for a touch.</param>
internal sealed class ComicPage(TableSet set, int eventId, string file, YamlValue? reading)
{
    /// <summary>Share of the screen's width left free beside a panel on the far side, whose bubble hangs over the outer edge.</summary>
    private const float BubbleRoom = 0.03f;

    private static readonly string[] Faces = ["calm", "glad", "cross", "worried"];

    private readonly List<CutEventIntegrationTable13Data> _shown = [];
    private int _count;

    private YamlValue Script => set.Source("story");

    /// <param name="acting">What the field does behind the comic, if it plays in a battle.</param>
    public void Add(YamlValue lines, ComicActing? acting = null)
    {
        foreach (var entry in lines.Items)
        {
            var line = entry.Members[0];
            var cut = line.Key == "scene" ? Scene(line) : Speech(line, line.Key.Split(", "), line.Text());

            entry.Only(line.Key, "stays", "clears", "down", "shot", "acts");
            cut.offset_y = entry["down"].Float(0) / Canvas.Core.Height;
            cut.acting_event_id = acting?.Direct(entry) ?? [];
            Place(line, cut, entry["clears"].Bool(false));

            // A background passes on at once, so an empty cut holds it.
            if (cut.pos == BG && entry.Has("stays"))
                Place(line, cut = Speech(line, ["pause"], ""), clears: false);

            if (entry.Has("stays"))
                cut.duration = entry["stays"].Float();
        }
    }

    private static bool Collide(CUT_POSITION_TYPE_13 one, CUT_POSITION_TYPE_13 other) =>
        one == other || (one, other) is (TOP, TOP_LEFT or TOP_RIGHT) or (TOP_LEFT or TOP_RIGHT, TOP);

    private void Place(YamlValue origin, CutEventIntegrationTable13Data cut, bool clears)
    {
        var covered = _shown.FindAll(old => Collide(old.pos, cut.pos) || (clears && old.pos != BG));

        (cut.event_id, cut.cut_id) = (eventId, ++_count);
        cut.hide_cut_id = string.Join(',', covered.Select(old => old.cut_id));
        cut.eff_out = covered.Exists(old => old.text.Length > 0) ? CUT_EFF_OUT_TYPE_13.SOFT : CUT_EFF_OUT_TYPE_13.NONE;

        _shown.RemoveAll(covered.Contains);
        _shown.Add(cut);
        set.Add(origin, cut, file);
    }

    private CutEventIntegrationTable13Data Scene(YamlValue line) => new()
    {
        pos = BG,
        toon_index = Cast.ActorRows.Named(Script["scenes"], line).Int(),
        eff_in = CUT_EFF_IN_TYPE_13.SOFT,
    };

    /// <param name="label">The speaker, then a face and a place if the line names them.</param>
    private CutEventIntegrationTable13Data Speech(YamlValue line, string[] label, string text)
    {
        var manner = Script["speakers"][label[0]];
        var actor = set.Rows<ActorBasicTableData>().FirstOrDefault(row => row.repository == label[0]);
        var isMonster = actor is { grade: not MONSTER_GRADE_TYPE_12.NONE };
        var isPersona = actor is { active_skill.Length: > 0 };
        var isBoss = actor is { grade: MONSTER_GRADE_TYPE_12.BOSS };

        if (actor is null && !manner.Exists)
            throw line.Error($"Nobody is called '{label[0]}'.");

        var cut = new CutEventIntegrationTable13Data
        {
            text = text,
            toon_id = manner["toon"].Int(actor?.actor_id),
            toon_index = manner["picture"].Int(1),
            pos = manner["pos"].Enum<CUT_POSITION_TYPE_13>(isMonster ? RIGHT : LEFT),
            bubble = text.Length == 0 ? SPEECH_BUBBLE_TYPE_13.NONE : manner["bubble"].Enum<SPEECH_BUBBLE_TYPE_13>(
                isMonster ? SPEECH_BUBBLE_TYPE_13.CHRONOS_1 : isPersona ? SPEECH_BUBBLE_TYPE_13.HOLY_1 : SPEECH_BUBBLE_TYPE_13.NORMAL),
            eff_in = manner["enters"].Enum<CUT_EFF_IN_TYPE_13>(isBoss ? CUT_EFF_IN_TYPE_13.ZOOM : CUT_EFF_IN_TYPE_13.SOFT),
            duration = reading is null ? 0 : MathF.Round(reading["seconds"].Float() + reading["per_letter"].Float() * text.Length, 2),
        };

        // Panels are painted for their speaker's own side: wherever one is moved, its bubble keeps clear of the face.
        var paintedFor = cut.toon_pivot;
        cut.bubble_pos = cut.balloon_pivot;

        foreach (var word in label[1..])
        {
            if (Faces.Contains(word))
                cut.toon_index = Array.IndexOf(Faces, word) + 1;
            else if (!Enum.TryParse(word, ignoreCase: true, out cut.pos))
                throw line.Error($"'{word}' is neither a place nor one of the faces {string.Join(", ", Faces)}.");
        }

        cut.offset_x = cut.toon_pivot == paintedFor ? 0 : BubbleRoom;
        return cut;
    }
}
