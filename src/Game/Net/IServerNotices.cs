namespace Kav.Net;

/// <summary>The ways in which the player is told that a request did not succeed. The game has one such class, found by type.</summary>
public interface IServerNotices
{
    /// <summary>A passing word; the game goes on.</summary>
    void ShowRefusal(string reason);

    /// <summary>A dialog with one button. Completes when that is pressed.</summary>
    Task Alert(string title, string message, string buttonKey);

    /// <summary>A message box about an error after which the game goes on.</summary>
    void ShowWarning(int errno, string error);

    /// <summary>Tells that the server has closed. Completes when the player has read it and is on the way to the title.</summary>
    Task ShowMaintenance();

    void ReturnToLogin();
}
