using System.Diagnostics.CodeAnalysis;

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
    public void RemoveUserPersonaAt(long personaIdx) => Personas.Remove(personaIdx);
    public void UpdateUserPersona(CUserPersonaVO persona) => Personas.Update(persona);
    public void UpdateUserPersonaAndResources(CUserPersonaVO persona) => Personas.UpdateSilently(persona);
    public void AddOrUpdateUserPersona(CUserPersonaVO persona) => Personas.AddOrUpdate(persona);
    public bool HasUserPersona(long personaIdx) => Personas.Has(personaIdx);
    public CUserPersonaVO? GetUserPersona(long personaIdx) => Personas.Find(personaIdx);
    public CUserPersonaVO? GetUserPersonaByHeroIdx(long heroIdx) => Personas.Find(persona => persona.HeroIdx, heroIdx);

    public bool TryGetUserPersona(long personaIdx, [NotNullWhen(true)] out CUserPersonaVO? persona) =>
        Personas.TryGet(personaIdx, out persona);

    public bool TryGetUserPersonaByHeroIdx(long heroIdx, [NotNullWhen(true)] out CUserPersonaVO? persona) =>
        (persona = GetUserPersonaByHeroIdx(heroIdx)) is not null;

    public void AddUserPersonaSkill(CUserPersonaSkillVO skill) => UserPersonaSkills.Add(skill);
    public void RemoveUserPersonaSkill(CUserPersonaSkillVO skill) => UserPersonaSkills.Remove(skill);
    public void UpdateUserPersonaSkill(CUserPersonaSkillVO skill) => PersonaSkills.Update(skill);
    public void AddOrUpdateUserPersonaSkill(CUserPersonaSkillVO skill) => PersonaSkills.AddOrUpdate(skill);
    public bool HasUserPersonaSkill(long pskillIdx) => PersonaSkills.Has(pskillIdx);
    public CUserPersonaSkillVO? GetUserPersonaSkill(long pskillIdx) => PersonaSkills.Find(pskillIdx);
    public CUserPersonaSkillVO? GetUserPersonaSkillBySkillId(long pskillId) => PersonaSkills.Find(skill => skill.PskillId, pskillId);

    public CUserPersonaSkillVO[] GetUserPersonaSkillsByPersonaIdx(long personaIdx) =>
        [.. UserPersonaSkills.Where(skill => skill.PersonaIdx == personaIdx)];

    public bool TryGetUserPersonaSkill(long pskillIdx, [NotNullWhen(true)] out CUserPersonaSkillVO? skill) =>
        PersonaSkills.TryGet(pskillIdx, out skill);

    public void AddUserPersonaGear(CUserPersonaGearVO gear) => UserPersonaGears.Add(gear);
    public void RemoveUserPersonaGear(CUserPersonaGearVO gear) => UserPersonaGears.Remove(gear);
    public void UpdateUserPersonaGear(CUserPersonaGearVO gear) => PersonaGears.Update(gear);
    public void AddOrUpdateUserPersonaGear(CUserPersonaGearVO gear) => PersonaGears.AddOrUpdate(gear);
    public bool HasUserPersonaGear(long pgearIdx) => PersonaGears.Has(pgearIdx);
    public CUserPersonaGearVO? GetUserPersonaGear(long pgearIdx) => PersonaGears.Find(pgearIdx);
    public CUserPersonaGearVO? GetUserPersonaGearByGearId(long pgearId) => PersonaGears.Find(gear => gear.PgearId, pgearId);
    public CUserPersonaGearVO? GetUserPersonaGearByPersonaIdx(long personaIdx) => PersonaGears.Find(gear => gear.PersonaIdx, personaIdx);

    public bool TryGetUserPersonaGear(long pgearIdx, [NotNullWhen(true)] out CUserPersonaGearVO? gear) =>
        PersonaGears.TryGet(pgearIdx, out gear);
}
