using Kav.Battle.Rules;

namespace Kav.Battle.Units;

// What a unit can do, and which of it is ready.
public sealed partial class CharacterEntity
{
    private readonly Dictionary<string, RuntimeSkill> mapStateNameToRuntimeSkillDic = [];
    private readonly List<RuntimeSkill> coolBasedNormalSkillWaitingList = [];
    private readonly List<RuntimeSkill> coolBasedNormalSkillAvailableList = [];
    private RuntimeSkill[] _allSkills = [];
    private int _nextInSequence;

    /// <summary>The normal attacks that follow each other in turn.</summary>
    public RuntimeSkill[] seqNormalSkillArr { get; private set; } = [];

    /// <summary>The normal attacks that each have a cooldown. They are used only by units without a sequence.</summary>
    public RuntimeSkill[] coolBasedNormalSkillArr { get; private set; } = [];

    public RuntimeSkill[] autoSkillArr { get; private set; } = [];

    /// <summary>The unit's own passive skills, then its persona's.</summary>
    public RuntimeSkill[] passiveSkillList { get; private set; } = [];

    /// <summary>The persona's one skill, if there is a persona.</summary>
    public RuntimeSkill[] activeSkillArr { get; private set; } = [];

    public RuntimeSkill? GetUsableHighPriorityActiveSkill()
    {
        if (seqNormalSkillArr.Length > 0)
            return seqNormalSkillArr[_nextInSequence];

        return coolBasedNormalSkillAvailableList.Count > 0 ? coolBasedNormalSkillAvailableList[0] : null;
    }

    /// <summary>Tells the unit's skills of something that their conditions may count. A persona's passives do not listen.</summary>
    public void UsableConditionData_Increment(USABLE_CONDITION_TYPE type)
    {
        foreach (var skill in _allSkills)
        {
            if (skill is not { IsPersonaSkill: true, IsPassiveSkill: true })
                skill.UsableConditionData_Increment(type);
        }
    }

    private void SetSkill()
    {
        mapStateNameToRuntimeSkillDic.Clear();
        var attacks = new List<RuntimeSkill>();
        (autoSkillArr, activeSkillArr) = ([], []);

        foreach (var move in SkillMove.AllOf(baseDataContainer))
        {
            ai.Teach(move);

            if (move.State == UnitParameters.AutoSkill)
                autoSkillArr = [Learn(move, isPersonas: false)];
            else
                attacks.Add(Learn(move, isPersonas: false));
        }

        if (personaDataContainer is not null)
            activeSkillArr = [.. SkillMove.AllOf(personaDataContainer).Select(move => Learn(move, isPersonas: true))];

        seqNormalSkillArr = [.. attacks.Where(skill => skill.Row.default_skill == SKILL_DATA_DEFAULT_SKILL_TYPE.default1)];
        coolBasedNormalSkillArr = [.. attacks.Except(seqNormalSkillArr)];
        passiveSkillList = [.. Passives(baseDataContainer, isPersonas: false), .. Passives(personaDataContainer, isPersonas: true)];
        _allSkills = [.. attacks, .. autoSkillArr, .. activeSkillArr, .. passiveSkillList];

        _nextInSequence = 0;
        coolBasedNormalSkillAvailableList.Clear();
        coolBasedNormalSkillWaitingList.Clear();
        coolBasedNormalSkillWaitingList.AddRange(coolBasedNormalSkillArr);

        foreach (var skill in autoSkillArr.Concat(activeSkillArr))
            skill.ResetAllConditions();
    }

    private RuntimeSkill Learn(SkillMove move, bool isPersonas)
    {
        var skill = new RuntimeSkill(this, move.Skill) { animatorTriggerName = move.State, IsPersonaSkill = isPersonas };
        mapStateNameToRuntimeSkillDic.Add(move.State, skill);
        return skill;
    }

    private IEnumerable<RuntimeSkill> Passives(ActorBasicDataContainer? actor, bool isPersonas) =>
        (actor?.passiveSkillDataArr ?? []).Select(data => new RuntimeSkill(this, data) { IsPersonaSkill = isPersonas });

    private void DecreaseCoolTimeSkills()
    {
        if (!IsAlive)
            return;

        foreach (var skill in _allSkills)
            skill.DecreaseCooltime(Time.StepSeconds);

        for (var index = 0; index < coolBasedNormalSkillWaitingList.Count; index++)
        {
            if (!coolBasedNormalSkillWaitingList[index].IsCooltimeConditionSatisfy())
                continue;

            coolBasedNormalSkillAvailableList.Add(coolBasedNormalSkillWaitingList[index]);
            coolBasedNormalSkillWaitingList.RemoveAt(index--);
        }
    }

    /// <summary>Moves on to the next normal attack, if this was one.</summary>
    private void Spend(RuntimeSkill skill)
    {
        if (seqNormalSkillArr.Length > 0 && skill == seqNormalSkillArr[_nextInSequence])
            _nextInSequence = (_nextInSequence + 1) % seqNormalSkillArr.Length;
        else if (coolBasedNormalSkillAvailableList.Remove(skill))
            coolBasedNormalSkillWaitingList.Add(skill);
        else
            return;

        UsableConditionData_Increment(USABLE_CONDITION_TYPE.normalattack_count);
    }
}
