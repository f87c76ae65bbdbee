using Engine.Animation;
using Engine.Graphics;
using Game.Tests.Screens;
using Kav.Framework.Sequences;

namespace Game.Tests.Framework;

public sealed class ControlClipTests
{
    [Theory]
    [InlineData("Revert", false)]
    [InlineData("Active", true)]
    public void A_clip_shows_its_object_for_its_span_and_keeps_the_time_of_its_sequence(string after, bool staysShown)
    {
        using var bench = new UiBench();
        var root = UiBench.Make($"""
            <trs><Sequence/><state id='all' length='4'/>
              <ExtendedControlTrack><clips sourceObject='trs_Inner' start='1' timeScale='2' postPlayback='{after}'/></ExtendedControlTrack>
              <trs_Inner show='no'><Sequence/><state id='inner' length='2'/></trs_Inner>
            </trs>
            """);
        var inner = root.Find("trs_Inner")!;

        bench.Pilot.Run(0.9f);
        Assert.False(inner.ActiveSelf);

        bench.Pilot.Run(0.6f);
        Assert.Equal((root.Get<Sequence>()!.Time - 1) * 2, inner.Get<Sequence>()!.Time, 0.001f);
        Assert.True(inner.ActiveSelf);

        bench.Pilot.Run(0.6f);
        Assert.False(inner.ActiveSelf);

        bench.Pilot.Run(2);
        Assert.Equal(staysShown, inner.ActiveSelf);
    }

    [Fact]
    public void Each_building_turns_then_moves_the_object_and_finds_the_longest_part()
    {
        using var bench = new UiBench();
        var source = UiBench.Make("<trs><trs><Sequence/><state id='round' length='.01' loop='yes'/></trs></trs>");
        var address = Engine.Assets.AssetStore.Current.Catalogue.OfType(nameof(EffectModel)).First().Address;
        var effect = Effect.Play(address, default, parent: source);
        var clip = new ExtendedControlClip { sourceObject = source, offsetRotation = new(0, 90, 0), offsetLocation = Vector3.UnitZ };
        var (owner, start) = (new SceneObject("Owner"), source.Position);

        clip.CreateNodes(owner);
        Assert.Equal((double.PositiveInfinity, false), (clip.duration, clip.clipCaps.HasFlag(ClipCaps.Looping)));

        clip.searchHierarchy = true;
        clip.CreateNodes(owner).SetTime(0.05f);
        bench.Pilot.Frames(5);

        Assert.Equal((effect.Model!.Length, true, 0.05f), (clip.duration, clip.clipCaps.HasFlag(ClipCaps.Looping), effect.Age));
        Assert.Equal(0, Vector3.Distance(start + new Vector3(1, 0, -1), source.Position), 0.001f);
    }

    [Fact]
    public void A_component_hears_when_its_span_begins_and_ends_and_the_time_between()
    {
        using var bench = new UiBench();
        var root = UiBench.Make("""
            <trs><Sequence/><state id='all' length='3'/>
              <ExtendedControlTrack><clips sourceObject='trs_Inner' start='1' length='1' clipIn='.5'/></ExtendedControlTrack>
              <trs_Inner show='no'/>
            </trs>
            """);
        var heard = root.Find("trs_Inner")!.Add<TimeListener>().Heard;

        bench.Pilot.Run(0.9f);
        Assert.Empty(heard);

        bench.Pilot.Run(2.5f);
        Assert.Equal((-1, -2), (heard[0], heard[^1]));
        Assert.Equal((0.5, 1.5), (Math.Round(heard[1], 1), Math.Round(heard[^2], 1)));
        Assert.Equal(heard[1..^1].Order(), heard[1..^1]);
    }

    [Fact]
    public void A_template_that_controls_itself_stops_at_the_second_level()
    {
        using var bench = new UiBench();
        var root = UiBench.Make("""
            <trs><Sequence/><state id='all' length='1'/>
              <ExtendedControlTrack><clips sourceObject='.' templateObject='ui/widget'/></ExtendedControlTrack>
            </trs>
            """);

        bench.Pilot.Run(0.5f);
        Assert.Equal(2, root.Tree().Count);

        bench.Pilot.Run(1);
        Assert.Single(root.Tree());
    }

    private sealed class TimeListener : Component, ITimeControl
    {
        /// <summary>The times, after -1 for the start and before -2 for the stop.</summary>
        public List<double> Heard { get; } = [];

        public void OnControlTimeStart() => Heard.Add(-1);

        public void SetTime(double time) => Heard.Add(time);

        public void OnControlTimeStop() => Heard.Add(-2);
    }
}
