namespace Game.Tests.Server;

/// <summary>Writes down what the player would have been shown.</summary>
public sealed class RecordedNotices : IServerNotices, IContentScreens
{
    public List<string> Told { get; } = [];

    /// <summary>A dialog stands until this has ended.</summary>
    public Task Answered { get; set; } = Task.CompletedTask;

    public bool IsInLobby => false;

    public bool IsLeadingNewcomer { get; set; }

    public void ShowRefusal(string reason) => Told.Add(reason);

    public void ShowWarning(int errno, string error) => Told.Add($"warning {errno}");

    public void ShowLockInfo(string reason) => Told.Add(reason);

    public Task ShowMaintenance() => Note("maintenance");

    public void ReturnToLogin() => Told.Add("login");

    public void AnnounceOpened(CONTENT_OPEN_TYPE type)
    {
    }

    public void OpenAttendance() => Told.Add("attendance");

    public Task Alert(string title, string message, string buttonKey) => Note($"alert {message.Split('\n')[^1]}");

    public Task ShowGuide(CONTENT_BASE_TYPE type) => Note(InputLock.Current.IsLocked ? "guide under a lock" : $"guide {type}");

    private Task Note(string line)
    {
        Told.Add(line);
        return Answered;
    }
}
