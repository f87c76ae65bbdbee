using Engine.Assets.Downloads;

namespace Kav.Assets;

/// <summary>All that a download says to the player. Each task ends when its box has gone.</summary>
public interface IDownloadDialogs
{
    static IDownloadDialogs Current => GameLoop.Current.Service<IDownloadDialogs>(static () => new DownloadDialogs());

    /// <summary>True when the player wants the room measured again.</summary>
    Task<bool> AskToMakeRoom();

    Task<bool> AskToDownload(float megabytes, bool isAdditional);

    void ShowProgress(DownloadOperation operation);

    Task HideProgress();

    Task TellOfFailure();
}
