namespace Kav.Ui.Framework;

/// <summary>What a change of scene asks of the scene that it has loaded.</summary>
public interface IScene
{
    /// <summary>
    /// Gets ready, behind the loading screen. With false the player, who has been told why, is taken back; with a fault they are told too.
    /// </summary>
    Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj);

    /// <summary>The loading screen has gone, and the scene's own flow begins.</summary>
    void EnterScene(SceneType sceneType);
}

/// <summary>The presenter of a HUD that a scene brings along.</summary>
public interface ISceneHud
{
    void Setup();
}

/// <summary>The script of a scene; its template carries exactly one.</summary>
public abstract class CSceneBase : MonoBase, IScene
{
    /// <summary>Whether screens are panels of the <see cref="UiManager"/>, as they are once the game has booted.</summary>
    public static bool UseNewUiSystem
    {
        get => Run.UseNewUiSystem;
        set => Run.UseNewUiSystem = value;
    }

    /// <summary>Whether the game was started from its boot scene.</summary>
    public static bool InitSceneStart
    {
        get => Run.InitSceneStart;
        set => Run.InitSceneStart = value;
    }

    private static Flags Run => GameLoop.Current.Service<Flags>();

    public virtual async Task<bool> InitSubHud(SceneObject hudObj)
    {
        hudObj.Get<ISceneHud>()?.Setup();
        await this.FixedSteps(1);
        return true;
    }

    public virtual async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        if (hudObj != null)
            await InitSubHud(hudObj);

        if (UseNewUiSystem)
            await OpenPanels();

        return true;
    }

    public abstract void EnterScene(SceneType sceneType);

    /// <summary>Opens the scene's panel or top bar. Not called for the older screens, which have a HUD of their own instead.</summary>
    protected virtual Task OpenPanels() => Task.CompletedTask;

    private sealed class Flags
    {
        public bool UseNewUiSystem;
        public bool InitSceneStart;
    }
}
