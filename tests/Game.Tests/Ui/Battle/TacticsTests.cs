using Engine.Hosting;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Ui.Battle;
using static Kav.Ui.Battle.Battle_Strategy;

namespace Game.Tests.Ui.Battle;

public sealed class TacticsTests : IDisposable
{
    private readonly WatchedBattle _battle = new();

    private Pilot Pilot => _battle.Pilot;

    private static Battle_Strategy Overlay => Instance!;

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void A_confirmed_place_is_walked_to_and_takes_back_the_orders_of_the_others()
    {
        Open();
        var (sent, other) = (_battle.Manager.HeroList[0], _battle.Manager.HeroList[1]);
        var (place, clock) = (sent.Position + new Vector3(-4, 0, 1), _battle.Manager.PassedTimeSeconds);
        other.SetStrategyPosition(Vector3.Zero);
        Assert.Null(Sight.Find("btn_Confirm"));

        Pilot.Tap("heroIcon0");
        Pilot.TapAt(GetScreenPosFromWorldPos(place));
        Assert.Equal(clock, _battle.Manager.PassedTimeSeconds);
        Pilot.Tap("btn_Confirm");

        Assert.Equal((true, false, false), (sent.HasStrategy, other.HasStrategy, _battle.Manager.CanUseStrategyMode));
        Pilot.RunUntil(() => Vector3.Distance(sent.Position, place) < 1, seconds: 6);

        Pilot.Strike(Key.Escape);
        Assert.NotNull(UiManager.Instance.GetPopup<Popup_BattlePause>());
    }

    [Fact]
    public void A_drag_replaces_a_formation_stops_at_the_wall_and_is_undone_by_its_marker()
    {
        Open();
        var (hero, other) = (_battle.Manager.HeroList[0], _battle.Manager.HeroList[1]);
        Pilot.Tap("\"Advance\"");
        Pilot.Run(1.5f);
        Assert.NotNull(Overlay.DestinationOf(other));

        Pilot.Drag(IconOf(hero), GetScreenPosFromWorldPos(hero.Position with { X = -BattleAreaRestriction.Instance.halfWidth - 1 }));
        var atWall = Overlay.DestinationOf(hero)!.Value;
        Assert.InRange(atWall.X + BattleAreaRestriction.Instance.halfWidth, 0, 1.1f);
        Assert.Null(Overlay.DestinationOf(other));

        Pilot.Drag(IconOf(hero), GetScreenPosFromWorldPos(hero.Position + Vector3.UnitZ * 0.9f));
        Assert.Equal(atWall, Overlay.DestinationOf(hero));

        Overlay.DoLerpCameraToDestination(atWall);
        Pilot.Run(1.5f);
        Pilot.TapAt(GetScreenPosFromWorldPos(atWall));
        Assert.Equal((null, null), (Overlay.DestinationOf(hero), Sight.Find("btn_Confirm")));
    }

    [Fact]
    public void Enter_sends_nobody_while_a_hero_is_being_dragged()
    {
        Open();
        var (hero, other) = (_battle.Manager.HeroList[0], _battle.Manager.HeroList[1]);
        Pilot.Drag(IconOf(other), GetScreenPosFromWorldPos(other.Position + Vector3.UnitX * 3));

        Pilot.Press(IconOf(hero));
        Pilot.MoveTo(GetScreenPosFromWorldPos(hero.Position - Vector3.UnitX * 3));
        Pilot.Strike(Key.Enter);
        Pilot.Release();
        Pilot.Strike(Key.Enter);

        Assert.Equal((true, true), (hero.HasStrategy, other.HasStrategy));
    }

    [Fact]
    public void In_a_crowd_no_name_lies_on_another_icon()
    {
        Open();
        var heroes = _battle.Manager.HeroList;

        foreach (var (index, hero) in heroes.Index())
            hero.Object.Position = heroes[0].Position + new Vector3(0.5f, 0, 2.2f) * index;

        Pilot.Frames(2);
        var icons = Enumerable.Range(0, heroes.Count).Select(index => Sight.Find($"heroIcon{index}")!).ToList();

        foreach (var icon in icons)
        {
            var name = icon.FindByName<Label>("inner_heroName")!.Rect.CanvasBounds.Grow(new Vector2(-1));
            Assert.DoesNotContain(icons, other => other != icon && name.Overlaps(other.Get<UiRect>()!.CanvasBounds));
        }
    }

    [Fact]
    public void When_the_time_runs_out_nothing_is_ordered_and_the_battle_goes_on()
    {
        Open();
        Pilot.Tap("\"Advance\"");
        Pilot.Run(STRATEGY_REMAINING_TIME);

        Assert.DoesNotContain(_battle.Manager.HeroList, hero => hero.HasStrategy);
        Assert.Equal((false, false), (Time.BattlePause.IsPaused, _battle.Manager.CanUseStrategyMode));
        Assert.Equal([Words.Of("TACTICS_LAPSED")], WatchedBattle.Texts("popup_toastmessage"));
    }

