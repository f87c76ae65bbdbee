using Engine.Graphics;
using Kav.Battle.Rules;

namespace Kav.Battle.Scene;

/// <summary>Draws a hit's area on the ground.</summary>
public class SkillIndicatorUINew : Component
{
    private GroundShape _shape = null!;

    public DamageRangeType currentDamageRangeType { get; private set; }

    public bool Visible
    {
        get;
        set
        {
            field = value;
            _shape.Visible = value && currentDamageRangeType != DamageRangeType.None;
        }
    }

    /// <summary>How far the mark is filled, from 0 to 1.</summary>
    public float FillAmount
    {
        get => _shape.Fill;
        set => _shape.Fill = value;
    }

    public void NewApply(HitEventInfo data, Vector3 srcPos, Vector3 srcForwardVec)
    {
        Object.Yaw = Angles.YawOf(srcForwardVec);
        Object.Position = srcPos + Vector3.Transform(data.pos, Object.Rotation);
        currentDamageRangeType = data.drType;
        _shape.Visible = Visible && data.drType != DamageRangeType.None;

        switch (data.drType)
        {
            case DamageRangeType.Sector:
                (_shape.Kind, _shape.Angle, _shape.Radius) = (GroundShapeKind.Fan, data.radius1, data.radius2);
                break;

            case DamageRangeType.Circle:
                (_shape.Kind, _shape.Radius) = (GroundShapeKind.Circle, data.radius1);
                break;

            case DamageRangeType.Rectangle:
                (_shape.Kind, _shape.Size) = (GroundShapeKind.Box, new Vector2(data.radius1, data.radius2));
                break;

            case DamageRangeType.Donut:
                (_shape.Kind, _shape.InnerRadius, _shape.Radius) = (GroundShapeKind.Ring, data.radius1, data.radius2);
                break;
        }
    }

    /// <summary>Shown and full, and without a shape until one is applied.</summary>
    internal void Reset(Color color) =>
        (currentDamageRangeType, _shape.Color, FillAmount, Visible) = (DamageRangeType.None, color, 1, true);

    protected override void OnCreated() => _shape = Object.Add<GroundShape>();
}

/// <summary>The one indicator of a scene that has no factory to lend them. It begins hidden.</summary>
public sealed class SkillIndicatorUI : SkillIndicatorUINew
{
    public static SkillIndicatorUI? Instance => BattleService<SkillIndicatorUI>.Instance;

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleService<SkillIndicatorUI>.Instance = this;
        Reset(BattlePalette.Aim);
        Visible = false;
    }
}
