using Kav.Assets;

namespace Kav.DevTools;

/// <summary>Does for a test scene what boot and login do for the game: the UI with its models, a label's screens, and the tables.</summary>
public sealed class CStandaloneManager : CMonoSingleton<CStandaloneManager>
{
    /// <summary>The table environment that a test scene uses unless it names another.</summary>
    public const string DefaultEnvironment = "default";

    public static UiCamera UICamera => UICameraManager.Instance.UICamera;

    /// <param name="label">Whose bundles and tagged screens are loaded; null for none.</param>
    public async Task OnLoad(bool forceReloadTables, string envKey, string? label)
    {
        // The popup and panel models listen for fetched templates from their making on.
        UiBoot.Run();
        CLogger.Log("<color=yellow>[Standalone KIT] Initialized models</color>");

        if (label is not null)
        {
            await LoadLabel(label);
            CLogger.Log($"<color=yellow>[Standalone KIT] Loaded Addressable UI - {label}.</color>");
        }

        await Tables.LoadTablesByCdn(forceReloadTables, envKey, nonPlayMode: false);
        CLogger.Log($"<color=yellow>[Standalone KIT] Loaded data & assets.  forceReload: {forceReloadTables}</color>");
        await Sound.SoundManager.Instance.LoadAssetsAsync();
        await this.Until(() => CSceneModel.Current.InitSceneData);
    }

    /// <summary>Loads a label whose progress nobody watches.</summary>
    public static async Task LoadLabel(string label)
    {
        using var progress = new ReactiveProperty<float>();
        await CAddressableLoader.Instance.LoadAsyncByLabel(label, progress);
    }
}
