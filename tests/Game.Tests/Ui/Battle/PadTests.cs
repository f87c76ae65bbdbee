using Engine.Hosting;
using Kav.Battle.Scene;
using Kav.Ui.Battle;

namespace Game.Tests.Ui.Battle;

public sealed class PadTests
{
    [Theory]
    [InlineData("", -1, 0)]
    [InlineData("btn_RIGHT", -1, 1)]
    [InlineData("btn_DOWN btn_DOWN", -1, 2)]
    [InlineData("btn_RIGHT btn_RIGHT btn_RIGHT", -1, 0)]
    [InlineData("btn_LEFT", -1, 2)]
    [InlineData("btn_RIGHT", 1, 2)]
    [InlineData("btn_UP", 0, 2)]
    public void The_arrows_go_round_the_heroes_who_are_ready(string arrows, int cooling, int chosen)
    {
        using var battle = InPadMode();
        var heroes = new[] { 2, 0, 3, 1, 4 }.Select(slot => battle.Manager.HeroBySlotList[slot]).Where(hero => hero != null).ToList();
        heroes.ElementAtOrDefault(cooling)?.activeSkillArr[0].remainingCoolTime = 10;

        foreach (var arrow in arrows.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            battle.Pilot.Tap(arrow);

        battle.Pilot.Tap("btn_persona");
        battle.Pilot.WaitFor("txt_aimSkill");
        Assert.Equal(heroes[chosen]!.activeSkillArr[0].Row.name, WatchedBattle.Texts("txt_aimSkill").Single());
    }

    [Fact]
    public void A_number_key_aims_that_cards_skill_and_casts_it()
    {
        using var battle = InPadMode();

        battle.Pilot.Strike(Key.D2);
        battle.Pilot.WaitFor("btn_personaFire");
        battle.Pilot.Strike(Key.D2);

        Assert.Equal(battle.Linstock.uid, battle.Manager.PersonaSkillProcessingData?.entityUID);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("key")]
    public void The_skill_keeps_its_direction_when_the_pad_is_let_go(string ending)
    {
        using var battle = InPadMode();
        var pilot = battle.Pilot;
        pilot.Strike(Key.Right);
        pilot.Strike(Key.Space);
        pilot.Drag("Touchable", new Vector2(-300, 300), rest: 0.1f);

        if (ending == "button")
            pilot.Tap("btn_personaFire");
        else
            pilot.Strike(Key.Space);

        pilot.RunUntil(() => battle.Manager.PersonaSkillProcessingData is not null, seconds: 0.1f);
        var upLeftInPicture = Angles.Direction(CameraLerpData.Diagonal.yRot - 45);
        Assert.InRange(Angles.Between(battle.Manager.PersonaSkillProcessingData!.dir, upLeftInPicture), 0, 2);

        pilot.Run(5);
        Assert.False(Time.BattlePause.IsPaused);
        pilot.Reach("btn_persona");
    }

    [Fact]
    public void Skills_that_cast_themselves_do_not_keep_the_aim_button_from_hiding()
    {
        using var battle = InPadMode();

        for (var cast = 0; cast < 3; cast++)
            Battle_Main.Instance!.HideExceptHeroCellRecover();

        battle.Pilot.Tap("btn_persona");
        Assert.Null(Sight.Find("btn_persona"));

        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.Reach("btn_persona");
        Assert.Null(Sight.Find("btn_personaFire"));
    }

    [Fact]
    public void The_mode_is_kept_for_the_next_battle()
    {
        using var battle = InPadMode();
        battle.End(win: false);
        battle.Pilot.WaitFor("trs_RetryBtn");
        CSceneModel.Current.SetNextScene(SceneType.Battle, WatchedBattle.ConfigOf(BreadRiot));
        battle.WaitForScene(SceneType.Battle);

        battle.Pilot.WaitFor("trs_APad");
        Assert.Null(Sight.Find("trs_touchable"));
    }

    [Theory]
    [InlineData(0.2f, 1, "good")]
    [InlineData(0.2f, 0.2f, "bad")]
    public void Back_from_the_pad_a_card_shows_at_once_how_its_hero_is(float before, float after, string color)
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        HurtTo(before);
        battle.Pilot.Tap("tgl_dpad");
        HurtTo(after);
        battle.Pilot.Tap("tgl_dpad");
        battle.Pilot.Run(0.2f);

        Assert.All(Sight.All("trs_heroesDeck/sp_normalHeroHPGage"), bar => Assert.Equal(Theme.Current.Color(color), bar.Get<Image>()!.Color));

        void HurtTo(float share)
        {
            battle.Manager.HeroList.ForEach(hero => hero.CurrentHP = (int)(hero.MaxHP * share));
            battle.Pilot.Frames(2);
        }
    }

    private static WatchedBattle InPadMode()
    {
        var battle = new WatchedBattle();
        battle.Pilot.Tap("tgl_dpad");
        battle.ReadySkills();
        return battle;
    }
}
