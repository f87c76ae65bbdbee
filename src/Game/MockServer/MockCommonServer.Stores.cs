using Kav.MockServer.Records;
using Kav.ScanRules;

namespace Kav.MockServer;

// Finding and making what the player owns. Asking by index for something that is not there refuses the request.
public sealed partial class MockCommonServer
{
    public IEnumerable<MockUserHero> Heroes => Records.userHeroRepository.Values;
    public IEnumerable<MockUserHeroGear> HeroGears => Records.userHeroGearRepository.Values;
    public IEnumerable<MockUserPersona> Personas => Records.userPersonaRepository.Values;
    public IEnumerable<MockUserPersonaSkill> PersonaSkills => Records.userPersonaSkillRepository.Values;
    public IEnumerable<MockUserPersonaGear> PersonaGears => Records.userPersonaGearRepository.Values;
    public IEnumerable<MockUserMaterialItem> MaterialItems => Records.userMaterialItemRepository.Values.Where(item => item.quantity > 0);
    public MockUserFormation CurrentFormation => Records.userFormationRepository[User.current_formation_idx];

    public MockUserHero SelectUserHero(long heroIdx) => Owned(Records.userHeroRepository, heroIdx);
    public MockUserHeroGear SelectUserHeroGear(long hgearIdx) => Owned(Records.userHeroGearRepository, hgearIdx);
    public MockUserPersona SelectUserPersona(long personaIdx) => Owned(Records.userPersonaRepository, personaIdx);
    public MockUserPersonaSkill SelectUserPersonaSkill(long pskillIdx) => Owned(Records.userPersonaSkillRepository, pskillIdx);
    public MockUserPersonaGear SelectUserPersonaGear(long pgearIdx) => Owned(Records.userPersonaGearRepository, pgearIdx);

    public MockUserHero? SelectUserHeroByHeroId(int heroId) => Heroes.FirstOrDefault(hero => hero.hero_id == heroId);
    public MockUserPersona? SelectUserPersonaByHeroIdx(long heroIdx) => Personas.FirstOrDefault(persona => persona.hero_idx == heroIdx);
    public MockUserPersona? SelectUserPersonaByPersonaId(int personaId) =>
        Personas.FirstOrDefault(persona => persona.persona_id == personaId);
    public MockUserScanner? SelectUserScanner(int scanId) => Records.userScannerRepository.GetValueOrDefault(scanId);

    public MockUserClearedStage? SelectUserClearedStage(int stageId) =>
        Records.userClearedStageRepository.Find(stage => stage.stage_id == stageId);

    public MockUserHero InsertUserHero(int heroId, int level = 1)
    {
        var hero = new MockUserHero
        {
            hero_idx = Records.lastUserHeroIdx++,
            useridx = User.useridx,
            hero_id = heroId,
            name = Tables.HeroBasicTable.Require(heroId).name,
            level = level,
            zodiac = DrawZodiac(),
        };

        return Records.userHeroRepository[hero.hero_idx] = hero;
    }

    public MockUserHeroGear AddUserHeroGear(int hgearId, int level = 1)
    {
        var item = Tables.ItemData2Table.Require(hgearId);

        var gear = new MockUserHeroGear
        {
            hgear_idx = Records.lastUserHeroGearIdx++,
            useridx = User.useridx,
            hgear_id = hgearId,
            group_id = item.group_id,
            hero_idx = CUserInfo.NoHero,
            category = (int)item.category,
            level = level,
            main_opts = MainOptionsOf(hgearId),
        };

        return Records.userHeroGearRepository[gear.hgear_idx] = gear;
    }

    /// <summary>A new persona, with the skills and the gear that belong to it.</summary>
    public MockUserPersona AddUserPersona(int personaId, int level = 1, MockUserHero? hero = null)
    {
        var persona = new MockUserPersona
        {
            persona_idx = Records.lastUserPersonaIdx++,
            useridx = User.useridx,
            persona_id = personaId,
            level = level,
            zodiac = DrawZodiac(),
        };

        Link(persona, hero);
        CompletePersona(persona);
        return Records.userPersonaRepository[persona.persona_idx] = persona;
    }

    /// <summary>Gives a persona the first level of each of its skills and gears that it lacks.</summary>
    private void CompletePersona(MockUserPersona persona)
    {
        var row = Tables.PersonaBasicTable.Require(persona.persona_id);

        foreach (var skill in row.active_skill.Concat(row.passive_skill).Select(id => Tables.SkillDataBasicTable.Require(id)))
        {
            if (!PersonaSkills.Any(owned => owned.persona_idx == persona.persona_idx && owned.group_id == skill.group_id))
                AddUserPersonaSkill(persona, skill);
        }

        foreach (var item in row.equip_item.Select(id => Tables.ItemData2Table.Require(id)))
        {
            if (!PersonaGears.Any(owned => owned.persona_idx == persona.persona_idx && owned.group_id == item.group_id))
                AddUserPersonaGear(persona, item);
        }
    }

    private void AddUserPersonaSkill(MockUserPersona persona, SkillDataBasicTableData skill)
    {
        var index = Records.lastUserPersonaSkillIdx++;

        Records.userPersonaSkillRepository.Add(index, new()
        {
            pskill_idx = index,
            useridx = User.useridx,
            pskill_id = skill.id,
            group_id = skill.group_id,
            persona_idx = persona.persona_idx,
            level = 1,
        });
    }

    private void AddUserPersonaGear(MockUserPersona persona, ItemData2TableData item)
    {
        var index = Records.lastUserPersonaGearIdx++;

        Records.userPersonaGearRepository.Add(index, new()
        {
            pgear_idx = index,
            useridx = User.useridx,
            pgear_id = item.id,
            group_id = item.group_id,
            persona_idx = persona.persona_idx,
            grade = 1,
        });
    }

    private MockUserFormation InsertUserFormation(long formationIdx)
    {
        Records.lastUserFormationIdx = Math.Max(Records.lastUserFormationIdx, formationIdx + 1);
        return Records.userFormationRepository[formationIdx] = new() { formation_idx = formationIdx, useridx = User.useridx };
    }

    /// <summary>The scanner's record; a new one is shown on the map but not yet open.</summary>
    public MockUserScanner InsertUserScanner(int scanId) => Records.userScannerRepository[scanId] =
        SelectUserScanner(scanId) ?? new() { scan_id = scanId, is_new = true, is_enabled = (int)CScanConstans.ScannerStatus.UNOPEN };

    private int DrawZodiac() => dice.Range(1, Synergy.SignCount + 1);

    private static MockFunctionFactor[] MainOptionsOf(int hgearId) =>
    [
        .. Tables.ItemStatOperation2Table.FindByParentId(hgearId)
            .Select(line => new MockFunctionFactor { key = line.function_factor, value = line.function_value }),
    ];

    private static T Owned<T>(OrderedDictionary<long, T> records, long index) =>
        records.TryGetValue(index, out var record) ? record : throw new MockRefusalException(Refusals.NotOwned);

    /// <summary>The one record of a kind that is kept in a list, made when it is first asked for.</summary>
    private static T Only<T>(List<T> records, Func<T> make)
    {
        if (records.Count == 0)
            records.Add(make());

        return records[0];
    }
}
