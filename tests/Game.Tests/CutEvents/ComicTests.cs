using Engine.Hosting;
using Game.Tests.Screens;
using Kav.Features.CutEvents;
using static Kav.Data.CUT_POSITION_TYPE_13;
using Row = Kav.Data.CutEventIntegrationTable13Data;

namespace Game.Tests.CutEvents;

public sealed class ComicTests : IDisposable
{
    private const int EventId = 7;

    private readonly UiBench _bench = new();
    private readonly List<string> _heard = [];
    private CutEventSystemManager _player = null!;

    private Pilot Pilot => _bench.Pilot;

    /// <summary>Starts as "+1", ends as "1.", then "end" and the stream's completion as "|".</summary>
    private string Heard => string.Join(' ', _heard);

    private static List<CCutEventCutPresenter> Cuts =>
        UiManager.Instance.dicCanvas[CanvasType.Popup].AllInChildren<CCutEventCutPresenter>();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_touch_first_completes_the_text_and_the_next_brings_one_cut_however_often_it_is_repeated()
    {
        Play(Cut(LEFT), Cut(RIGHT), Cut(TOP_RIGHT));
        Pilot.Run(0.2f);
        Assert.Equal("+1", Heard);

        Touch();
        Pilot.Run(10);
        Assert.Equal("+1 1.", Heard);
        Assert.Single(Sight.All("sp_Next"));

        Touch();
        Touch();
        Pilot.Run(10);
        Assert.Equal("+1 1. +2 2.", Heard);
        Assert.Single(Sight.All("sp_Next"));
    }

