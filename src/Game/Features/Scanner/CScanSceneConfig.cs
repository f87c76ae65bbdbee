namespace Kav.Features.Scanner;

/// <summary>What another screen hands to the scanner when it opens it.</summary>
public sealed class CScanSceneConfig : IScenePlace
{
    public int scannerId;
    public int objectId;

    /// <summary>Where the way back leads, once it has passed the collection map.</summary>
    public bool collectionFromLobby;

    public int ticketCount;
    public string scannnerName = "";

    int IScenePlace.PlaceIn(SceneType scene) => scene is SceneType.Scan or SceneType.ScanNew ? scannerId : 0;
}
