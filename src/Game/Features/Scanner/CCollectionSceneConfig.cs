namespace Kav.Features.Scanner;

/// <summary>What the player brings to the collection map.</summary>
public sealed class CCollectionSceneConfig
{
    public bool hasNewMedal;
    public int newMedalStatus;
    public bool fromLobby;
    public bool hasNewTicket;

    /// <summary>The record for a way back out of the present scene, whose own entry knows whether the trip began in the lobby.</summary>
    public static CCollectionSceneConfig OnTheWayBack(bool hasNewTicket = false) => new()
    {
        fromLobby = CSceneModel.Current.TryGetParam(out CScanSceneConfig? entry) && entry?.collectionFromLobby == true,
        hasNewTicket = hasNewTicket,
    };
}
