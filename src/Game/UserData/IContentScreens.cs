namespace Kav.UserData;

/// <summary>What unlocking and attendance show to the player. The game has one such class, found by type.</summary>
public interface IContentScreens
{
    static IContentScreens Current => GameLoop.Current.Service(static () =>
        TypeFinder.Make<IContentScreens>(within: typeof(IContentScreens).Assembly).Single());

    /// <summary>Whether the lobby is the panel in front.</summary>
    bool IsInLobby { get; }

    /// <summary>Whether the tutorial leads the player through the rooms, which then neither explain themselves nor give presents.</summary>
    bool IsLeadingNewcomer { get; }

    /// <summary>A toast of three seconds, which is not repeated while it stands.</summary>
    void ShowLockInfo(string reason);

    /// <summary>Completes when the player has closed the guide.</summary>
    Task ShowGuide(CONTENT_BASE_TYPE type);

    void OpenAttendance();

    /// <summary>Tells the player that a part of the game has just opened.</summary>
    void AnnounceOpened(CONTENT_OPEN_TYPE type);
}
