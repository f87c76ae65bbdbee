namespace Kav.Features.Collection;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CCollectionScene
{
    /// <summary>Refreshes the player's scanners without showing them.</summary>
    public Task LoginCollectionMap() => this.Send(new CGetScannerListProtocolParameter());

    public void CloseCollection()
    {
        isClose = true;
        EnterLobby();
    }
}
