namespace Kav.UserData;

/// <summary>What unlocking and attendance show to the player.</summary>
public interface IContentScreens
{
    static IContentScreens Current => GameLoop.Current.Service<IContentScreens>(static () => new ScreenNotices());

    /// <summary>A toast of three seconds, which is not repeated while it stands.</summary>
    void ShowLockInfo(string reason);

    /// <summary>Completes when the player has closed the guide.</summary>
    Task ShowGuide(CONTENT_BASE_TYPE type);

    void OpenAttendance();
}
