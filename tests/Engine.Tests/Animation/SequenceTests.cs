/*
 * Plays a sequence written as a template, and checks which children it shows and which calls it
 * makes at what time. The constructor builds the template and finds the sequence; activating its
 * object starts it, and the pilot lets the time pass. Shown reads the picture of the moment, while
 * Said collects the words over the whole test.
 */
using Engine.Animation;
using Engine.Tests.Ui;

namespace Engine.Tests.Animation;

public sealed class SequenceTests : UiFixture
{
    private readonly Sequence _sequence;

    public SequenceTests()
    {
        Show("""
            <trs_Reveal is="Announcer" show="no">
              <Sequence/><trs_Spark show="no"/><trs_Prize show="no"/>
              <state id="Play" show="trs_Spark@.5-1 trs_Prize@1.5" call="Say(start) Say(half)@1 Say(end)@2"/>
            </trs_Reveal>
            """);

        _sequence = The<Sequence>("trs_Reveal");
    }

    private string Shown => string.Join(' ', _sequence.Object.Children.Where(child => child.ActiveSelf).Select(child => child.Name));

    private List<string> Said => The<Announcer>("trs_Reveal").Said;

    [Fact]
    public void It_knows_its_length_beforehand_and_plays_from_the_start_at_every_activation()
    {
        // The last call, at 2 seconds, sets the length, as the last picture comes at 1.5 already.
        Assert.Equal(2, _sequence.Length);

        for (var round = 0; round < 2; round++)
        {
            _sequence.Object.SetActive(true);
            Assert.Equal("", Shown);
            // 0.7 lies in the spark's span from 0.5 to 1. The next run ends at 2.2, past the last
            // call.
            Pilot.Run(0.7f);
            Assert.Equal(("trs_Spark", true), (Shown, _sequence.IsPlaying));
            Pilot.Run(1.5f);
            Assert.Equal(("trs_Prize", false), (Shown, _sequence.IsPlaying));
            _sequence.Object.SetActive(false);
        }

        Assert.Equal(["start", "half", "end", "start", "half", "end"], Said);
    }

    [Fact]
    public void A_jump_far_past_the_end_fires_each_event_once_and_leaves_the_last_picture()
    {
        _sequence.Object.SetActive(true);
        Pilot.Run(0.7f);

        // Only "start" has been said by 0.7, so the jump itself has to make up for "half" and
        // "end". The run after it would show any that came twice.
        _sequence.SkipTo(672);
        Assert.Equal(("trs_Prize", false), (Shown, _sequence.IsPlaying));

        Pilot.Run(2);
        Assert.Equal(["start", "half", "end"], Said);
    }

    private sealed class Announcer : Component
    {
        public List<string> Said { get; } = [];

        [TemplateMember]
        public void Say(string word) => Said.Add(word);
    }
}
