using Kav.Battle.Rules;

namespace Kav.Battle.Units;

/// <summary>How a skill is performed: in which state of the animator, and with which of the figure's clips.</summary>
public sealed record SkillMove(SkillDataBasicContainer Skill, string State, string Clip)
{
    private const float UsualSeconds = 1;

    /// <summary>How long the whole move takes. The clip is stretched to it.</summary>
    public float Seconds => float.TryParse(Skill.basicData.resource, out var seconds) ? seconds : UsualSeconds;

    public static IEnumerable<SkillMove> AllOf(ActorBasicDataContainer actor)
    {
        var (plain, special) = (0, 0);

        foreach (var (index, attack) in actor.normalAttackDataArr.Index())
        {
            var clip = attack.basicData.cool_time > 0 ? $"skill{special++}" : $"attack{plain++}";
            yield return new SkillMove(attack, $"NormalAttack{index}", clip);
        }

        if (actor.autoSkillData is { } auto)
            yield return new SkillMove(auto, UnitParameters.AutoSkill, "autoskill");

        foreach (var active in actor.activeSkillDataArr)
            yield return new SkillMove(active, UnitParameters.ActiveSkill, "skill");
    }
}