    [Theory]
    [InlineData(Key.Enter, true)]
    [InlineData(Key.Escape, false)]
    [InlineData(Key.T, false)]
    public void The_whole_overlay_can_be_worked_by_keyboard(Key last, bool isOrdered)
    {
        _battle.RunUntilPlaying();
        Pilot.Strike(Key.T);
        Pilot.Strike(Key.Enter);
        Pilot.Strike(Key.Down);
        Pilot.Strike(last);

        Assert.All(_battle.Manager.HeroList, hero => Assert.Equal(isOrdered, hero.HasStrategy));
        Assert.Equal((false, null), (Time.BattlePause.IsPaused, UiManager.Instance.GetPopup<Popup_BattlePause>()));
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void Enter_on_a_formation_chooses_it_and_then_either_key_sends_it(Key last)
    {
        Open();
        Pilot.Strike(Key.Tab);

        for (var stops = 0; stops < 10 && Overlay.selectedTemplateIdx < 0; stops++)
        {
            Pilot.Strike(Key.Tab);
            Pilot.Strike(Key.Enter);
        }

        Assert.True(Overlay.selectedTemplateIdx >= 0 && Overlay.IsShown);
        Pilot.Strike(last);
        Assert.All(_battle.Manager.HeroList, hero => Assert.True(hero.HasStrategy));
    }

    [Fact]
    public void Space_on_the_framed_close_button_sends_nobody()
    {
        Open();
        Pilot.Strike(Key.Down);
        Pilot.Strike(Key.Tab);
        Pilot.Strike(Key.Space);
        Assert.False(Overlay.IsShown);
        Assert.DoesNotContain(_battle.Manager.HeroList, hero => hero.HasStrategy);
    }

    [Fact]
    public void A_hero_is_sent_alone_by_the_number_of_the_card_and_the_arrows()
    {
        Open();
        var start = _battle.Linstock.Position;

        foreach (var key in (Key[])[Key.D2, Key.Up, Key.Up, Key.Left])
            Pilot.Strike(key);

        var place = GetScreenPosFromWorldPos(Overlay.DestinationOf(_battle.Linstock)!.Value) - GetScreenPosFromWorldPos(start);
        Assert.True(place.Y > -place.X && -place.X > 0, $"{place}");

        Pilot.Strike(Key.Enter);
        Assert.Equal([_battle.Linstock], _battle.Manager.HeroList.FindAll(hero => hero.HasStrategy));
    }

    [Fact]
    public void In_pad_mode_arrows_and_presses_choose_a_formation_and_the_key_that_confirms_starts_no_aim()
    {
        _battle.ReadySkills();
        Pilot.Tap("tgl_dpad");
        Pilot.Strike(Key.T);
        Pilot.Strike(Key.Up);
        Assert.Equal(4, Overlay.selectedTemplateIdx);

        Pilot.Tap("\"Advance\"");
        Pilot.Tap("\"Advance\"");
        Assert.Equal(2, Overlay.selectedTemplateIdx);

        Pilot.Strike(Key.Space);
        Assert.All(_battle.Manager.HeroList, hero => Assert.True(hero.HasStrategy));
        Assert.False(Time.BattlePause.IsPaused);
    }

    [Fact]
    public void A_lesson_holds_the_clock_and_lets_only_its_own_step_through()
    {
        Open();
        var hero = _battle.Manager.HeroList[1];
        var (ground, heard) = (GetScreenPosFromWorldPos(hero.Position - Vector3.UnitZ * 4), new List<string>());
        using var taps = Overlay.OnHeroIconClickedObservable.Subscribe(_ => heard.Add("hero"));
        using var places = Overlay.OnGroundSelectedObservable.Subscribe(_ => heard.Add("ground"));
        (Overlay.isTutorialBlockTime, Overlay.tutorialSelectHeroIdx) = (true, hero.heroIdx);
        Pilot.Run(STRATEGY_REMAINING_TIME + 1);

        foreach (var step in (TutorialState[])[TutorialState.AcceptOnlyHeroSelection, TutorialState.AcceptOnlyGroundSelection])
        {
            Overlay.tutorialState = step;

            foreach (var target in (string[])["heroIcon0", "heroIcon1", "\"Advance\"", "btn_Close"])
                Pilot.Tap(target);

            Pilot.TapAt(ground);
        }

        Overlay.tutorialState = TutorialState.AcceptOnlyHeroSelection;
        Pilot.Drag(IconOf(hero), ground);

        Pilot.Tap("btn_Confirm");
        Assert.Equal(["hero", "ground", "hero"], heard);
        Assert.False(hero.HasStrategy);

        Overlay.tutorialState = TutorialState.AcceptOnlyExecutionBtn;
        Pilot.Tap("btn_Confirm");
        Assert.True(hero.HasStrategy);
    }

    private static Vector2 IconOf(CharacterEntity hero) => GetScreenPosFromWorldPos(hero.Position);

    private void Open()
    {
        _battle.RunUntilPlaying();
        Pilot.Tap("btn_strategy");
        Pilot.Run(1);
    }
}
