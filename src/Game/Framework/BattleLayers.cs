namespace Kav.Framework;

/// <summary>What an object's layer means in a battle.</summary>
public static class BattleLayers
{
    public const int Default = 0;

    /// <summary>Drawn above the dark layer.</summary>
    public const int TransparentFX = 1;

    /// <summary>All units, monsters too, while they are not raised above the dark layer.</summary>
    public const int Hero = 2;

    /// <summary>The walls that stop units.</summary>
    public const int Wall = 3;

    /// <summary>Their copies, one metre further in, that stop the player's pointer and the tactics' slots.</summary>
    public const int InputWall = 4;

    public const int UnitMask = 1 << Hero | 1 << TransparentFX;
    public const int WallMask = 1 << Wall;
    public const int InputWallMask = 1 << InputWall;
}
