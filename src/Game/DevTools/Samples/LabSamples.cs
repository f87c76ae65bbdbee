using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.DevTools.Samples;

/// <summary>Players for the lab to be tried with.</summary>
public static class LabPlayers
{
    private const int StagesWon = 8;
    private const int Recruits = 5;
    private const int RecruitLevel = 4;
    private const int Plenty = 60;

    /// <summary>
    /// Past the guides, with a whole squad, free heroes and personas, spare gear of every kind, and something of all stores.
    /// </summary>
    public static void Stock()
    {
        var user = CUserInfo.Instance;

        OfflineSession.WinUpTo(OfflineSession.OrdinaryStage(StagesWon - 1));
        SkipGuides();

        while (user.LeftBehind is { } hero)
        {
            var persona = user.UserPersonas.First(persona => persona.HeroIdx == CUserInfo.NoHero);

            OfflineSession.SendAtOnce(new CApplyMountPersonaProtocolParameter
            {
                hero_idx = hero.HeroIdx, persona_idx = persona.PersonaIdx, is_mount = true,
            });
        }

        OfflineSession.Cheat(server =>
        {
            var items = Tables.ItemData2Table.Values.ToLookup(item => (ITEM_PROPERTY_TYPE)item.item_type);

            foreach (var hero in Tables.HeroBasicTable.Keys.Where(id => server.SelectUserHeroByHeroId(id) is null).Take(Recruits))
                server.InsertUserHero(hero, RecruitLevel);

            foreach (var id in Tables.PersonaBasicTable.Keys.Where(id => server.SelectUserPersonaByPersonaId(id) is null).Take(Recruits))
                server.AddUserPersona(id, RecruitLevel);

            foreach (var gear in items[ITEM_PROPERTY_TYPE.GEARS].Where(item => item is { level: 1, grade: <= ITEM_GRADE_TYPE.EPIC }))
                server.AddUserHeroGear(gear.id);

            server.Grant(items[ITEM_PROPERTY_TYPE.ETC].Where(item => item.category == ITEM_MOUNT_CATEGORY_TYPE.NONE)
                .Select(item => MockChangedResource.Material(item.id, Plenty)));

            server.Grant(new(Minerals, 120_000), new(DNAs, 2_400), new(SkillBooks, 400));
        });
    }

    /// <summary>Has the day's gift taken and every place visited, so that nothing covers the screens.</summary>
    public static void SkipGuides()
    {
        OfflineSession.SendAtOnce(new CAttendanceProtocolParameter());

        foreach (var seen in Enum.GetValues<CONTENT_BASE_TYPE>().Where(place => place != CONTENT_BASE_TYPE.NONE))
            CollectionSample.Visited(seen);
    }
}

/// <summary>A sample that stocks the player, enters the lab from the lobby, and then opens something in it.</summary>
internal abstract class LabSample(string key, ACTOR_TYPE actor, Action<LabPage>? then = null) : IScreenSample
{
    public string Key => key;

    public async Task Open()
    {
        LabPlayers.Stock();
        CSceneModel.Current.SetNextScene(
            SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lab, entryContent = ContentType.Lobby, actor = actor });
        await CSceneModel.Current.Switching;
        then?.Invoke(Panel_Lab_Main.Current!.Page!);
    }

    protected static Panel_SoulDive OpenSoulDive(LabPage page) => UiManager.Instance.OpenPanel<Panel_SoulDive>(
        new Data_PanelSoulDive { actor = ACTOR_TYPE.HERO, actor_index = page.CurrentActorIdx });
}

/// <summary>The lobby of a player who has won what the first squad can win, and has never been to the lab.</summary>
internal sealed class StuckLobbySample : IScreenSample
{
    private const int StagesWon = 5;

    public string Key => "lobby_stuck";

    public Task Open()
    {
        OfflineSession.WinUpTo(OfflineSession.OrdinaryStage(StagesWon - 1));
        OfflineSession.SendAtOnce(new CAttendanceProtocolParameter());
        return LobbySample.Enter();
    }
}

internal sealed class LabMainSample() : LabSample("panel_lab_main", ACTOR_TYPE.HERO);

internal sealed class LabHeroSample() : LabSample("panel_lab_hero", ACTOR_TYPE.HERO, page => page.ChangeTab(LAB_CATEGORY.GEARS));

internal sealed class LabCargoSample() : LabSample("panel_lab_cargo", ACTOR_TYPE.HERO, page =>
    UiManager.Instance.OpenPanel<Panel_Lab_Cargo>(
        new Data_PanelLabCargo { heroVO = CUserInfo.Instance.GetUserHero(page.CurrentActorIdx)! }));

internal sealed class LabPersonaSample() : LabSample("panel_lab_persona", ACTOR_TYPE.PERSONA);

internal sealed class SkillInfoSample() : LabSample("piece_skill_info", ACTOR_TYPE.PERSONA, page => page.ChangeTab(LAB_CATEGORY.SKILL));

internal sealed class LabStatDetailSample() : LabSample("panel_lab_statdetail", ACTOR_TYPE.HERO, page =>
    page.ActiveStatDetailToggle = true);

internal sealed class PersonaGearInfoSample() : LabSample("panel_personagearinfo", ACTOR_TYPE.PERSONA, page =>
    UiManager.Instance.OpenPanel<Panel_PersonaGearInfo>(new Data_PanelPersonaGearInfo { persona_idx = page.CurrentActorIdx }));

internal sealed class ActorListSample() : LabSample("panel_lab_actorlist", ACTOR_TYPE.HERO, page => Panel_Lab_ActorList.Open(
    new Data_PanelLabActorList { parent_panel = CConstants.BelowHudPanelTag.LabHeroDetail, actor_idx = page.CurrentActorIdx }));

internal sealed class SoulDiveSample() : LabSample("panel_souldive", ACTOR_TYPE.HERO, page => OpenSoulDive(page));

internal sealed class SoulDiveStatDetailSample() : LabSample("panel_souldivestatdetail", ACTOR_TYPE.HERO, page =>
{
    var dive = OpenSoulDive(page);

    UiManager.Instance.OpenPanel<Panel_SoulDiveStatDetail>(new Data_PanelSoulDiveStatDetail
    {
        heroIdx = dive.HeroIdx,
        soulDivedPersonaIdx = dive.PersonaIdx,
        personaIdx = LabOrder.Personas().Last().PersonaIdx,
    });
});

internal sealed class ZodiacInfoSample() : ScreenSample("piece_zodiacinfo", () => Piece_ZodiacInfo.Open(ZODIAC_TYPE.SAGITTARIUS));

internal sealed class SynergySample() : ScreenSample("piece_souldivesynergy", () => Piece_SoulDiveSynergy.Open(
    CUserInfo.Instance.UserPersonas.First(), SYNERGY_POP_TYPE.CHANGE, ZODIAC_TYPE.LEO, ZODIAC_TYPE.PISCES,
    new ButtonInfo(Words.Of("LAB_COMMON_BUTTON_CHECK"))));

internal sealed class LabShellSample() : ScreenSample("panel_lab", () => UiManager.Instance.OpenPanel<Panel_Lab>());

internal sealed class LabNewShellSample() : ScreenSample("panel_labnew", () => UiManager.Instance.OpenPanel<Panel_LabNew>());
