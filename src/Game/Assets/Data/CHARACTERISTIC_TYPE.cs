namespace Kav.Assets.Data;

/// <summary>How a fighter goes about a fight.</summary>
public enum CHARACTERISTIC_TYPE
{
    NONE,
    BLITZ,
    CHARGE,
    RANGE,
    MAGE,
    EXPLOSIVE,
    HEALER,
    BUFFER,
    DEBUFF,
}
