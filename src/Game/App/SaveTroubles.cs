namespace Kav.App;

/// <summary>Tells the player when something on the disk was damaged or could not be kept.</summary>
public sealed class SaveTroubles
{
    private const float ToastSeconds = 6;

    private bool _toldOfSettings;
    private bool _isInGame;
    private bool _missedFailure;

    public IDisposable Watch() => MessageBroker.Receive<SaveFailed>().Subscribe(_ => OnSaveFailed());

    /// <summary>Once a run, as soon as there are words: it explains why the prologue and the terms may come again.</summary>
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
        if (_missedFailure)
            await SystemDialogs.Tell("TITLE_SAVEFAILED_POPUP");

        (_isInGame, _missedFailure) = (true, false);
    }

    private void OnSaveFailed()
    {
        if (!_isInGame)
            _missedFailure = true;
        else if (!GameLoop.Current.IsQuitting)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_SAVE_FAILED"), ToastSeconds);
    }
}
