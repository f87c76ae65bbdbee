using Kav.App;
using Kav.Sound;

namespace Kav.Features.Classic.Login;

/// <summary>Starts the older login screen on its object.</summary>
public sealed class CLoginManager : MonoBase
{
    protected override void OnStarted() => Begin().Forget();

    private async Task Begin()
    {
        DevOption.Initialize();
        CApplicationManager.Instance?.FuelRemainTimerStop();
        MessageBroker.Publish(new SessionEnded());
        UiManager.Instance.HideMainHUD();

        // No login tasks run before this screen, and its first request may need a dialog's words.
        using (EventSystemScope.Lock())
        {
            // Coming back from the game, all tables are there; the login's own would take the place of the whole string table.
            if (Tables.CompleteTableLoadType == TableLoadType.None)
                await Tables.LoadTablesByCdn(TableLoadType.Login, forceReload: false, CPreferences.EnvKey, nonPlayMode: false).For(this);

            await SoundManager.Instance.LoadAssetsAsync().For(this);
        }

        Sounds.PlaySong("title").Forget();
        Object.GetOrAdd<CLoginPresenter>().Setup();
    }
}
