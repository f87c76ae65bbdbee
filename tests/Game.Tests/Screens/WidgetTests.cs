using System.Reflection;
using static Game.Tests.Screens.UiBench;

namespace Game.Tests.Screens;

public sealed class WidgetTests
{
    [Fact]
    public void Followers_show_the_state_of_the_nearest_button_also_after_a_move()
    {
        using var bench = new UiBench();
        var root = Make("""
            <trs at='fill' row='40'>
              <btn_On is='UIButton' size='200'>
                <sp_Tinted src='px'>
                  <UISelectionStateColor m_ColorSetData.pressedColor='#FF0000' m_ColorSetData.fadeDuration='0'/>
                </sp_Tinted>
                <sp_Lock src='px'><UISelectionStateActive m_ReverseAction='yes'/></sp_Lock>
              </btn_On>
              <btn_Off is='UIButton' size='200' state='disabled' publishWhenInactive='yes'/>
            </trs>
            """);
        var (on, off) = (root.FindByName<UIButton>("btn_On")!, root.FindByName<UIButton>("btn_Off")!);
        var (tinted, sign, clicks) = (root.FindByName<Image>("sp_Tinted")!, root.FindByName("sp_Lock")!, 0);

        bench.Pilot.Press(on.Rect.CanvasBounds.Centre);
        Assert.Equal((new Color(1, 0, 0), Color.White, false), (tinted.Tint, tinted.Color, sign.ActiveSelf));
        bench.Pilot.Release();

        sign.SetParent(off.Object);
        (on.Interactable, on.Interactable) = (false, true);
        Assert.Equal((Color.White, true), (tinted.Tint, sign.ActiveSelf));

        off.Clicked.Subscribe(_ => clicks++);
        bench.Pilot.Tap(off);
        off.publishWhenInactive = false;
        bench.Pilot.Tap(off);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_disabled_button_shows_a_press_on_its_followers_and_returns_to_disabled()
    {
        using var bench = new UiBench();
        var button = Make("<btn size='200' state='disabled'><sp src='px' tint='#FF0000'><KavButtonWithDisabledOnChange/></sp></btn>");
        var (follower, colors, red) = (button.InChildren<Image>()!, button.Get<KavButton>()!.colors, new Color(1, 0, 0));

        Assert.Equal(red * colors.disabledColor, follower.Color);
        bench.Pilot.Press(Vector2.Zero);
        Assert.Equal(red * colors.pressedColor, follower.Color);
        bench.Pilot.Release();
        Assert.Equal(red * colors.disabledColor, follower.Color);
    }

    [Fact]
    public void A_timed_button_rests_after_a_click_and_a_swelling_one_settles()
    {
        using var bench = new UiBench();
        var (button, clicks) = (Make("<btn is='KavButtonEx' size='200'><UIButtonTimer TimerSeconds='1'/></btn>"), 0);

        button.Get<Button>()!.Clicked.Subscribe(_ => clicks++);
        bench.Pilot.TapAt(Vector2.Zero);
        bench.Pilot.TapAt(Vector2.Zero);
        bench.Settle();
        Assert.Equal((1, Vector3.One), (clicks, button.LocalScale));

        bench.Pilot.TapAt(Vector2.Zero);
        Assert.Equal(2, clicks);

        bench.Pilot.Press(Vector2.Zero);
        bench.Settle();
        button.SetActive(false);
        bench.Pilot.Release();
        button.SetActive(true);
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    [Theory]
    [InlineData("3 -3", "1 -1", 10, 4)]
    [InlineData("900 0", "0", 2, 600)]
    [InlineData("0", "2 2", 5, 2)]
    [InlineData("0", "0", 1, 0)]
    public void Mesh_effects_put_their_copies_under_the_graphic(string shadow, string outline, int times, float reach)
    {
        using var bench = new UiBench();
        var effect = $"<UIMeshEffect m_ShadowDistance='{shadow}' m_OutlineDistance='{outline}'/>";
        var image = Make($"<sp src='px' size='100'>{effect}</sp>").Get<Image>()!;

        bench.Pilot.Frames();
        Assert.Equal(4 * times, image.Mesh.Vertices.Count);
        Assert.Equal(50 + reach, image.Mesh.Vertices.Max(vertex => vertex.Position.X));
        Assert.All(image.Mesh.Vertices[^4..], vertex => Assert.Equal(Color.White, vertex.Color));
    }

    [Theory]
    [InlineData("Right", 0.01f, 10)]
    [InlineData("Left", 0.01f, 10)]
    [InlineData("Right", 0.5f, 100)]
    public void A_mask_slider_keeps_its_bar_long_enough_and_its_mask_true(string way, float value, float barWidth)
    {
        using var bench = new UiBench();
        var slider = Make($"<sld part='MaskSlider' size='206 20' maskValue='10' Way='{way}'/>").Get<UIMaskSlider>()!;

        slider.Value = value;
        Assert.Equal(value, slider.maskImage!.Amount);
        Assert.Equal(barWidth, slider.Fill!.Rect.Width, 0.01f);
        Assert.Equal(way == "Left", slider.Fill.Rect.CanvasBounds.Centre.X > 0);
    }

    [Fact]
    public void A_mask_slider_does_without_its_mask_and_its_bar()
    {
        using var bench = new UiBench();
        var slider = Make("<sld part='MaskSlider' Value='.25'><sp_Knob src='px' size='20'/></sld>").Get<UIMaskSlider>()!;
        var (mask, bar) = (slider.maskImage!, slider.fillRect!);

        slider.maskRect = null;
        slider.value = 0.01f;
        Assert.Equal((1, 0.01f), (mask.Amount, bar.AnchorMax.X));

        slider.fillRect = null;
        slider.value = 0.5f;
        Assert.Equal((null, 0.01f, 0.5f), (slider.fillRect, bar.AnchorMax.X, slider.handleRect!.AnchorMin.X));
    }

    [Theory]
    [InlineData("2 1 0 1 2")]
    [InlineData("1 0 0 1")]
    [InlineData("0")]
    public void A_rounded_row_lifts_its_children_by_their_distance_from_the_middle(string steps)
    {
        using var bench = new UiBench();
        var children = string.Concat(steps.Split(' ').Select(_ => "<trs size='50'/>"));
        var row = Make($"<trs size='500 50'><RoundedHorizontalLayoutGroup verticalGap='10'/>{children}</trs>");

        Assert.Equal(steps, string.Join(' ', row.Children.Select(child => child.Get<UiRect>()!.CanvasBounds.Centre.Y / 10)));
    }

    [Fact]
    public void A_scroll_view_glides_to_the_child_asked_for_last()
    {
        using var bench = new UiBench();
        var children = string.Concat(Enumerable.Repeat("<trs size='100'/>", 8));
        var view = Make($"<sv size='300 100' row='20'>{children}</sv>").Get<UIScrollRect>()!;

        view.MoveScrollToChild(7, animation: true);
        bench.Pilot.Frames(10);
        view.MoveScrollToChild(3, animation: true);
        bench.Settle();

        Assert.Equal([3, 4], Enumerable.Range(-1, 10).Where(view.IsChildVisible));
    }

    [Fact]
    public void A_tooltip_key_goes_with_the_picture_that_it_came_with()
    {
        using var bench = new UiBench();
        var (image, keys) = (Make("<sp src='px' size='100' m_TooltipKey='FIRST'/>").Get<UIImage>()!, new List<string?>());

        UIImage.OnTooltipAsObservable().Subscribe(keys.Add);
        bench.Pilot.Tap(image);
        image.SetSprite(image.sprite, "SECOND");
        bench.Pilot.Tap(image);
        image.sprite = image.sprite;
        bench.Pilot.Tap(image);

        Assert.Equal(["FIRST", "SECOND", null], keys);
    }

    [Fact]
    public void Every_default_control_can_be_made_and_leaves_nothing_else_behind()
    {
        using var bench = new UiBench();
        var made = typeof(UIDefaultControls).GetMethods(BindingFlags.Public | BindingFlags.Static)
            .Where(maker => maker.GetParameters() is [var only] && only.ParameterType == typeof(UIDefaultControls.Resources))
            .Select(maker => maker.Invoke(null, [UIDefaultControls.Resources.Plain]));

        Assert.Equal(made.ToList(), SceneManager.Current.Active.Roots);
    }

    [Fact]
    public void Every_reward_weapon_and_actor_has_its_picture_and_a_missing_one_a_stand_by()
    {
        using var bench = new UiBench();
        var standBy = UiUtil.LoadItemThumbnail("no such item");

        Assert.NotNull(standBy);
        Assert.NotNull(UiUtil.LoadSkillThumbnail("no such skill"));
        Assert.All(Tables.ItemData2Table.Keys, id => Assert.NotEqual(standBy.Name, RewardUtil.GetRewardThumbnail(199, id)!.Name));
        Assert.NotNull(RewardUtil.GetRewardThumbnail((int)USER_RESOURCE_TYPE_12.Fuels, 0));
        Assert.All(Enumerable.Range(1, 9), weapon => Assert.NotNull(UiUtil.LoadHeroWeaponThumbnail((HERO_WEAPON_TYPE_12)weapon)));
        Assert.Contains("linstock", UiUtil.LoadCharacterThumbnail(Kav.Battle.Units.EntityType.Hero, 128, "linstock")!.Name);
    }
}
