using Engine.Graphics;
using Game.Tests.Battle.Units;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Game.Tests.Battle.Scene;

public sealed class FieldTests
{
    private static BattleAreaRestriction Area => BattleAreaRestriction.Instance;

    [Fact]
    public void Nothing_is_sent_beyond_the_walls_and_a_wish_ends_a_metre_before_them()
    {
        using var ring = new Sparring("linstock");
        Area.InitWithStageType(2);
        ring.Run(0.1f);
        var (start, beyond) = (new Vector3(0, 0, 10), new Vector3(20, 0, 10));

        Assert.Equal((true, false), (Area.IsInsideArea(start), Area.IsInsideArea(beyond)));
        Assert.Equal(14, Area.WallRayCast(start, Vector3.UnitX).X, 0.01f);
        Assert.Equal(12, Area.GetAdjustedPosFromStart(start, beyond, 2).X, 0.01f);
        Assert.Equal(new Vector3(15, 3, 55), Area.GetAdjustedInsideRect(new Vector3(40, 3, 80)));

        var step = Area.GetAdjustedPosDelta(new Vector3(14.5f, 0, -4.75f), new Vector3(3, 0, -2));
        Assert.Equal(new Vector3(0.5f, 0, -0.25f), step);
        Assert.Equal(new Vector3(-3, 0, 2), Area.GetAdjustedPosDelta(start, new Vector3(-3, 0, 2)));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(20, 14)]
    public void Whoever_is_pressed_against_a_wall_can_be_sent_away_from_it_but_not_through_it(float wish, float sentTo)
    {
        using var ring = new Sparring("linstock");
        Area.InitWithStageType(2);
        ring.Run(0.1f);

        Assert.Equal(sentTo, Area.GetAdjustedPosFromStart(new Vector3(14.3f, 0, 10), new Vector3(wish, 0, 10), 0).X, 0.02f);
    }

    [Theory]
    [InlineData(14.3f)]
    [InlineData(13.55f)]
    public void Whoever_stands_at_a_wall_can_be_sent_along_it_however_far_out_the_wish_lies(float x)
    {
        using var ring = new Sparring("linstock");
        Area.InitWithStageType(2);
        ring.Run(0.1f);

        Assert.InRange(Area.GetAdjustedPosFromStart(new Vector3(x, 0, 10), new Vector3(17, 0, 20), 0).Z, 19.9f, 20);
    }

    [Fact]
    public void A_stage_may_bring_its_own_camera_and_its_own_light()
    {
        using var ring = new Sparring("linstock");
        var (battles, stage) = (CameraManager.Instance.MainCamera, new SceneObject("Stage", active: false));
        var own = stage.Add<Camera>();
        stage.Add<CameraBaseChanger>();
        stage.Add(new StageRenderSetting { ambientLight = Color.Black, fog = false });

        stage.SetActive(true);
        Assert.Same(own, Camera.Main);
        Assert.Equal((false, Color.Black, 0f), (battles.Object.ActiveSelf, StageLook.Current.Ambient, StageLook.Current.Fog?.W));

        stage.Destroy();
        ring.Run(0.1f);
        Assert.Same(battles, Camera.Main);
    }

    [Fact]
    public void While_a_skill_is_being_chosen_time_crawls_and_no_hero_uses_one()
    {
        using var ring = new Sparring("linstock");
        ring.Foe(0, 2);
        ring.Hero.activeSkillArr[0].remainingCoolTime = 0;
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);

        ring.Battle.PauseTimerForActiveSkill();
        ring.Run(20);
        Assert.Equal((0.05f, false), (Time.Scale, ring.Battle.IsPersonaSkillProcessing));

        ring.Battle.ResumeTimer();
        ring.RunUntil(() => ring.Battle.IsPersonaSkillProcessing, patience: 3);
    }

    [Theory]
    [InlineData("Aria", "heroes/aria", "heroes/aria/Models/Aria", "heroes/aria/Data/EventHIT.csv")]
    [InlineData("Aria@Summer", "heroes/aria@summer", "heroes/aria/Models/Aria@Summer", "heroes/aria/Data/_Summer/EventHIT.csv")]
    public void A_variant_has_a_model_and_events_of_its_own_in_the_home_of_its_hero(string name, string label, string model, string hits)
    {
        var address = AddressableKey.GetCharacterAddress(EntityType.Hero, name);

        Assert.Equal((label, model, "heroes/aria/Data/Data", hits), (address.label, address.modelKey, address.dataKey, address.eventHitKey));
    }
}
