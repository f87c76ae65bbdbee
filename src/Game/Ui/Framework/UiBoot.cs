using Kav.Assets;
using Kav.Sound;

namespace Kav.Ui.Framework;

/// <summary>Puts in place what every screen relies on. Calling it again does no harm.</summary>
public static class UiBoot
{
    /// <summary>Assets, sound, the layers and the models. The tables are left to the login.</summary>
    public static UiManager Run()
    {
        // A game that is running keeps its generation of screens.
        if (!UiManager.Exists)
            CSceneBase.UseNewUiSystem = true;

        AddressableManager.Place();
        SoundManager.Place();
        _ = CModelManager.Instance;
        return UiManager.Place();
    }

    /// <summary>
    /// Starts the screens for tests and developers, who leave out the login, with the tables and the sound table as well.
    /// </summary>
    public static UiManager RunStandalone()
    {
        if (!SoundManager.Exists)
            SoundManager.Place().LoadAssetsAsync().Forget();

        Tables.LoadPackaged();
        return Run();
    }
}
