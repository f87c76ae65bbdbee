using Engine.Graphics;
using Engine.Hosting;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;
using Kav.Ui.Battle;

namespace Game.Tests.Ui.Battle;

public sealed class AimingTests
{
    private const int ThreeAbreast = 18100002;
    private const string Card = "trs_touchable#2";

    [Theory]
    [InlineData("drag", 40)]
    [InlineData("drag", -60)]
    [InlineData("click", 90)]
    [InlineData("keys", -30)]
    [InlineData("keys and Enter", 10)]
    [InlineData("key, then drag", 40)]
    public void The_skill_goes_where_the_player_points(string gesture, float yaw)
    {
        using var battle = new WatchedBattle();
        var pilot = battle.Pilot;
        battle.ReadySkills();

        switch (gesture)
        {
            case "click": pilot.Tap(Card); break;
            case "keys" or "keys and Enter": pilot.Strike(Key.D2); break;
            case "key, then drag":
                var card = pilot.Reach(Card);
                pilot.MoveTo(Vector2.Zero);
                pilot.Strike(Key.D2);
                pilot.Press(card);
                break;
            default: pilot.Press(pilot.Reach(Card)); break;
        }

        var stoppedAt = battle.Manager.singlePassedTimeSeconds;
        pilot.Run(1);
        pilot.MoveTo(Camera.Main!.WorldToCanvas(battle.Linstock.Position + Angles.Direction(yaw) * 4));
        pilot.Frames(2);
        Assert.Equal(stoppedAt, battle.Manager.singlePassedTimeSeconds);

        switch (gesture)
        {
            case "drag" or "key, then drag": pilot.Release(); break;
            case "click": pilot.TapAt(InputState.Current.Pointer); break;
            case "keys": pilot.Strike(Key.Space); break;
            case "keys and Enter": pilot.Strike(Key.Enter); break;
        }

        pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is not null, seconds: 0.1f);
        Assert.InRange(Angles.Between(battle.Manager.PersonaSkillProcessingData!.dir, Angles.Direction(yaw)), 0, 12);

