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

    /// <summary>Opens a room that stands in the scene itself, inside <paramref name="home"/>, or puts it away.</summary>
    public abstract void PlaceRoom(SceneObject room, SceneObject home, bool isOpen);

    /// <summary>Titles the top bar. One that comes with the scene keeps its title.</summary>
    public virtual void SetTitle(string title)
    {
    }

    private sealed class PanelFrame : SceneFrame
    {
        public override Task Cover(CSceneData next, SceneType current, int stageId) =>
            Screens.LoadTransition(next.TransitionType, current, next.Type, stageId);

        public override Task Uncover() => Screens.UnloadTransition();

        // The top bar is a panel of its own, so this one stays hidden.
        public override SceneObject? MakeHud(CSceneData next) =>
            next.CustomHudAssetReference is { Length: > 0 } address ? Template.Instantiate(address, active: false) : null;

        public override void PlaceRoom(SceneObject room, SceneObject home, bool isOpen)
        {
            room.SetParent(isOpen ? Screens.dicCanvas[CanvasType.Panel] : home);
            room.GetOrAdd<UiRect>().Fill();
        }

        public override void SetTitle(string title) => Screens.SetHudTitle(title);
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

        public override void PlaceRoom(SceneObject room, SceneObject home, bool isOpen) => home.SetActive(isOpen);
    }
}
