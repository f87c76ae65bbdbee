using Engine.Assets.Downloads;

namespace Kav.Assets;

/// <summary>All that a download says to the player. Each task ends when its box has gone. Found by type.</summary>
public interface IDownloadDialogs
{
    static IDownloadDialogs Current =>
        GameLoop.Current.Service(static () => TypeFinder.Make<IDownloadDialogs>(typeof(IDownloadDialogs).Assembly).Single());

    /// <summary>Asks the player to make room on the disk; true when it is to be measured again.</summary>
    Task<bool> AskToMakeRoom();

    Task<bool> AskToDownload(float megabytes, bool isAdditional);

    void ShowProgress(DownloadOperation operation);

    Task HideProgress();

    Task TellOfFailure();
}
