namespace Kav.Features.Scanner;

/// <summary>What the player brings to the collection map.</summary>
public sealed class CCollectionSceneConfig
{
    public bool hasNewMedal;
    public int newMedalStatus;
    public bool fromLobby;
    public bool hasNewTicket;
}
