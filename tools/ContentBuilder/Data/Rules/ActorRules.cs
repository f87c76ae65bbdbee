using ContentBuilder.Data.Cast;
using Kav.Battle.Rules;

namespace ContentBuilder.Data.Rules;

/// <summary>What a hero, a persona or a monster needs in order to enter a battle.</summary>
internal sealed class ActorRules : TableRules
{
    private const int WholeField = 60;

    protected override void Check()
    {
        var skills = Rows<SkillDataBasicTableData>();

        foreach (var hero in Actors("hero", idStart: 11))
        {
            CheckAttacks(hero, skills);
            Require(hero.name.Length <= Limits.LongestName, hero, $"A hero's name has at most {Limits.LongestName} letters, as in the save.");
            Require(hero.target_sc >= WholeField, hero, $"A hero waits until it sees an enemy, so it must see {WholeField} m or more.");
        }

        foreach (var persona in Actors("persona", idStart: 12))
            CheckPersona(persona);

        foreach (var monster in Actors("monster", idStart: 13))
        {
            CheckAttacks(monster, skills);
            Require(monster.dying_time > 0, monster, "A monster without a dying time never leaves the field.");

            if (monster.normal_attack is [var first, ..])
                RequireRow(monster, "skill_operation_value", first);
        }
    }

    private IReadOnlyList<ActorBasicTableData> Actors(string kind, int idStart)
    {
        var actors = Rows<ActorBasicTableData>($"{kind}_basic");

        foreach (var actor in actors)
        {
            Require(actor.actor_id / 1_000_000 == idStart, actor, $"A {kind}'s id has eight digits and starts with {idStart}.");
            Require(actor.element.Index() >= 0, actor, "Without an element every hit fails.");
            RequireRow(actor, $"{kind}_stat", actor.actor_id);

            if (actor.immune != 0)
                RequireRow(actor, "immune", actor.immune);

            int[] skills = [.. actor.normal_attack, .. actor.active_skill, .. actor.passive_skill, actor.auto_skill];

            foreach (var skill in skills.Where(id => id != 0))
                RequireRow(actor, "skill_basic", skill);
        }

        return actors;
    }

    private void CheckAttacks(ActorBasicTableData actor, IEnumerable<SkillDataBasicTableData> skills)
    {
        var manners = skills.Where(skill => actor.normal_attack.Contains(skill.id)).Select(skill => skill.default_skill).ToHashSet();

        Require(actor.normal_attack.Length is > 0 and <= SkillRows.MostAttacks, actor, $"A fighter has 1 to {SkillRows.MostAttacks} normal attacks.");
        Require(manners.Count < 2 && manners.All(Enum.IsDefined), actor, "Normal attacks come either all in turn or all by cooldown.");
    }

    private void CheckPersona(ActorBasicTableData persona)
    {
        Require(persona is { active_skill.Length: 1, equip_item.Length: 1 }, persona, "A persona has exactly one skill and one shade.");
        Array.ForEach(persona.equip_item, shade => RequireRow(persona, "item_data_2", shade));
        RequireRow(persona, "persona_duplication", persona.actor_id);

        foreach (var step in Rows<PersonaLevelUpTableData>().Where(step => step.rank_up_link > 0))
            RequireRow(persona, "persona_rank_up", $"{persona.actor_id}_{step.rank_up_link}");
    }
}
