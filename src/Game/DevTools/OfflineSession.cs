using Kav.Features.Campaign;
using Kav.MockServer;

namespace Kav.DevTools;

/// <summary>A logged-in offline player within one call, for starts that leave out the title screen, and for tests.</summary>
public static class OfflineSession
{
    /// <summary>Loads the tables and takes up the save in the data folder, or makes a new player.</summary>
    public static CUserInfo LogIn(bool skipTutorial = true)
    {
        Tables.LoadPackaged();
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;
        SendAtOnce(new CLoginProtocolParameter { userid = "developer" });

        var tutorialEnd = Tables.ConfigTable12.Data.tutorial_clear_check_stage_id;

        if (skipTutorial && MockCommonServer.Instance.SelectUserClearedStage(tutorialEnd) is null)
            SendAtOnce(new CSkipTutorialProtocolParameter());

        SendAtOnce(new CGetUserInfoProtocolParameter());
        return CUserInfo.Instance;
    }

    /// <summary>Changes the server's records past the rules, saves them, and has the client read them anew.</summary>
    public static void Cheat(Action<MockCommonServer> change)
    {
        change(MockCommonServer.Instance);
        MockCommonServer.Instance.Database.Commit();
        SendAtOnce(new CGetUserInfoProtocolParameter());
    }

    /// <summary>Wins every stage up to and including this one with all stars; adventures are left out.</summary>
    public static void WinUpTo(int stageId) => Win(stage => stage.stage_id <= stageId);

    /// <summary>Wins all these stages with all stars; adventures are left out.</summary>
    public static void Win(Func<CampaignStage13Data, bool> isWon) => Cheat(server =>
    {
        foreach (var stage in Tables.CampaignStageTable13.Values.Where(isWon).Select(stage => stage.stage_id).Order())
        {
            if (!CCampaignUtils.IsAdventure(stage))
                server.EndBattle(new()
                {
                    stage_id = stage,
                    clear_lv = Limits.MostStars,
                    result = CReportEndBattleProtocolParameter.Win,
                });
        }
    });

    /// <summary>Gives the player heroes, each with a persona of its own, until they have so many.</summary>
    public static void Recruit(int heroes) => Cheat(server =>
    {
        var level = server.Heroes.Max(hero => hero.level);
        var newHeroes = Tables.HeroBasicTable.Keys.Where(id => server.SelectUserHeroByHeroId(id) is null);
        var newPersonas = Tables.PersonaBasicTable.Keys.Where(id => server.SelectUserPersonaByPersonaId(id) is null);

        foreach (var (hero, persona) in newHeroes.Zip(newPersonas).Take(heroes - server.Heroes.Count()).ToList())
            server.AddUserPersona(persona, level, server.InsertUserHero(hero, level));
    });

    /// <summary>The id of the stage with a number such as "1-7".</summary>
    public static int StageNumbered(string number) => Tables.CampaignStageTable13.Values.First(stage => stage.title3 == number).stage_id;

    /// <summary>The id of an ordinary stage by its place among those, from 0; adventures and special stages do not count.</summary>
    public static int OrdinaryStage(int index) => Tables.CampaignStageTable13.Values
        .Where(stage => stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE && !CCampaignUtils.IsAdventure(stage.stage_id))
        .ElementAt(index).stage_id;

    /// <summary>A request that is answered without waiting for a frame.</summary>
    /// <exception cref="InvalidOperationException">It was refused.</exception>
    public static TResponse SendAtOnce<TResponse>(IProtocolParameter<TResponse> request) where TResponse : IProtocolResponse
    {
        var network = CGameNetwork.Instance;
        network.OfflineRoad.AnswersAtOnce = true;
        var sending = network.SendForCode(request);
        network.OfflineRoad.AnswersAtOnce = false;

        var reply = sending.IsCompleted ? sending.GetAwaiter().GetResult() : null;
        return reply is { has_error: false }
            ? reply
            : throw new InvalidOperationException($"{request.GetType().Name} failed: {reply?.rsp_msg}");
    }
}
