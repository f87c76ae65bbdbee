namespace Kav.App;

/// <summary>Tells the player when something on the disk was damaged or could not be kept.</summary>
public sealed class SaveTroubles
{
    private const float ToastSeconds = 6;
    private const string ProbeFile = "probe";
    private const string SaveFailedStem = "TITLE_SAVEFAILED_POPUP";

    private bool _toldOfSettings;
    private bool _isInGame;
    private bool _missedFailure;

    public IDisposable Watch() => Disposable.Combine(
        MessageBroker.Receive<SaveFailed>().Subscribe(_ => OnSaveFailed()),
        MessageBroker.Receive<SaveSetAside>().Subscribe(_ => AuthManager.ForgetLocalProgress()));

    /// <summary>Explains, once a run and as soon as there are words, why the prologue and the terms may come again.</summary>
    public async Task TellOfSettings()
    {
        if (_toldOfSettings)
            return;

        _toldOfSettings = true;

        if (Settings.Current.WasDamaged || GameOptionManager.Instance.WasUnreadable)
            await SystemDialogs.Tell("TITLE_SETTINGSRESET_POPUP");
    }

    /// <summary>After the login: what failed while the title had nothing to say it with.</summary>
    public async Task TellOfLogin()
    {
        // A login may write nothing, and the player would only hear of a read-only folder after winning a whole battle.
        if (!SafeFile.Attempt(ProbeFile, WriteProbe) || _missedFailure)
            await SystemDialogs.Tell(SaveFailedStem, message: Words.Of($"{SaveFailedStem}_DESC_1", DataFolder.Current.Root));

        (_isInGame, _missedFailure) = (true, false);
    }

    private static void WriteProbe()
    {
        SafeFile.Write(DataFolder.Current.PathOf(ProbeFile), [0], WriteOptions.DoNotWaitForDisk);
        SafeFile.Discard(DataFolder.Current.PathOf(ProbeFile));
    }

    private void OnSaveFailed()
    {
        if (!_isInGame)
            _missedFailure = true;
        else if (!GameLoop.Current.IsQuitting)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_SAVE_FAILED"), ToastSeconds);
    }
}
