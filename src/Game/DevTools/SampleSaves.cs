using Kav.App;
using Kav.DevTools.Battles;
using Kav.MockServer;
using Kav.MockServer.Records;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.DevTools;

/// <summary>How far a sample save has come.</summary>
public enum SampleSave
{
    /// <summary>Right after the tutorial.</summary>
    Early,

    /// <summary>Half of the planets won, with the squad that their last stage expects.</summary>
    Middle,

    /// <summary>Every stage won, and the whole cast aboard at the highest level.</summary>
    Late,
}

/// <summary>Makes saves for tours and developers by playing through the offline server, so that they follow the content.</summary>
public static class SampleSaves
{
    private const long PursePerLevel = 2000;

    /// <summary>Writes the save into the data folder, with the prologue seen and the terms accepted.</summary>
    /// <param name="change">Has the last word on what the player owns.</param>
    public static void Write(SampleSave save, Action<MockCommonServer>? change = null)
    {
        Tables.LoadPackaged();
        var server = new MockCommonServer(new(DataFolder.Current.PathOf(MockDatabase.USERREPOSITORY_FILENAME)), Time.Source, new Dice(1));

        server.InitUserInfo(isNew: true);
        server.SkipTutorial();

        if (save != SampleSave.Early)
            Play(server, isWhole: save == SampleSave.Late);

        change?.Invoke(server);
        server.Database.Commit();
        (Preferences.UserAgreement, UIPrologueView.IsPrologueSeen) = (true, true);
    }

    private static void Play(MockCommonServer server, bool isWhole)
    {
        var planets = Tables.CampaignSpaceTable13.Keys.Order().Take(Tables.CampaignSpaceTable13.Count / (isWhole ? 1 : 2)).ToList();
        var stages = Tables.CampaignStageTable13.Values.Where(stage => planets.Contains(stage.space_id)).OrderBy(stage => stage.stage_id);

        foreach (var stage in stages)
            Win(server, stage.stage_id);

        var expected = ExpectedSquads.Load();
        var level = isWhole ? Tables.ConfigTable12.Data.hero_max_level : stages.Max(stage => expected.ByStage[stage.stage_id].Level);

        if (isWhole)
        {
            server.Grant(Tables.HeroBasicTable.Keys.Select(id => new MockChangedResource(Hero, 1, id)));
            server.Grant(Tables.PersonaBasicTable.Keys.Select(id => new MockChangedResource(PersonaPieces, 1, id)));
        }

        Grow(server, expected, level);
        server.Grant(new(Minerals, PursePerLevel * level), new(DNAs, PursePerLevel), new(SkillBooks, level), new(SpecialPieces, PursePerLevel));

        foreach (var content in server.Records.userContentStatRepository.Values)
            content.is_opened = content.is_exposed = true;
    }

    private static void Win(MockCommonServer server, int stageId)
    {
        var finish = Tables.CampaignAdvStageTable13.FindByStageId(stageId)
            .FirstOrDefault(node => node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH);

        server.EndBattle(new()
        {
            stage_id = finish?.adv_stage_id ?? stageId,
            clear_lv = finish is null ? Limits.MostStars : 0,
            result = CReportEndBattleProtocolParameter.Win,
        });
    }

    // Levels are set, not bought: what they cost would only have to be given first.
    private static void Grow(MockCommonServer server, ExpectedSquads expected, int level)
    {
        var (growth, squad) = (expected.GrowthByLevel[level - 1], new long[Limits.SquadSize]);

        foreach (var member in expected.Members)
        {
            var hero = server.SelectUserHeroByHeroId(member.HeroId) ?? server.InsertUserHero(member.HeroId);
            var persona = server.SelectUserPersonaByPersonaId(member.PersonaId) ?? server.AddUserPersona(member.PersonaId);

            server.ApplyMountUserPersona(persona, hero);
            Equip(server, hero, growth);
            squad[member.Slot] = hero.hero_idx;
        }

        server.Heroes.ForAll(hero => hero.level = level);
        server.Personas.ForAll(persona => persona.level = growth.PersonaLevel);
        server.PersonaSkills.ForAll(skill => RaiseSkill(skill, growth.PersonaSkillLevel));
        server.UpdateScanLevel();
        server.ApplyFormation(server.User.current_formation_idx, squad, 0);
    }

    // Passive skills have no second level.
    private static void RaiseSkill(MockUserPersonaSkill skill, int level)
    {
        if (Tables.SkillDataBasicTable.Values.FirstOrDefault(row => row.group_id == skill.group_id && row.level == level) is { } raised)
            (skill.level, skill.pskill_id) = (level, raised.id);
    }

    private static void Equip(MockCommonServer server, MockUserHero hero, ExpectedSquads.Growth growth) =>
        server.ApplyMountUserHeroGear(
            hero.hero_idx, [.. growth.GearIds().Select(id => server.AddUserHeroGear(id, growth.GearLevel).hgear_idx)], isMount: true);
}

internal sealed record SaveOption() : StartOption("save", "early|middle|late", "Begins with a sample save, unless there is a save already.")
{
    public override void Apply(Launch launch, string value)
    {
        if (!Enum.TryParse<SampleSave>(value, ignoreCase: true, out var save) || !Enum.IsDefined(save))
            throw new FormatException($"--save needs early, middle or late, not '{value}'.");

        launch.Prepare += () =>
        {
            if (!MockCommonServer.Instance.Database.ExistUserInfoToFile)
                SampleSaves.Write(save);
        };
    }
}