        pilot.Run(5);
        AssertFightGoesOn(battle);
        Assert.False(battle.Linstock.activeSkillArr[0].IsCooltimeConditionSatisfy());
    }

    [Fact]
    public void An_aim_that_runs_out_of_time_over_empty_ground_goes_to_the_foe_that_was_proposed()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        battle.Pilot.Strike(Key.D2);
        battle.Pilot.MoveTo(Camera.Main!.WorldToCanvas(battle.Linstock.Position + Angles.Direction(180) * 3));
        battle.Pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is not null, seconds: 7);

        var nearest = battle.Manager.EntityList.Where(unit => !unit.IsHero && unit.IsAlive).Select(unit => unit.Position - battle.Linstock.Position)
            .MinBy(way => way.Length());
        Assert.InRange(Angles.Between(battle.Manager.PersonaSkillProcessingData!.dir, nearest), 0, 2);
    }

    [Fact]
    public void A_double_click_on_a_card_casts_its_skill_at_once()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        battle.Pilot.Tap(Card);
        battle.Pilot.Tap(Card);
        battle.Pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is not null, seconds: 0.2f);
    }

    [Theory]
    [InlineData("click", 0)]
    [InlineData("click", 1)]
    [InlineData("key", 1)]
    public void Another_card_that_is_chosen_while_a_skill_is_aimed_takes_its_place(string choice, float after)
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        var other = battle.Pilot.Reach("trs_touchable#3");
        battle.Pilot.Tap(Card);
        battle.Pilot.Run(after);

        if (choice == "click")
            battle.Pilot.TapAt(other);
        else
            battle.Pilot.Strike(Key.D3);

        battle.Pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is not null, seconds: 0.5f);
        Assert.Equal(battle.Manager.HeroBySlotList[1]!.uid, battle.Manager.PersonaSkillProcessingData!.entityUID);
        Assert.True(battle.Linstock.activeSkillArr[0].IsCooltimeConditionSatisfy());
        battle.Pilot.Run(5);
        AssertFightGoesOn(battle);
    }

    [Fact]
    public void An_aimed_skill_strikes_whoever_stands_in_its_area_when_it_lands()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        var hero = battle.Linstock;
        battle.Pilot.RunUntil(() => battle.Manager.EntityList.Count(unit => !unit.IsHero && unit.col.Enabled) >= 2);
        var foes = battle.Manager.EntityList.FindAll(unit => !unit.IsHero && unit.col.Enabled);
        var (lit, unlit) = (foes[0], foes[1]);
        var (onLine, offLine) = (hero.Position + Vector3.UnitZ * 11, hero.Position + new Vector3(5, 0, 11));
        (lit.Object.Position, unlit.Object.Position) = (onLine, offLine);
        battle.ReadySkills();

        var aim = new PersonaSkillAim(hero);
        aim.Turn(Vector3.UnitZ);
        Assert.True(lit.Look.Figure.Aura > 0 && unlit.Look.Figure.Aura == 0);
        Assert.True(aim.Cast());

        battle.Pilot.RunUntil(() =>
        {
            (lit.Object.Position, unlit.Object.Position) = (offLine, onLine);
            return !lit.IsAlive || !unlit.IsAlive;
        });

        Assert.Equal((true, false), (lit.IsAlive, unlit.IsAlive));
    }

    [Fact]
    public void Every_hero_and_persona_has_its_card_its_aim_its_cut_in_and_its_victory()
    {
        for (var (index, count) = (0, 1); index < count; index++)
        {
            using var battle = new WatchedBattle(ThreeAbreast, squad: Pair(index));
            count = Math.Max(Tables.HeroBasicTable.Values.Count, Tables.PersonaBasicTable.Values.Count);
            battle.ReadySkills();

            battle.Pilot.Press(battle.Pilot.Reach("trs_touchable"));
            battle.Pilot.Run(0.5f);
            battle.Pilot.Release();
            battle.Pilot.WaitFor("txt_PersonaSkillName");
            battle.End(win: true);
            battle.Pilot.WaitFor("battle_result");
        }

        // Asked for only once the battle has loaded the tables.
        static IEnumerable<ExpectedSquads.Member> Pair(int index)
        {
            var (heroes, personas) = (Tables.HeroBasicTable.Values.ToList(), Tables.PersonaBasicTable.Values.ToList());
            yield return new(heroes[index % heroes.Count].actor_id, personas[index % personas.Count].actor_id, 0);
        }
    }

    [Fact]
    public void The_back_key_puts_an_aimed_skill_back_instead_of_pausing()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();

        battle.Pilot.Press(battle.Pilot.Reach(Card));
        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.Release();
        battle.Pilot.Run(1);

        AssertFightGoesOn(battle);
        Assert.True(battle.Linstock.activeSkillArr[0].IsCooltimeConditionSatisfy());
    }

    [Fact]
    public void A_skill_that_is_dragged_while_another_window_comes_in_front_is_put_back()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();

        battle.Pilot.Press(battle.Pilot.Reach(Card));
        battle.Pilot.MoveTo(Vector2.Zero);
        battle.Pilot.Frames(2);
        InputState.Current.HasFocus = false;
        battle.Pilot.Release();
        battle.Pilot.Run(1);

        AssertFightGoesOn(battle);
        Assert.True(battle.Linstock.activeSkillArr[0].IsCooltimeConditionSatisfy());
    }

    [Fact]
    public void An_aim_that_a_lesson_waits_for_cannot_be_put_back()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        Sight.Find(Card)!.InParents<GridItem_BattleHeroCell>()!.tutorialTimeStop = true;

        battle.Pilot.Strike(Key.D2);
        battle.Pilot.Strike(Key.Escape);
        InputState.Current.SetButton(PointerButton.Secondary, true);
        battle.Pilot.Run(10);

        Assert.NotNull(Sight.Find("trs_aim"));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void A_ready_card_that_is_pressed_before_or_right_after_another_persona_comes_next(bool isBefore, bool isDragged)
    {
        using var battle = new WatchedBattle();
        var (pilot, manager) = (battle.Pilot, battle.Manager);
        battle.ReadySkills();
        var first = manager.HeroBySlotList[2]!;
        first.OnStartBlockPersonaSkill();
        pilot.Strike(Key.D1);

        if (!isBefore)
        {
            first.OnEndBlockPersonaSkill();
            pilot.RunUntil(() => manager.PersonaSkillProcessingData is not null);
            pilot.RunUntil(() => manager.PersonaSkillProcessingData is null);
        }

        pilot.Press(pilot.Reach(Card));
        Assert.Equal((isBefore, !isBefore), (manager.HasQueuedPersonaSkillUse(), manager.IsPersonaSkillProcessing));

        if (!isDragged)
            pilot.Release();

        pilot.MoveTo(Vector2.Zero);
        first.OnEndBlockPersonaSkill();
        pilot.WaitFor("trs_aim", seconds: 8);

        if (!isDragged)
            pilot.Press(Vector2.Zero);

        pilot.Release();
        pilot.RunUntil(() => manager.PersonaSkillProcessingData?.entityUID == battle.Linstock.uid, seconds: 2);
    }

    [Fact]
    public void A_card_that_was_let_go_behind_the_tactics_does_not_cast_at_once_when_its_number_is_struck()
    {
        using var battle = new WatchedBattle();
        var pilot = battle.Pilot;
        battle.ReadySkills();
        battle.Linstock.activeSkillArr[0].remainingCoolTime = 9;

        pilot.Press(pilot.Reach(Card));
        pilot.Strike(Key.T);
        pilot.MoveTo(Vector2.Zero);
        pilot.Release();
        pilot.Strike(Key.Escape);

        battle.ReadySkills();
        pilot.Strike(Key.D2);
        pilot.Run(1);
        Assert.NotNull(Sight.Find("trs_aim"));
    }

    [Fact]
    public void Numbers_struck_while_another_persona_has_the_stage_are_kept_for_after_it()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        battle.Pilot.Strike(Key.D2);
        battle.Pilot.Strike(Key.Space);
        battle.Pilot.WaitFor("txt_PersonaSkillName");

        battle.Pilot.Strike(Key.D3);
        Assert.Null(Sight.Find("trs_aim"));

        battle.Pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is { } use && use.entityUID != battle.Linstock.uid
            || Sight.Find("trs_aim") != null, seconds: 10);
    }

    [Fact]
    public void A_card_that_waits_for_another_persona_is_forgotten_if_that_one_ends_the_wave()
    {
        using var battle = new WatchedBattle();
        var (pilot, manager) = (battle.Pilot, battle.Manager);
        battle.ReadySkills();
        pilot.Strike(Key.D1);
        pilot.RunUntil(() => manager.PersonaSkillProcessingData is not null);
        pilot.Strike(Key.D2);

        foreach (var foe in manager.TotalEnemyList.ToList())
        {
            foe.CurrentHP = 0;
            foe.DoAfterGroupOperationProcess();
        }

        pilot.RunUntil(() => manager.WaveNumber == 2);
        pilot.Run(1);
        Assert.Null(Sight.Find("trs_aim"));
    }

    [Theory]
    [InlineData(Key.D1, true)]
    [InlineData(Key.D2, false)]
    public void Between_two_waves_the_squad_can_be_healed_but_no_skill_is_wasted_on_nobody(Key card, bool isOfUse)
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();

        foreach (var foe in battle.Manager.TotalEnemyList.ToList())
        {
            foe.CurrentHP = 0;
            foe.DoAfterGroupOperationProcess();
        }

        battle.Pilot.Run(0.3f);
        battle.Pilot.Strike(card);
        Assert.Equal((1, isOfUse), (battle.Manager.WaveNumber, Time.BattlePause.IsPaused || battle.Manager.IsPersonaSkillProcessing));

        battle.Pilot.RunUntil(() => battle.Manager.WaveNumber == 2);
        battle.Pilot.Run(1);
        battle.Pilot.Strike(Key.D2);
        Assert.NotNull(Sight.Find("trs_aim"));
    }

    /// <param name="shown">Clockwise from up in the picture, in degrees.</param>
    [Theory]
    [InlineData("Down", "Left", 0.5f, 235)]
    [InlineData("Left", "Right", 2, 90)]
    [InlineData("Right", "Left Right", 1, 90)]
    [InlineData("Up", "S D", 2, 135)]
    [InlineData("Up", "S D", 2, 135, true)]
    public void Held_arrows_turn_the_skill_the_shorter_way_towards_their_side_of_the_picture(
        string first, string then, float seconds, float shown, bool hasPad = false)
    {
        using var battle = new WatchedBattle();

        if (hasPad)
            battle.Pilot.Tap("tgl_dpad");

        battle.ReadySkills();
        battle.Pilot.Strike(Key.D2);
        Hold(first, 2);
        Hold(then, seconds);
        battle.Pilot.Strike(Key.Space);

        var side = Angles.Direction(shown);
        var wanted = CameraManager.Instance.StickToField(new Vector2(side.X, side.Z));
        Assert.InRange(Angles.Between(battle.Manager.PersonaSkillProcessingData!.dir, wanted), 0, 5);

        void Hold(string names, float duration)
        {
            var keys = names.Split(' ').Select(Enum.Parse<Key>).ToList();
            keys.ForEach(key => InputState.Current.SetKey(key, true));
            battle.Pilot.Run(duration);
            keys.ForEach(key => InputState.Current.SetKey(key, false));
        }
    }

    [Fact]
    public void A_hero_that_cannot_call_just_now_does_so_when_it_can()
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();

        battle.Pilot.Strike(Key.D2);
        battle.Linstock.OnStartBlockPersonaSkill();
        battle.Pilot.Strike(Key.D2);
        Assert.Equal((true, false), (battle.Manager.HasQueuedPersonaSkillUse(), Time.BattlePause.IsPaused));

        battle.Pilot.Strike(Key.D1);
        Assert.Null(Sight.Find("trs_aim"));

        battle.Linstock.OnEndBlockPersonaSkill();
        battle.Pilot.WaitFor("txt_PersonaSkillName");
    }

    [Theory]
    [InlineData("cooling")]
    [InlineData("fallen")]
    [InlineData("paused")]
    public void A_card_that_is_not_ready_aims_nothing(string reason)
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();

        switch (reason)
        {
            case "cooling": battle.Linstock.activeSkillArr[0].remainingCoolTime = 5; break;
            case "fallen": battle.Linstock.CurrentHP = 0; break;
            default: battle.Pilot.Strike(Key.Escape); break;
        }

        battle.Pilot.Strike(Key.D2);
        Assert.False(Time.BattlePause.IsPaused || battle.Manager.IsPersonaSkillProcessing);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void Space_means_the_skill_whose_number_was_struck_and_pauses_only_later(float cooling)
    {
        using var battle = new WatchedBattle();
        battle.ReadySkills();
        var knellby = battle.Manager.HeroBySlotList[1]!;
        knellby.activeSkillArr[0].remainingCoolTime = cooling;
        knellby.OnStartBlockPersonaSkill();

        battle.Pilot.Strike(Key.D3);
        battle.Pilot.Strike(Key.Space);
        Assert.Equal((cooling == 0, 1), (battle.Manager.HasQueuedPersonaSkillUse(), Time.Scale));

        battle.Pilot.Run(1.2f);
        battle.Pilot.Strike(Key.Space);
        Assert.Equal(0, Time.Scale);
    }

    [Fact]
    public void Space_pauses_whatever_Tab_has_framed()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();

        battle.Pilot.Strike(Key.Tab);
        battle.Pilot.Strike(Key.Space);
        Assert.NotNull(UiManager.Instance.GetPopup<Popup_BattlePause>());
    }

    [Fact]
    public void A_lesson_can_show_an_aim_and_wait_for_the_real_one_while_it_holds_the_battle()
    {
        using var battle = new WatchedBattle();
        var (pilot, card) = (battle.Pilot, Battle_Main.Instance!.TutorialHeroCell);
        var events = new List<string>();
        card.OnPersonaClickedObservable.Subscribe(_ => events.Add("clicked"));
        card.OnPersonaSkillUsedObservable.Subscribe(_ => events.Add("used"));
        battle.ReadySkills();

        CustomTimeManager.Instance.PushGlobalPause();
        (card.tutorialCaptureFirstClick, card.tutorialTimeStop) = (true, true);
        pilot.Tap("trs_touchable#1");
        Assert.Equal((CameraMode.SkillIndicator, null), (CameraManager.Instance.currentMode, Sight.Find("trs_aim")));

        card.tutorialCaptureFirstClick = false;
        pilot.Press(pilot.Reach("trs_touchable#1"));
        pilot.Run(10);
        Assert.Equal(["clicked"], events);

        pilot.Release();
        CustomTimeManager.Instance.PopGlobalPause();
        pilot.Run(6);
        Assert.Equal(["clicked", "used"], events);
        Assert.False(card.Entity.activeSkillArr[0].IsCooltimeConditionSatisfy());
        AssertFightGoesOn(battle);
    }

    [Fact]
    public void Nobody_who_fights_is_ever_soft_and_an_aim_sharpens_all_of_the_field()
    {
        using var battle = new WatchedBattle(auto: true);
        battle.Pilot.AfterFrame = () => Assert.All(battle.Manager.EntityList.Where(unit => unit.IsAlive), unit =>
            Assert.InRange(Camera.Main!.View.Project(unit.Position).Z, float.NegativeInfinity, StageLook.Current.SharpUntil));

        battle.ReadySkills();
        battle.Pilot.Run(20);
        Assert.InRange(StageLook.Current.SharpUntil, 10, 60);

        var aim = new PersonaSkillAim(battle.Linstock);
        battle.Pilot.Frames();
        Assert.Equal(float.PositiveInfinity, StageLook.Current.SharpUntil);

        aim.Cancel();
        battle.Pilot.Run(2);
        Assert.InRange(StageLook.Current.SharpUntil, 10, 60);
    }

    private static void AssertFightGoesOn(WatchedBattle battle)
    {
        Assert.Equal((false, 1), (Time.BattlePause.IsPaused, Time.Scale));
        Assert.NotEqual(CameraMode.SkillIndicator, CameraManager.Instance.currentMode);
        Assert.All(Sight.All("griditem_battleherocell"), card => Assert.InRange(card.Get<UiGroup>()!.Alpha, 0.99f, 1));
        battle.Pilot.Reach("btn_pause");
    }
}
