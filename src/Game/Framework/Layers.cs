using System.Reflection;

namespace Kav.Framework;

/// <summary>The layers that objects stand on, by which physics and cameras tell them apart. Each constant's name is the layer's.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Drawn above the battle's dark layer.</summary>
    public const int TransparentFX = 1;

    /// <summary>All units, monsters too, while they are not raised above the dark layer.</summary>
    public const int Hero = 2;

    /// <summary>The walls that stop units and balls.</summary>
    public const int Wall = 3;

    /// <summary>The copies of a battle's walls, one metre further in, that stop the player's pointer and the tactics' slots.</summary>
    public const int InputWall = 4;

    public const int UI = 5;
    public const int Davuzaz = 6;
    public const int Item = 7;
    public const int Square = 8;
    public const int Water = 9;
    public const int Bullet = 10;
    public const int Enemy = 11;

    private static readonly Dictionary<string, int> ByName = typeof(Layers).GetFields(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(layer => layer.Name, layer => (int)layer.GetRawConstantValue()!);

    public static int UnitMask => MaskOf(Hero, TransparentFX);

    public static int WallMask => MaskOf(Wall);

    public static int InputWallMask => MaskOf(InputWall);

    /// <summary>The number of a layer. None, with a warning in the log, for a name that is no layer's.</summary>
    public static int? Named(string name)
    {
        if (ByName.TryGetValue(name, out var layer))
            return layer;

        Log.Warning($"There is no layer '{name}'.");
        return null;
    }

    public static int MaskOf(params ReadOnlySpan<int> layers)
    {
        var mask = 0;

        foreach (var layer in layers)
            mask |= 1 << layer;

        return mask;
    }
}
