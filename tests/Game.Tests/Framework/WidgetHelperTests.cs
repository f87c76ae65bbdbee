using Engine.Animation;
using Engine.Hosting;
using Engine.Tests;
using Kav.Framework.Components;
using Ondrel;

namespace Game.Tests.Framework;

public sealed class WidgetHelperTests : EngineTest
{
    [Fact]
    public void A_grid_of_a_hundred_thousand_shows_the_right_items_with_a_few_cells()
    {
        var (grid, made, shown) = (MakeGrid(), 0, new HashSet<int>());

        grid.Init(new GenericRecyclingGridDelegate(
            () => made++ < 100 ? new BaseCellViewsHolder() : throw new InvalidOperationException("Cells are not being used again."),
            cell => Assert.True(shown.Add(cell.Index)),
            cell => Assert.True(shown.Remove(cell.Index))));
        grid.Refresh(100_000);

        for (var position = 100; position >= 0; position--)
            grid.Position = position / 100.0;

        Assert.Equal(Enumerable.Range(100_000 - 16, 16), shown.Order());

        grid.Refresh(100_000, resetScroll: false);
        Assert.Contains(99_999, shown);
        grid.Refresh(100_000, resetScroll: true);
        Assert.Contains(0, shown);
        grid.Refresh(0);
        Assert.Equal((0, false), (shown.Count, grid.Draggable));
    }

    [Theory]
    [InlineData(true, 2, -50)]
    [InlineData(true, 6, -150)]
    [InlineData(false, 2, -150)]
    public void Only_a_dynamic_grid_of_one_short_row_closes_its_ranks(bool dynamic, int count, float firstCentre)
    {
        var grid = MakeGrid();
        grid.UseDynamicLayout = dynamic;
        grid.Init(new GenericRecyclingGridDelegate(() => new BaseCellViewsHolder(), null));
        grid.Refresh(count);
        Tick();

        Assert.Equal(firstCentre, grid.Cells[0].Root.CanvasBounds.Centre.X, 0.1f);
    }

    [Fact]
    public void A_button_comes_back_after_its_task_fails()
    {
        var (button, work) = (UiRect.Create("btn").Object.Add<Button>(), new TaskCompletionSource());
        Tick();

        var locked = work.Task.LockButton(button);
        Assert.False(button.Interactable);
        work.SetException(new IOException());
        Tick();

        Assert.True(button.Interactable && locked.IsFaulted);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_button_comes_back_as_it_was_when_the_last_of_its_locks_ends(bool wasInteractable)
    {
        // The locks wait on the loop from here on, and not on the test runner.
        Tick();

        var (button, first, second) = (UiRect.Create("btn").Object.Add<Button>(), new TaskCompletionSource(), new TaskCompletionSource());
        button.Interactable = wasInteractable;

        first.Task.LockButton(button).Forget();
        button.TimeLock(0.1f);
        second.Task.LockButton(button).Forget();

        first.SetResult();
        Tick(20);
        Assert.False(button.Interactable);

        second.SetResult();
        Tick();
        Assert.Equal(wasInteractable, button.Interactable);
    }

    [Fact]
    public void A_rectangle_is_laid_over_another_across_scaled_parents()
    {
        var root = Make("""
            <trs at="fill">
              <trs_Big at="tl 100 50" size="600 400"><trs_Target at="br 10 20" size="80 40"/></trs_Big>
              <trs_Cover/>
            </trs>
            """);
        var (cover, target) = (root.FindByName<UiRect>("trs_Cover")!, root.FindByName<UiRect>("trs_Target")!);
        target.Object.Parent!.LocalScale = new Vector3(2);

        cover.StretchToTarget(target);
        Tick();

        Assert.Equal(target.CanvasBounds, cover.CanvasBounds);
    }

    [Fact]
    public void A_drag_pans_against_its_way_every_third_frame_unless_it_began_on_a_button()
    {
        Make("""<trs at="fill"><btn_Menu at="c" size="100 100"/></trs>""");
        var pilot = new Pilot(Game);
        using var steps = new SceneObject("camera").Add<PanAndZoomObserver>().OnSwipeAsObservable().ToLiveList();

        foreach (var start in new[] { 0, 300 })
        {
            InputState.Current.MovePointer(new Vector2(start, 0));
            InputState.Current.SetButton(PointerButton.Primary, true);

            for (var sample = 1; sample <= 7; sample++)
            {
                Tick();
                InputState.Current.MovePointer(new Vector2(start + 40 * sample, 0));
            }

            pilot.Release();
        }

        Assert.Equal(Enumerable.Repeat(new Vector2(-80, 0), 2), steps);
    }

    [Theory]
    [InlineData(AnimClipWrapMode.Once, "0-1 1-2 2-3 end")]
    [InlineData(AnimClipWrapMode.Loop, "0-1 1-2 2-3 0-0.5 0.5-1.5")]
    public void A_clip_reports_each_step_and_a_loop_both_sides_of_its_seam(AnimClipWrapMode mode, string expected)
    {
        var (player, heard) = (new SceneObject("model").Add<AnimClipPlayer>(), new List<string>());
        player.Init(player.Object, [new Motion("walk", 2.5f * Time.StepSeconds)]);
        player.onAnimationUpdateCallback = (_, from, to) => heard.Add($"{from * 60:0.#}-{to * 60:0.#}");

        player.Play("walk", mode, _ => heard.Add("end"));
        Tick(4);

        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void An_unknown_text_key_shows_as_a_warning()
    {
        Tables.LoadPackaged();
        var labels = Make(
            """<trs><txt_A is="KavText" m_BundleKey=" DOWNLOAD_FAILED_POPUP_BUTTON "/><txt_B is="KavText" m_BundleKey="NO"/></trs>""");

        Assert.Equal(["OK", "CAUTION!!\nNot found bundle!!"], labels.AllInChildren<Label>().Select(label => label.Text));
    }

    [Fact]
    public void The_hit_reaction_in_force_is_that_of_the_last_setter_still_enabled()
    {
        var setters = Enumerable.Range(1, 3)
            .Select(speed => new SceneObject("look").Add(new GlobalShaderSetter { m_ShaderValue = new() { _DamagedShakeSpeed = speed } }))
            .ToList();

        Assert.False(new SceneObject("empty").Add<GlobalShaderSetter>().Enabled);

        foreach (var (disabled, inForce) in new[] { (1, 3), (2, 1), (0, 1) })
        {
            setters[disabled].Enabled = false;
            Assert.Equal(inForce, GlobalShaderValue.InForce._DamagedShakeSpeed);
        }
    }

    private static GenericRecyclingGrid MakeGrid() =>
        Make("""<trs at="fill"><svg is="GenericRecyclingGrid" at="c" size="400 400" grid="4 0 0"><stm_Cell size="100 100"/></svg></trs>""")
            .InChildren<GenericRecyclingGrid>()!;

    private static SceneObject Make(string xml)
    {
        TemplateLibrary.Current.Define("sample", xml);
        return Template.Instantiate("sample", Canvas.Create("canvas").Object);
    }
}
