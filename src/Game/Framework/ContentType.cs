namespace Kav.Framework;

/// <summary>The places of the game, as the lobby and the HUD name them.</summary>
public enum ContentType
{
    Login,
    Lobby,
    Capsule,
    Inventory,
    Lab,
    Cargo,
    Collection,
    CollectionMap,
    Scanner,
    Event,
    Campaign,
    Warp,
    Bridge,
    Battle,
    Shop,
    Mission,
    Mail,
    Loading,
    MiniGame,
    SoulDive,
    Attendance,
    ScannerEventGame,
    None,
}
