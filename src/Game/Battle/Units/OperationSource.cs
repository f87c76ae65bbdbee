namespace Kav.Battle.Units;

/// <summary>Where an operation comes from, and what its skill was aimed at.</summary>
/// <param name="Skill">None for what angers nobody: ground objects and the buffs of a stage.</param>
/// <param name="TargetPosition">Where the target stood when the skill began.</param>
public readonly record struct OperationSource(
    CharacterEntity Caster, RuntimeSkill? Skill, CharacterEntity? Target, Vector3 TargetPosition, bool IsPersonaSkill = false)
{
    /// <summary>Whether the operation comes from an effect that acts at intervals.</summary>
    public bool IsTick { get; init; }

    /// <summary>How many effects, each brought by the one before, lie between the skill and the operation.</summary>
    public int Depth { get; init; }
}
