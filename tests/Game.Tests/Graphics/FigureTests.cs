using Engine.Animation;
using Engine.Graphics;
using Engine.Tests;

namespace Game.Tests.Graphics;

public sealed class FigureTests : EngineTest
{
    private readonly Figure _figure;

    public FigureTests() => _figure = Figure.Create("figure/linstock");

    [Fact]
    public void Queued_clips_follow_each_other_and_tell_their_hits_and_ends_once()
    {
        List<string> journal = [];
        _figure.EventPassed += passed => journal.Add(passed.Name);
        _figure.Completed += clip => journal.Add(clip.Name);

        _figure.Play("attack0");
        _figure.Queue("death");
        Tick(240);

        Assert.Equal(["hit", "attack0", "death"], journal);
    }

    [Fact]
    public void A_plain_motion_stands_for_the_clip_of_its_name_stretched_to_fit()
    {
        var controller = new AnimatorController("unit") { DefaultState = "Strike" };
        controller.States.Add(new AnimatorState("Strike", new Motion("ATTACK0", 5)));
        _figure.Object.Add(new Animator { Controller = controller }).Play("Strike", 0.4f);
        var stretched = _figure.Socket("weapon");

        var clip = _figure.Model!.Clips["attack0"];
        _figure.Show(clip, clip.Length * 0.4f);

        Assert.Equal(0, Vector3.Distance(stretched, _figure.Socket("weapon")), 0.001f);
        Assert.True(stretched.Z > 1, "At the hit the blade is out in front.");
    }

    [Theory]
    [InlineData(0.1f, 0.05f)]
    [InlineData(50, 0)]
    public void It_is_drawn_between_its_last_two_steps_unless_it_has_jumped(float stride, float drawnBehind)
    {
        GameLoop.Current.On(FramePhase.StepAnimation, () => _figure.Object.Position += Vector3.UnitX * stride);
        VisibleWorld.Current.Watch();

        GameLoop.Current.Tick(3.5f * Time.StepSeconds);
        _figure.PoseForDrawing();

        Assert.Equal(drawnBehind, _figure.Object.Position.X - _figure.DrawnBones[0].Translation.X, 0.001f);
    }

    [Fact]
    public void A_new_clip_fades_in_and_does_not_snap()
    {
        _figure.Play("idle");
        var standing = DrawnHead();

        _figure.Play("down");
        Tick();
        var falling = DrawnHead();
        Tick(20);

        Assert.InRange(standing - falling, 0.001f, 0.2f);
        Assert.True(standing - DrawnHead() > 0.6f);
    }

    [Fact]
    public void A_blow_makes_it_reel_whatever_it_does_and_moves_nothing_that_rules_read()
    {
        _figure.Play("run");
        Tick(10);
        var (running, weapon) = (DrawnHead(), _figure.Socket("weapon"));

        _figure.Recoil = (0.08f, 1);
        var reeling = DrawnHead();
        var struckWeapon = _figure.Socket("weapon");
        _figure.Recoil = default;

        Assert.True(MathF.Abs(reeling - running) > 0.05f);
        Assert.Equal(running, DrawnHead(), 0.001f);
        Assert.Equal(weapon, struckWeapon);
    }

    [Fact]
    public void A_hard_blow_holds_the_drawn_pose_while_the_motion_goes_on()
    {
        _figure.Play("death");
        Tick(6);
        var struck = DrawnHead();

        _figure.Recoil = (-0.08f, 1);
        Tick(24);
        var held = DrawnHead();
        _figure.Recoil = default;

        Assert.Equal(struck, held);
        Assert.True(struck - DrawnHead() > 0.3f);
    }

    private float DrawnHead()
    {
        _figure.PoseForDrawing();
        return _figure.DrawnBones[_figure.Model!.Rig.IndexOf("head")].Translation.Y;
    }
}
