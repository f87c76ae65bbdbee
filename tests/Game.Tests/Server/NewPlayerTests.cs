using Kav;
using Kav.DevTools;

namespace Game.Tests.Server;

public sealed class NewPlayerTests
{
    [Fact]
    public void A_new_player_has_the_starting_squad_linked_and_is_saved_at_once()
    {
        using var game = new HeadlessGame(skipTutorial: false);
        var config = Tables.ConfigTable12.Data;

        Assert.Equal(10001, game.User.Useridx);
        Assert.Equal(config.init_minerals, game.User.Minerals.CurrentValue);
        Assert.Equal(config.init_stage_id, game.User.CurrentStageId);
        Assert.Equal(Tables.InitHeroTable12.Values.Select(row => row.hero_id), game.User.UserHeroes.Select(hero => hero.HeroId));
        Assert.All(game.User.UserHeroes, hero => Assert.True(hero.HasPersona));
        Assert.All(game.User.UserPersonas, persona => Assert.True(persona is { PersonaGear: not null, PersonaSkills.Length: > 0 }));
        Assert.All(game.User.UserHeroGears, gear => Assert.NotEmpty(gear.MainOption));
        Assert.Equal(config.init_hero_formation, game.User.GetUserFormation(game.User.CurrentFormationIdx)!.HeroesIdx);
        Assert.Equal(10, game.User.ContentStatInfoList.Count);
        Assert.True(File.Exists(game.SavePath));
    }

    [Fact]
    public void Who_leaves_in_the_tutorial_begins_it_again_but_keeps_what_was_won()
    {
        using var game = new HeadlessGame(skipTutorial: false);
        var stages = Tables.ConfigTable12.Data.tutorial_stage_list;

        game.Server.RestartsUnfinishedTutorial = true;
        game.Win(stages[0]);
        game.Win(stages[1], stars: 2);
        OfflineSession.LogIn(skipTutorial: false);
        Assert.Equal((stages[0], 5), (game.User.CurrentStageId, game.User.Stars.CurrentValue));

        // Nothing is paid twice, whether the stages are won again or skipped.
        var minerals = game.User.Minerals.CurrentValue;
        game.Win(stages[0]);
        Assert.Equal((minerals, 5), (game.User.Minerals.CurrentValue, game.User.Stars.CurrentValue));

        game.Send(new CSkipTutorialProtocolParameter());
        OfflineSession.LogIn(skipTutorial: false);
        Assert.Equal(stages, game.User.UserClearedStages.Select(stage => stage.StageId));
        Assert.Equal(9, game.User.Stars.CurrentValue);
    }

    [Fact]
    public void A_new_account_keeps_nothing_of_the_former_one_but_a_copy_of_its_file()
    {
        using var game = new HeadlessGame();
        var fresh = ModelText.Of(game.User, withSigns: false);
        OfflineSession.WinUpTo(18100103);
        var former = File.ReadAllText(game.SavePath);

        game.Send(new CLoginProtocolParameter { is_new = true });
        game.Send(new CSkipTutorialProtocolParameter());
        game.Send(new CGetUserInfoProtocolParameter());

        Assert.Equal(fresh, ModelText.Of(game.User, withSigns: false));
        Assert.Equal(former, File.ReadAllText(game.SavePath + ".previous"));
    }
}
