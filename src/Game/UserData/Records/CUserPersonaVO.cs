using Kav.Battle.Rules;

namespace Kav.UserData;

/// <summary>A persona of the player's.</summary>
public sealed class CUserPersonaVO
{
    public long PersonaIdx;
    public int PersonaId;
    public int PersonaGearId;
    public long HeroIdx = CUserInfo.NoHero;
    public int Level;
    public int Pieces;
    public int Zodiac;

    /// <summary>The sign before the last change, while that can be taken back.</summary>
    public int ZodiacBack;

    public bool IsZodiacChanged;

    /// <summary>What the link to its hero makes of attack, defence, health, healing, accuracy and evasion, in ten-thousandths.</summary>
    public int[] SynergyBuff = new int[Synergy.StatCount];

    /// <exception cref="KeyNotFoundException">The tables do not know it.</exception>
    public ActorBasicTableData PersonaData => ActorData ?? throw new KeyNotFoundException($"위인 {PersonaId}가 테이블에 존재하지 않습니다.");

    public ActorBasicTableData? ActorData => Tables.PersonaBasicTable[PersonaId]
        ?? MissingRow.Note<ActorBasicTableData>($"PersonaBasicTable 에 위인Id : {PersonaId} 데이터가 없습니다.");

    public ELEMENT_TYPE_12 Element => ActorData?.element ?? default;

    public int MaxLevel => Tables.ConfigTable12.Data.persona_max_level;

    public bool IsMaxLevel => Level >= MaxLevel;

    public CUserPersonaSkillVO[] PersonaSkills => CUserInfo.Instance.GetUserPersonaSkillsByPersonaIdx(PersonaIdx);

    public CUserPersonaGearVO? PersonaGear => CUserInfo.Instance.GetUserPersonaGearByPersonaIdx(PersonaIdx);

    public int GetPower() => CombatPowerUtil.GetByPersonaIdx(PersonaIdx);
}

/// <summary>A skill of a persona. Each level is a row of its own, so the skill id changes as it grows.</summary>
public sealed class CUserPersonaSkillVO
{
    public long PskillIdx;
    public int PskillId;
    public int GroupId;
    public long PersonaIdx;
    public int Level;

    public int MaxLevel => (Tables.SkillDataBasicTable.Values.LastOrDefault(skill => skill.group_id == GroupId)
        ?? MissingRow.Note<SkillDataBasicTableData>($"SkillDataBasicTable 에 그룹 Id : {GroupId} 데이터가 없습니다."))?.level ?? 0;

    public bool IsMaxLevel => MaxLevel == Level;
}
