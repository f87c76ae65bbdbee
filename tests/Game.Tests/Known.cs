global using static Game.Tests.Known;

namespace Game.Tests;

/// <summary>The ids of the content that tests of several areas rely on.</summary>
internal static class Known
{
    public const int Linstock = 11010014;
    public const int Argand = 12010036;
    public const int Gloamling = 13010001;

    public const int BreadRiot = 18100004;
    public const int LongStair = 18100007;
    public const int WardenDamper = 18100009;

    public const int EtchDisk = 19800000;
}
