namespace Kav.Framework;

/// <summary>The scenes of the game. <see cref="Init"/> is where it starts, and never the target of a switch.</summary>
public enum SceneType
{
    Init = 0,
    Login = 1,
    Lobby = 2,
    Scan = 5,
    ScanNew = 6,
    Battle = 10,
    Campaign = 20,
    MiniGame = 30,
    Collection = 40,
    ScannerEventGame = 50,
}
