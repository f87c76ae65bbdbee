using Engine.Animation;
using Engine.Graphics;
using Kav.Framework.Components;
using static Game.Tests.Screens.UiBench;

namespace Game.Tests.Screens;

public sealed class SmallWidgetTests
{
    [Theory]
    [InlineData("Right", Key.Right, 0.6f)]
    [InlineData("Left", Key.Right, 0.4f)]
    [InlineData("Up", Key.Down, 0.4f)]
    [InlineData("Up", Key.Right, 0.5f)]
    public void A_touched_slider_steps_with_the_arrows_along_it(string way, Key key, float expected)
    {
        using var bench = new UiBench();
        var slider = Make($"<sld is='UIMaskSlider' size='200' Way='{way}'/>").Get<Slider>()!;

        bench.Pilot.Strike(key);
        Assert.Equal(0, slider.Value);
        bench.Pilot.TapAt(Vector2.Zero);
        bench.Pilot.Strike(key);
        Assert.Equal(expected, slider.Value, 3);
    }

    [Fact]
    public void A_touch_during_a_flinch_starts_it_again_and_all_come_back_to_idle()
    {
        using var bench = new UiBench();
        var hero = Make("""
            <trs size='400'>
              <SequenceAssetBlender/>
              <state id='idle' play='pulse 1' default='yes'/>
              <state id='hit' play='shake .5'/>
              <fig at='fill' Address='figure/linstock'/>
            </trs>
            """);
        var (animator, figure) = (hero.Get<Animator>()!, hero.InChildren<FigureView>()!.Figure);

        for (var touch = 0; touch < 2; touch++)
        {
            hero.Get<SequenceAssetBlender>()!.OnTouchHit();
            Assert.Equal("hit", figure.Clip!.Name);
            bench.Pilot.Run(0.4f);
            Assert.True(animator.IsPlaying("hit"));
        }

        bench.Settle();
        Assert.Equal((true, "idle"), (animator.IsPlaying("idle"), figure.Clip!.Name));
    }

    [Fact]
    public void A_follower_and_a_scaler_keep_up_with_a_rectangle_of_another_parent()
    {
        using var bench = new UiBench();
        var root = Make("""
            <trs at='fill'>
              <trs at='tl 100 100' size='600'><trs_Leader at='c' size='200 100'/></trs>
              <trs_Follower at='c' size='10'><UiFlowTransform flowTarget='trs_Leader' rect='trs_Follower'/></trs_Follower>
              <trs_Glow size='10'><UIEffectScaler referenceTransfrom='trs_Leader'/></trs_Glow>
            </trs>
            """);
        var leader = root.FindByName<UiRect>("trs_Leader")!;

        (leader.Size, leader.AnchoredPosition) = (new Vector2(400, 50), new Vector2(30, 70));
        bench.Pilot.Frames(2);

        Assert.Equal(leader.CanvasBounds, root.FindByName<UiRect>("trs_Follower")!.CanvasBounds);
        Assert.Equal(new Vector3(2, 0.5f, 1), root.FindByName("trs_Glow")!.LocalScale);
    }

    [Fact]
    public void A_self_filling_scroll_view_drops_its_oldest_copies_first()
    {
        using var bench = new UiBench();
        var view = Make("<sv size='400' row='0'><UiScrollRectExpansion cellTemplate='ui/dev/helpers_cell' cellCount='4'/></sv>");
        var cells = view.Get<ScrollView>()!.Content.Object.Children;

        bench.Pilot.Frames();

        var newest = cells[3];

        view.Get<UiScrollRectExpansion>()!.cellCount = 1;
        bench.Pilot.Frames();
        Assert.Same(newest, Assert.Single(cells));
    }

    [Fact]
    public void A_text_is_dimmed_once_from_the_start_and_gets_its_own_colour_back()
    {
        using var bench = new UiBench();
        var root = Make("""
            <btn is='KavButtonHasText' size='200' state='disabled'><txt is='KavText' color='#FFFFFF' m_BundleKey='COMMON_OK_TEXT'/></btn>
            """);
        var (button, text, dimmed) = (root.Get<Button>()!, root.InChildren<KavText>()!, new Color(0.75f, 0.75f, 0.75f));

        Assert.Equal(dimmed, text.Color);
        root.SetActive(false);
        root.SetActive(true);
        Assert.Equal(dimmed, text.Color);
        button.Interactable = true;
        Assert.Equal(Color.White, text.Color);
    }

    [Fact]
    public void Containers_give_what_their_template_lists_and_refuse_other_numbers()
    {
        using var bench = new UiBench();
        var root = Make("<sp><StatusImage SpriteList='icon/fuel icon/dna'/><UIColorContainer Colors='#FF0000'/></sp>");
        var (status, colours) = (root.Get<StatusImage>()!, root.Get<UIColorContainer>()!);

        status.ChangeStatus(1);
        Assert.Throws<ArgumentOutOfRangeException>("index", () => status.ChangeStatus(2));
        Assert.Equal("icon/dna", root.Get<Image>()!.Picture!.Name);

        colours.Colors.Add(Color.White.WithAlpha(0.5f));
        Assert.Equal(("#FF0000", "#FFFFFF80"), (colours.GetColorToStringRGB(0), colours.GetColorToStringRGBA(1)));
        Assert.Equal("#FFFFFF", colours.GetColorToStringRGB(1));
    }

    [Fact]
    public void A_root_lets_touches_through_while_its_raycaster_is_off()
    {
        using var bench = new UiBench();
        var below = Make("<btn size='200'/>");

        CPopupModel.Current.Open<CYesNoPopupPresenter>(CConstants.PopupTag.YesNo, blockLayerUse: false);
        bench.Settle();

        Assert.NotSame(below, HitTest.Top(Vector2.Zero));
        UIRootManager.Instance.SetEnableGraphicRaycaster(false);
        Assert.Same(below, HitTest.Top(Vector2.Zero));
    }

    [Fact]
    public void The_stack_of_handlers_can_be_cut_in_the_middle_and_runs_dry_quietly()
    {
        var (stack, first, second, third) = (new RandomAccessStack(), new Handler(), new Handler(), new Handler());

        Array.ForEach([first, second, third, first], stack.Push);

        Assert.Null(stack.GetByIndex(4, deleteResult: true) ?? stack.GetByIndex(-1, deleteResult: true));
        Assert.Same(second, stack.GetByIndex(1, deleteResult: true));
        Assert.Equal([first, third, first, null], Enumerable.Range(0, 4).Select(_ => stack.Pop()));
    }

    [Fact]
    public void A_pool_never_hands_one_object_to_two_users()
    {
        using var log = new LogRecorder();
        var pool = new UIObjectPool<List<int>>(actionOnRelease: list => list.Clear());
        var used = pool.Get();

        used.Add(1);
        pool.Release(used);
        pool.Release(used);

        Assert.Single(log.Errors);
        Assert.Same(used, pool.Get());
        Assert.NotSame(used, pool.Get());
        Assert.Equal((0, 2), (used.Count, pool.countActive));
    }

    private sealed class Handler : IExcutableWithBackButton
    {
        public bool OnBackButton() => true;
    }
}
