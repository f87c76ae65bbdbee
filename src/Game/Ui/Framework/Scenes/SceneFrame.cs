using Kav.Assets;
using Kav.Ui.Hud;

namespace Kav.Ui.Framework;

/// <summary>What one generation of screens puts around a scene: the cover while it changes, and the HUD that comes with it.</summary>
internal abstract class SceneFrame
{
    private static readonly SceneFrame OfPanels = new PanelFrame();
    private static readonly SceneFrame OfPresenters = new PresenterFrame();

    public static SceneFrame Current => CSceneBase.UseNewUiSystem ? OfPanels : OfPresenters;

    protected static UiManager Screens => UiManager.Instance;

    /// <param name="stageId">Of a battle, whose planet is then the picture.</param>
    public abstract Task Cover(CSceneData next, SceneType current, int stageId);

    public abstract Task Uncover();

    /// <summary>Takes away what the old scene leaves behind, once the cover is up.</summary>
    public virtual void Empty()
    {
    }

    /// <summary>Makes the HUD that the new scene brings, if it has one.</summary>
    public abstract SceneObject? MakeHud(CSceneData next);

    private sealed class PanelFrame : SceneFrame
    {
        public override Task Cover(CSceneData next, SceneType current, int stageId) =>
            Screens.LoadTransition(next.TransitionType, current, next.Type, stageId);

        public override Task Uncover() => Screens.UnloadTransition();

        // The top bar is a panel of its own, so this one stays hidden.
        public override SceneObject? MakeHud(CSceneData next) =>
            next.CustomHudAssetReference is { Length: > 0 } address ? Template.Instantiate(address, active: false) : null;
    }

    private sealed class PresenterFrame : SceneFrame
    {
        public override Task Cover(CSceneData next, SceneType current, int stageId) =>
            UITransitionManager.Instance.LoadTransition(next.TransitionType);

        public override Task Uncover() => UITransitionManager.Instance.UnloadTransition();

        public override void Empty()
        {
            Screens.HideMainHUD();
            Template.LoadScene(CAddressableLoader.LoadingScene);
        }

        public override SceneObject? MakeHud(CSceneData next)
        {
            var hud = next.CustomHudAssetReference is { Length: > 0 } address ? Template.Instantiate(address) : null;

            UIHUDManager.Instance.ReplaceSubHud(hud, next.AlwaysShowMainHud);
            return hud;
        }
    }
}
