namespace Kav.Battle.Units;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CharacterAI
{
    /// <summary>The middle of the body, from the feet, at the model's present size.</summary>
    public Vector3 GetCenter() => Object.Get<Events.CharacterEvent>()!.Bone(CharacterModel.HitBone).Position - Object.Position;
}

public sealed partial class CharacterEntity
{
    public void SetShadowVisible(bool isVisible) => Look.Figure.Shadow = isVisible;
}

public static partial class CharacterEntityExtension
{
    public static List<CharacterEntity> FilterOverlapWithDonut(this List<CharacterEntity> list, Vector3 centre, float min, float max) =>
        list.FilterMatchingCondition(
            (centre, min, max), static (unit, ring) => unit.IsTargetEntityOverlapWithDonut(ring.centre, ring.min, ring.max));
}

public sealed partial class RuntimeSkill
{
    public void UsableConditionData_Set(USABLE_CONDITION_TYPE type, int value) => _counts[(int)type] = value;
}