    [Fact]
    public void Space_and_Enter_turn_the_page_Escape_skips_the_rest_and_none_reaches_what_lies_behind()
    {
        var presses = 0;
        var gold = UiRect.Create("Gold", UiManager.Instance.dicCanvas[CanvasType.Panel]).Object;
        gold.Get<UiRect>()!.Size = new Vector2(300);
        gold.Add<Image>();
        (gold.Add<Button>().Role, gold.Get<Button>()!.Action) = (ControlRole.Main, () => presses++);

        Play(Cut(LEFT), Cut(RIGHT), Cut(TOP_RIGHT), Cut(TOP_RIGHT, hides: "3"));
        Pilot.Run(0.2f);
        Pilot.Strike(Key.Enter);
        Pilot.Run(10);
        Assert.Equal("+1 1.", Heard);

        Pilot.Strike(Key.Space);
        Pilot.Run(10);
        Assert.Equal("+1 1. +2 2.", Heard);

        Pilot.Strike(Key.Escape);
        Pilot.Run(1);
        Assert.EndsWith("+4 4. end |", Heard);

        _player.Destroy();
        Pilot.Run(1);
        Assert.Equal(0, presses);
        Pilot.Strike(Key.Enter);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Timed_cuts_pass_in_real_time_but_an_untouchable_one_waits_for_the_games_time()
    {
        Time.Scale = 0;
        Play(Cut(BG), Cut(LEFT, seconds: 1), Cut(LEFT, seconds: 1, wait: 1, hides: "2"));
        Pilot.Run(10);
        Touch();
        Pilot.Run(10);
        Assert.Equal("+1 1. +2 2. +3 3.", Heard);
        Assert.Equal(2, Cuts.Count);

        Time.Scale = 1;
        Pilot.Run(1.2f);
        Assert.EndsWith("3. end |", Heard);
    }

    [Fact]
    public void A_touch_on_a_timed_cut_replaces_its_timer_and_an_untouchable_cut_without_a_time_still_takes_one()
    {
        Play(Cut(LEFT, seconds: 0.3f), Cut(RIGHT, wait: 1));
        Pilot.RunUntil(() => _heard.Contains("1."));
        Touch();
        Pilot.Run(10);
        Assert.Equal("+1 1. +2 2.", Heard);

        Touch();
        Pilot.Run(1);
        Assert.EndsWith("end |", Heard);
    }

    [Fact]
    public void A_skip_at_any_moment_ends_once_with_the_cuts_that_nothing_hides()
    {
        for (var frames = 1; frames < 40; frames++)
        {
            Play(Cut(LEFT, 0.05f, text: "Hi"), Cut(LEFT, 0.05f, hides: "1", text: "Ho"), Cut(RIGHT), Cut(RIGHT, hides: "3"));
            Pilot.Frames(frames);
            _player.CutEventFramePresenter.SkipEvents();
            Pilot.RunUntil(() => _heard.Contains("end"), seconds: 0.2f);
            Assert.Equal(2, Cuts.Count);

            Pilot.Run(0.5f);
            Assert.Equal(["+2", "+4", "end"], _heard.Where(word => word is "+2" or "+4" or "end"));
            _player.Destroy();
        }
    }

    [Fact]
    public void A_pause_holds_the_next_cut_and_the_skip_button_leaves_with_the_last()
    {
        Play(Cut(LEFT, seconds: 0.1f), Cut(RIGHT));
        Pilot.WaitFor("btn_Skip");
        _player.CutEventFramePresenter.paused = true;
        Pilot.Run(10);
        Touch();
        Assert.Equal("+1 1.", Heard);

        _player.CutEventFramePresenter.paused = false;
        Pilot.Run(10);
        Assert.Equal("+1 1. +2 2.", Heard);
        Assert.Null(Sight.Find("btn_Skip"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_comic_that_is_taken_away_or_loses_its_scene_leaves_nothing_and_reports_no_end(bool withItsScene)
    {
        Play(Cut(LEFT, seconds: 1), Cut(RIGHT, seconds: 1));
        Pilot.Run(0.2f);
        (withItsScene ? _player.DestroySceneObject : (Action)_player.Destroy)();
        Pilot.Run(10);
        _player.Destroy();

        Assert.Equal("+1 |", Heard);
        Assert.Empty(Cuts);
    }

    [Fact]
    public void Cuts_without_a_place_a_picture_or_a_toon_are_reported_and_passed()
    {
        Row[] rows = [Cut(NONE, 0.1f), Cut(LEFT, 0.1f), Cut(RIGHT, 0.1f)];
        (rows[1].toon_index, rows[2].toon_id) = (99, 99);
        Play(rows);
        Pilot.Run(10);

        Assert.Equal("+1 1. +2 2. +3 3. end |", Heard);
        Assert.Equal(3, _bench.Log.Errors.Count);
        _bench.Log.Clear();
    }

    [Fact]
    public void Every_comic_plays_through_with_its_bubbles_on_the_screen_and_clear_of_each_other()
    {
        foreach (var id in Tables.CutEventTable13.Keys)
        {
            Start(id, Tables.CutEventMinigameTable[id] is null ? CUT_EVENT_TYPE.CAMPAIGN : CUT_EVENT_TYPE.MINIGAME);
            Pilot.RunUntil(() => _heard.Count > 0);

            while (!_heard.Contains("end"))
            {
                Touch();
                Pilot.Run(0.4f);
                AssertReadable(id);
            }

            _player.Destroy();
        }
    }

    private static void AssertReadable(int id)
    {
        var texts = Cuts.SelectMany(cut => cut.Object.AllInChildren<Label>()).ToList();

        foreach (var text in texts)
        {
            var bubble = text.Rect.Parent!.CanvasBounds;

            Assert.False(text.Overflows, $"{id}: {text.Text}");
            Assert.True(Canvas.Bounds.Contains(bubble.Min) && Canvas.Bounds.Contains(bubble.Max), $"{id}: {text.Text}");
            Assert.DoesNotContain(texts, other => other != text && other.Rect.CanvasBounds.Overlaps(bubble));
        }
    }

    private static Row Cut(CUT_POSITION_TYPE_13 place, float seconds = 0, int wait = 0, string hides = "", string? text = null) => new()
    {
        pos = place,
        duration = seconds,
        wait = wait,
        hide_cut_id = hides,
        text = text ?? "A line that takes its time to be typed.",
        toon_id = 1,
        toon_index = 1,
        bubble = SPEECH_BUBBLE_TYPE_13.NORMAL,
        eff_in = CUT_EFF_IN_TYPE_13.SOFT,
        eff_out = CUT_EFF_OUT_TYPE_13.SOFT,
    };

    private void Play(params Row[] rows)
    {
        var table = Tables.CutEventIntegrationMinigameTable = new();

        foreach (var (index, row) in rows.Index())
        {
            (row.event_id, row.cut_id) = (EventId, index + 1);
            table.AddItem($"{EventId}_{row.cut_id}", row);
        }

        Start(EventId, CUT_EVENT_TYPE.MINIGAME);
    }

    private void Start(int id, CUT_EVENT_TYPE type)
    {
        _heard.Clear();
        _player = CutEventSystemManager.Create();
        _player.ObserveStartCutEvent().Subscribe(cut => _heard.Add($"+{cut.CutId}"));
        _player.ObserveEndCutEvent().Subscribe(cut => _heard.Add($"{cut.CutId}."));
        _player.ObserveAllCutEndedEvent().Subscribe(_ => _heard.Add("end"), _ => _heard.Add("|"));
        _player.Setup(id, CutEventSystemManager.DefaultConfig, type);
    }

    private void Touch() => Pilot.TapAt(new Vector2(0, 500));
}
