using Engine.Audio;
using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.Looks;
using Kav.Sound;

namespace Game.Tests.Battle.Units;

public sealed class ClipEventTests
{
    [Fact]
    public void The_plain_form_has_a_header_quoted_json_and_may_leave_columns_out()
    {
        var file = EventFile.Parse(
            """
            clip,func,time,param
            attack0,EVFX,0.25,"{""strObj"":""fx/hit"",""count"":3}",ignored
            attack0,EDE
            attack0

            never,EDE,1,
            """,
            isCompressed: false);

        foreach (var events in new[] { file.Events, EventFile.Parse(file.ToText()).Events })
        {
            Assert.Equal([("EVFX", 0.25f), ("EDE", 0)], events.Select(each => (each.Func, each.Time)));
            Assert.True(events[0].Param is EffectEventInfo { strObj: "fx/hit", count: 3 });
        }
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(0.1f, 0, 0)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 3, 2)]
    public void An_effect_lasts_for_its_life_and_one_without_a_life_at_a_clips_start_is_made_once_and_kept(float time, float life, int left)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var due = EventFile.Event("idle", time, new EffectEventInfo { strObj = "fx/buff", fLife = life });
        ring.Run(2);
        var before = Shown();

        ring.Hero.ce.CallEventFunc(due);
        ring.Hero.ce.CallEventFunc(due);
        ring.Run(2);

        Assert.Equal(left, Shown() - before);

        static int Shown() => VisibleWorld.Current.Visuals.Count(visual => visual is Effect);
    }

    [Theory]
    [InlineData(EEffectTransformType.LOCAL_STATIC, 0, 10)]
    [InlineData(EEffectTransformType.FOLLOW_TRANSFORM, 3, 100)]
    [InlineData(EEffectTransformType.FOLLOW_ONLY_POSITION, 3, 30)]
    public void An_effect_stays_where_it_was_made_turns_with_its_model_or_spins_beside_it(EEffectTransformType type, float x, float yaw)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var hero = ring.Hero.Object;
        (hero.Position, hero.Yaw) = (new Vector3(0, 0, 10), 0);
        var place = new EC_Transform { eTT = type, vT = Vector3.UnitZ * 3, vR = Vector3.UnitY * 10 };
        var known = SceneManager.Current.FindAll<EffectController>();

        ring.Hero.ce.CallEventFunc(EventFile.Event("idle", 0.1f, new EffectEventInfo { strObj = "fx/buff", ecT = place }));
        var effect = Assert.Single(SceneManager.Current.FindAll<EffectController>().Except(known)).Object;
        hero.Yaw = 90;
        ring.Run(Time.StepSeconds);

        Assert.Equal((x, yaw), (MathF.Round(effect.Position.X, 2), MathF.Round(effect.Yaw, 1)));
    }

    [Fact]
    public void A_blow_that_is_due_as_another_state_begins_still_lands()
    {
        using var ring = new Sparring("linstock");
        var hero = ring.Hero;
        ring.Dummy(1, 20);
        ring.RunUntil(() => BlowIn() is > 0 and < 0.01f);
        var before = ring.Battle.Blows;

        hero.animator.CrossFade("Calling", 0.1f);
        ring.Run(Time.StepSeconds);

        Assert.NotEqual(before, ring.Battle.Blows);

        float BlowIn() => hero.animator is { Next: null, Current: { } state }
            && hero.ce.GetAnimationClipInfo(state.Motion.Name)?.eventInfo.FirstOrDefault(due => due.Func == "EHIT") is { } hit
                ? hit.Time - state.Time : float.PositiveInfinity;
    }

    [Fact]
    public void A_dodged_blow_is_heard_as_a_miss_alone()
    {
        using var ring = new Sparring("linstock");
        SoundManager.Place();
        ring.Dummy(1, 20);
        var (before, dodges) = (ring.Battle.Blows, 0);

        ring.Run(40, () =>
        {
            var blows = ring.Battle.Blows;

            if (blows.Dodged > before.Dodged && blows.Struck == before.Struck)
            {
                dodges++;
                Assert.Equal(["hit.miss"], AudioSystem.Current.Playing.Where(HasJustStruck).Select(sound => sound.Clip!.Name));
            }

            before = blows;
        });

        Assert.True(dodges > 0);

        static bool HasJustStruck(AudioSource sound) =>
            sound.Time < 1.5f * Time.StepSeconds && sound.Clip!.Name.StartsWith("hit.", StringComparison.Ordinal);
    }

    [Fact]
    public void Those_who_come_with_a_boss_are_unseen_until_its_entrance_is_over_and_are_traced_like_all()
    {
        using var ring = new Sparring(
            ["linstock"], [new() { monster_id = Gloamling, boss_spawn = true, pos_z = 30 }, new() { monster_id = Gloamling, pos_z = 34 }]);
        ring.Battle.TracesUnits = true;
        ring.RunUntil(() => CameraManager.Instance.currentMode == CameraMode.BossEntrance);
        ring.Run(1);

        Assert.Equal(3, ring.Battle.EntityList.Count);
        Assert.All(ring.Battle.EntityList, unit => Assert.Equal(unit.isBoss, unit.Look.Figure.Visible));

        ring.Run(BattleTimings.BossEntrance);
        Assert.All(ring.Battle.EntityList, unit => Assert.True(unit is { Look.Figure.Visible: true, Trace: not null }));
    }

    [Fact]
    public void No_order_hangs_over_a_hero_who_is_off_the_picture()
    {
        using var ring = new Sparring("linstock");
        ring.Hero.SetStrategyPosition(ring.Hero.Position + Vector3.UnitZ * 30);
        Assert.NotEmpty(Orders());

        ring.Battle.PlayBossEntrance(ring.Dummy(0, 20)).Forget();
        ring.Run(0.5f);
        Assert.Empty(Orders());

        ring.Run(BattleTimings.BossEntrance);
        Assert.NotEmpty(Orders());

        IEnumerable<EffectController> Orders() => SceneManager.Current.FindAll<EffectController>()
            .Where(effect => effect.Visible && Vector3.Distance(effect.Object.Position.Flat(), ring.Hero.Position.Flat()) < 0.1f);
    }

    [Fact]
    public void Winners_turn_to_the_player_and_cheer_while_their_units_stay_as_they_are()
    {
        using var ring = new Sparring("linstock", "knellby").HoldHeroes();
        var facing = ring.Heroes.ConvertAll(hero => hero.Object.Yaw);

        ring.Battle.Cheer().Forget();
        ring.Run(1);

        Assert.Equal(facing, ring.Heroes.ConvertAll(hero => hero.Object.Yaw));
        Assert.All(ring.Heroes, hero =>
        {
            var toPlayer = (CameraManager.Instance.MainCamera.Object.Position - hero.Position).Flat().Normalized();
            Assert.Equal("win", hero.Look.Figure.Clip?.Name);
            Assert.True(Vector3.Dot(hero.Look.Figure.Object.Forward, toPlayer) > 0.8f);
        });
    }

    [Fact]
    public void A_battle_needs_no_stage_and_leaves_no_darkness_behind()
    {
        using var loop = new GameLoop();
        Tables.LoadPackaged();
        var model = Tables.CampaignStageBattleMapTable15.Require(BreadRiot);
        var map = new CampaignStageBattleMap15Data
        {
            stage_id = BattleField.NoStage, map_id = model.map_id, map_collider = 1, hero_slot_data = model.hero_slot_data,
        };
        SceneManager.Current.Load("Trial", LoadMode.Single, static () => { });
        var play = new BattleField(
            CBattleSceneConfig.CreateWithTutorial_2(), map, [new() { monster_id = Gloamling, monster_lv = 1, pos_z = 16 }]).Play();

        for (var step = 0; step < 3000 && !play.IsCompleted; step++)
            loop.Tick(Time.StepSeconds);

        Assert.True(play.IsCompletedSuccessfully);

        StageLook.Current.DarkLayer = 0.8f;
        SceneManager.Current.Load("Lobby", LoadMode.Single, static () => { });
        loop.Tick(Time.StepSeconds);
        Assert.Equal(0, StageLook.Current.DarkLayer);
    }
}
