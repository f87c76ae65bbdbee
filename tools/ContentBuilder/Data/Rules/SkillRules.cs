using System.Text.Json;
using Kav.Battle.Rules;
using Judgement = Kav.Data.SKILL_DATA_OPERATION_JUDGEMENT_TYPE;
using Operation = Kav.Data.SKILL_DATA_OPERATION_TYPE;

namespace ContentBuilder.Data.Rules;

/// <summary>Skills, effects, projectiles and ground objects that the battle can build and carry out.</summary>
internal sealed class SkillRules : TableRules
{
    protected override void Check()
    {
        var skillOperations = Operations("skill");
        var effectOperations = Operations("effect");
        var groundOperations = Operations("ground_object");
        var projectileOperations = Operations("projectile");

        foreach (var skill in Rows<SkillDataBasicTableData>())
            CheckSkill(skill, [.. OperationsOf(skill, skillOperations[skill.id])]);

        foreach (var levels in Rows<SkillDataBasicTableData>().GroupBy(skill => skill.group_id))
            RequireCounting(levels, skill => skill.level, "A skill's levels");

        foreach (var effect in Rows<SkillEffectBasicTableData>())
        {
            OperationsOf(effect, effectOperations[effect.id]);
            CheckEffect(effect);
        }

        foreach (var ground in Rows<SkillGroundObjectBasicTableData>())
        {
            RequireArea(ground, ground.collision_unit, ground.collision_scale);
            Require(OperationsOf(ground, groundOperations[ground.id]).All(x => x.operation is Operation.direct or Operation.effect),
                ground, "A ground object can neither shoot nor place others.");
        }

        foreach (var projectile in Rows<SkillProjectileBasicTableData>())
            OperationsOf(projectile, projectileOperations[projectile.id]);
    }

    private ILookup<int, SingleOperationTableData> Operations(string owner)
    {
        var operations = Rows<SingleOperationTableData>($"{owner}_operation");

        foreach (var operation in operations)
        {
            var key = operation.operation_key;

            if (operation.operation == Operation.direct)
                CheckFactor(operation, inEffect: owner == "effect");
            else
                RequireRow(operation, $"{operation.operation}_basic", int.TryParse(key, out var id) ? id : key);
        }

        return operations.ToLookup(operation => operation.parent_id);
    }

    private IEnumerable<SingleOperationTableData> OperationsOf(object owner, IEnumerable<SingleOperationTableData> operations)
    {
        Require(operations.Any(), owner, "It does nothing: it needs at least one operation.");
        return operations;
    }

    private void CheckFactor(SingleOperationTableData operation, bool inEffect)
    {
        var name = operation.operation_key;

        if (!RequireRow(operation, "function_factor", name) || !Enum.TryParse<FunctionFactorType>(name, out var factor))
            return;

        Require(factor is not (FunctionFactorType.skill_damage_int or FunctionFactorType.skill_heal_power_int),
            operation, $"By itself {factor} always comes to 1; use the factor that is a rate.");
        Require(inEffect || factor is >= FunctionFactorType.skill_damage_int and < FunctionFactorType.effect_stun,
            operation, $"Only an effect can take {factor} back, so nothing else may give it.");
    }

    private void CheckSkill(SkillDataBasicTableData skill, SingleOperationTableData[] operations)
    {
        Require(skill.target is >= SKILL_DATA_TARGET_TYPE.self and <= SKILL_DATA_TARGET_TYPE.party_target,
            skill, "A skill aims at its user, an enemy or an ally.");

        if (skill.usable_condition == SKILL_DATA_USABLE_CONDITION_TYPE.conditional)
            RequireRow(skill, "usable_condition", skill.usable_condition_id);

        foreach (var start in operations.Where(operation => operation.judgement == Judgement.skill_start))
        {
            Require(start is { target: SKILL_DATA_OPERATION_TARGET_TYPE.self, operation: not Operation.projectile },
                start, "What happens at a skill's start can only touch its user.");
        }

        foreach (var hit in operations.Where(operation => operation.judgement == Judgement.skill_hit_event).GroupBy(x => x.hit_index))
            Require(hit.DistinctBy(x => x.operation == Operation.projectile).Count() == 1, skill, "A hit that shoots can do nothing else.");

        var isPersonas = skill is { category: SKILL_DATA_CATEGORY_TYPE.persona_skill, skill: SKILL_DATA_TYPE.Active };

        if (isPersonas || skill.is_monster_indicator || skill.indicator != SKILL_DATA_AREA_TYPE.none)
            RequireArea(skill, skill.indicator, skill.indicator_scale);

        if (isPersonas)
            CheckPersonaSkill(skill, operations);

        if (skill.skill == SKILL_DATA_TYPE.Active)
        {
            foreach (var effect in Named<SkillEffectBasicTableData>(operations, Operation.effect, row => row.id))
                Require(effect.duration > 0, effect, "An effect of a skill that is used needs a time, or it never ends.");
        }
    }

    private void CheckPersonaSkill(SkillDataBasicTableData skill, SingleOperationTableData[] operations)
    {
        Require(skill.id == skill.group_id + skill.level, skill, "The levels of a persona's skill have ids that follow each other.");

        foreach (var ground in Named<SkillGroundObjectBasicTableData>(operations, Operation.ground_object, row => row.id))
        {
            Require(ground.spawn_target is SKILL_GROUND_OBJECT_PLACE_TYPE.CasterPosition or SKILL_GROUND_OBJECT_PLACE_TYPE.CasterRandom,
                ground, "A persona's skill has a direction but no target, so it cannot place anything on one.");
        }
    }

    private void CheckEffect(SkillEffectBasicTableData effect)
    {
        Require(effect.same_group != 0, effect, "Effects of same_group 0 would all replace each other.");

        var seen = new HashSet<int> { effect.id };

        for (var next = effect.max_stack_change_effect_id; next != 0 && RequireRow(effect, "effect_basic", next);)
        {
            if (!Require(seen.Add(next), effect, "At full stacks its effects turn into each other in a circle."))
                return;

            next = Rows<SkillEffectBasicTableData>().First(other => other.id == next).max_stack_change_effect_id;
        }
    }

    private IEnumerable<T> Named<T>(SingleOperationTableData[] operations, Operation kind, Func<T, int> idOf) => operations
        .Where(operation => operation.operation == kind)
        .SelectMany(operation => Rows<T>().Where(row => $"{idOf(row)}" == operation.operation_key));

    private void RequireArea(object row, SKILL_DATA_AREA_TYPE shape, string scale)
    {
        if (!Require(shape != SKILL_DATA_AREA_TYPE.none, row, "It needs an area to show and to hit."))
            return;

        try
        {
            var area = HitEventInfo.CreateFromJson(shape, scale);
            Require(area.radius1 > 0 && (area.radius2 > 0 || shape == SKILL_DATA_AREA_TYPE.circle),
                row, $"The area '{scale}' has no size.");
        }
        catch (JsonException)
        {
            Require(false, row, $"The area '{scale}' cannot be read.");
        }
    }
}
