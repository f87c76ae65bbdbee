namespace Kav.Battle.Units.Events;

/// <summary>An effect that a clip starts.</summary>
public sealed class EffectEventInfo
{
    /// <summary>The effect's duration in seconds. With 0 or less, at the very start of a clip, it is made once and kept.</summary>
    public float fLife = 1;

    public string strObj = "";
    public int count = 1;

    /// <summary>Seconds between two copies of the effect.</summary>
    public float interval = 0.1f;

    /// <summary>Whether it takes the colour of the figure's element.</summary>
    public bool tinted;

    public EC_Transform ecT = new();

    /// <summary>A chance offset, rotation and scale for each copy, in place of those of <see cref="ecT"/>.</summary>
    public EC_Random? ecR;

    /// <inheritdoc cref="ecR"/>
    public EC_Random? ecRR;

    /// <inheritdoc cref="ecR"/>
    public EC_Random? ecSR;
}

/// <summary>Where an effect is put: offset, rotation in degrees and scale, from its attach point.</summary>
public sealed class EC_Transform
{
    public EEffectTransformType eTT;
    public EEffectAttachType eAT;
    public Vector3 vT;
    public Vector3 vR;
    public Vector3 vS = Vector3.One;
    public string[] bones = [];
}

/// <summary>A vector by chance, from the dice for looks.</summary>
public sealed class EC_Random
{
    public int nSeed;
    public bool bFixedSeed;
    public Vector3 vMin;
    public Vector3 vMax;

    public Vector3 Draw(int copy)
    {
        var dice = bFixedSeed ? new Dice((long)nSeed << 16 | (uint)copy) : Dice.Effects;
        return new Vector3(dice.Range(vMin.X, vMax.X), dice.Range(vMin.Y, vMax.Y), dice.Range(vMin.Z, vMax.Z));
    }
}

public enum EEffectTransformType { LOCAL_STATIC, FOLLOW_ONLY_POSITION, FOLLOW_TRANSFORM, PROJECTILE, UI_CANVAS }

public enum EEffectAttachType { BOTTOM, CENTER, BONE }

/// <summary>A shake of the camera, or an effect that is staged for it.</summary>
public sealed class CameraEventInfo
{
    public ECameraEventType eEventType;
    public float fLife = 1;
    public string strObj = "";
    public int nSeed;
    public bool bFixedSeed;
    public float amplitude;
    public float frequency;
    public float duration;
}

public enum ECameraEventType { SHAKE, ACTION }

/// <summary>One end of the stretch of a clip in which the persona may not be called.</summary>
public sealed class DurationEventInfo
{
    public DurationType type;
}

public enum DurationType { Begin, End }

/// <summary>Hides something for a stretch of a clip.</summary>
public sealed class UnactiveEventInfo
{
    public UnactiveTargetType type;

    /// <summary>How long a dissolve takes.</summary>
    public float duration;

    /// <summary>The time in the clip at which it comes back; never, if negative.</summary>
    public float endTime;
}

public enum UnactiveTargetType { ObjectSelf, BattleHUD, Dissolve }
