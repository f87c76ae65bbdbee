namespace Kav.Data;

/// <summary>The campaign's comics and when they play.</summary>
public class CutEventTable13() : Table<int, CutEventTable13Data>("event_id")
{
    public CutEventTable13Data? FindByStageId(int stageId, CUT_EVENT_APPEAR_TYPE_13 appear) =>
        Values.FirstOrDefault(row => row.stage_id == stageId && row.appear == appear);

    /// <summary>Seconds before the first cut, or -1 if there is no such event.</summary>
    public float DelayFindByEventId(int eventId) => this[eventId]?.delay ?? -1f;

    public CUT_EVENT_TYPE_BG TypeBgFindByEventId(int eventId) => this[eventId]?.bg ?? CUT_EVENT_TYPE_BG.NONE;
}

/// <summary>The minigames' comics.</summary>
public sealed class CutEventMinigameTable : CutEventTable13;

/// <summary>One comic.</summary>
public sealed class CutEventTable13Data
{
    public int event_id;
    public int stage_id;
    public int wave_idx;
    public CUT_EVENT_APPEAR_TYPE_13 appear;
    public float delay;
    public CUT_EVENT_TYPE_BG bg;
}

/// <summary>A comic that knows neither wave nor background.</summary>
public sealed class CutEventMinigameData
{
    public int event_id;
    public int stage_id;
    public CUT_EVENT_APPEAR_TYPE_13 appear;
    public float delay;
}

/// <summary>The cuts of the campaign's comics.</summary>
public class CutEventIntegrationTable13() : MultipleKeyTable<CutEventIntegrationTable13Data>("event_id", "cut_id")
{
    public CutEventIntegrationTable13Data[] FindByEventId(int eventId) =>
        [.. Values.Where(row => row.event_id == eventId).OrderBy(row => row.cut_id)];
}

/// <summary>The cuts of the minigames' comics.</summary>
public sealed class CutEventIntegrationMinigameTable : CutEventIntegrationTable13;

/// <summary>One panel of a comic with its speech bubble.</summary>
public sealed class CutEventIntegrationTable13Data
{
    public int event_id;
    public int cut_id;
    public int wave_idx;
    public string hide_cut_id = "";
    public CUT_POSITION_TYPE_13 pos;
    public float offset_x;
    public float offset_y;
    public int toon_id;
    public int toon_index;
    public SPEECH_BUBBLE_TYPE_13 bubble;
    public SPEECH_BUBBLE_POSITION_13 bubble_pos;
    public string text = "";

    /// <summary>Seconds until the next cut. At 0 only a touch moves on.</summary>
    public float duration;

    public int wait;
    public CUT_EFF_IN_TYPE_13 eff_in;
    public CUT_EFF_OUT_TYPE_13 eff_out;
    public int[] acting_event_id = [];

    public int[] hideCutIdArray => field ??= hide_cut_id.Length == 0 ? [] : NumberList.Parse<int>(hide_cut_id);

    public TOON_PIVOT_TYPE_13 toon_pivot => pos switch
    {
        CUT_POSITION_TYPE_13.TOP => TOON_PIVOT_TYPE_13.TOP,
        CUT_POSITION_TYPE_13.TOP_RIGHT or CUT_POSITION_TYPE_13.RIGHT => TOON_PIVOT_TYPE_13.TOP_RIGHT,
        CUT_POSITION_TYPE_13.BG => TOON_PIVOT_TYPE_13.BG,
        _ => TOON_PIVOT_TYPE_13.TOP_LEFT,
    };

    public SPEECH_BUBBLE_POSITION_13 balloon_pivot => bubble_pos != SPEECH_BUBBLE_POSITION_13.AUTO ? bubble_pos : pos switch
    {
        CUT_POSITION_TYPE_13.TOP_LEFT or CUT_POSITION_TYPE_13.LEFT => SPEECH_BUBBLE_POSITION_13.RIGHT_BOTTOM,
        CUT_POSITION_TYPE_13.TOP => SPEECH_BUBBLE_POSITION_13.CENTER_BOTTOM,
        _ => SPEECH_BUBBLE_POSITION_13.LEFT_BOTTOM,
    };
}

/// <summary>What the figures on the field do behind a comic.</summary>
public sealed class ActingEventTable() : Table<int, ActingEvent>("acting_event_id")
{
    public ActingEvent? FindById(int eventId) => this[eventId];
}

/// <summary>One performance: who appears, acts and leaves. Times are milliseconds.</summary>
public sealed class ActingEvent
{
    public int acting_event_id;
    public int[] spawn_id = [];
    public int spawn_delay;
    public string spawn_animation = "";
    public int[] acting_spawn_id = [];
    public string acting_animation_name = "";
    public bool is_acting_animation_loop;
    public int acting_animation_time;
    public int acting_animation_end_frame;
    public int acting_animation_delay;
    public int[] despawn_spawn_id = [];
    public string despawn_animation = "";
    public string change_camera = "";
    public string camera_effect = "";
}
