namespace Kav.UserData;

public sealed partial class CUserInfo
{
    public ObservableList<CUserPersonaVO> UserPersonas => Personas.Items;
    public Observable<CUserPersonaVO> ObserveUpdateUserPersona => Personas.Updated;
    public Observable<CUserPersonaVO> ObserveUpdateUserPersonaAndResources => Personas.Updated;

    public ObservableList<CUserPersonaSkillVO> UserPersonaSkills => PersonaSkills.Items;
    public Observable<CUserPersonaSkillVO> ObserveUpdateUserPersonaSkill => PersonaSkills.Updated;

    public ObservableList<CUserPersonaGearVO> UserPersonaGears => PersonaGears.Items;
    public Observable<CUserPersonaGearVO> ObserveUpdateUserPersonaGear => PersonaGears.Updated;

    internal OwnedCollection<CUserPersonaVO> Personas { get; } = new(persona => persona.PersonaIdx);
    internal OwnedCollection<CUserPersonaSkillVO> PersonaSkills { get; } = new(skill => skill.PskillIdx);
    internal OwnedCollection<CUserPersonaGearVO> PersonaGears { get; } = new(gear => gear.PgearIdx);

    public void AddUserPersona(CUserPersonaVO persona) => UserPersonas.Add(persona);
    public void RemoveUserPersona(CUserPersonaVO persona) => UserPersonas.Remove(persona);
    public bool HasUserPersona(long personaIdx) => Personas.Has(personaIdx);
    public CUserPersonaVO? GetUserPersona(long personaIdx) => Personas.Find(personaIdx);
    public CUserPersonaVO? GetUserPersonaByHeroIdx(long heroIdx) => Personas.Find(persona => persona.HeroIdx, heroIdx);

    /// <summary>Whether the persona with this table id is aboard.</summary>
    public bool HasPersona(int personaId) => UserPersonas.Any(persona => persona.PersonaId == personaId);

    public void AddUserPersonaSkill(CUserPersonaSkillVO skill) => UserPersonaSkills.Add(skill);
    public void AddOrUpdateUserPersonaSkill(CUserPersonaSkillVO skill) => PersonaSkills.AddOrUpdate(skill);
    public CUserPersonaSkillVO? GetUserPersonaSkill(long pskillIdx) => PersonaSkills.Find(pskillIdx);
    public CUserPersonaSkillVO? GetUserPersonaSkillBySkillId(long pskillId) => PersonaSkills.Find(skill => skill.PskillId, pskillId);

    public CUserPersonaSkillVO[] GetUserPersonaSkillsByPersonaIdx(long personaIdx) =>
        [.. UserPersonaSkills.Where(skill => skill.PersonaIdx == personaIdx)];

    public void AddUserPersonaGear(CUserPersonaGearVO gear) => UserPersonaGears.Add(gear);
    public void AddOrUpdateUserPersonaGear(CUserPersonaGearVO gear) => PersonaGears.AddOrUpdate(gear);
    public CUserPersonaGearVO? GetUserPersonaGearByPersonaIdx(long personaIdx) => PersonaGears.Find(gear => gear.PersonaIdx, personaIdx);
}
