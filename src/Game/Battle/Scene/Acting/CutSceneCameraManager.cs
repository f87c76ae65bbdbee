using Engine.Assets;
using Engine.Graphics;

namespace Kav.Battle.Scene.Acting;

/// <summary>What goes with a change of camera.</summary>
public enum CameraEff
{
    None,
    WhiteToClear,
    BlackToClear,
    Shake,
    WhiteToClearShake,
    BlackToClearShake,
}

/// <summary>Shows the field through an authored camera, which creeps forward so that no shot stands still.</summary>
public sealed class CutSceneCameraManager : Component
{
    private const float FadeSeconds = 0.5f;
    private const float CreepMetres = 0.6f;
    private const float CreepSeconds = 7;
    private const float ShakeMetres = 0.5f;
    private const float ShakesPerSecond = 18;
    private const float ShakeSeconds = 1;

    private Camera? spawnedCamera;
    private Vector3 _start;
    private float _shownSeconds;

    /// <summary>The first use in a scene makes it.</summary>
    public static CutSceneCameraManager Instance =>
        BattleService<CutSceneCameraManager>.Instance ??= new SceneObject(nameof(CutSceneCameraManager)).Add<CutSceneCameraManager>();

    private CameraShaker Shaker => field ??= new SceneObject("Shake", Object).Add<CameraShaker>();

    /// <summary>A veil over the field, below all panels and comics.</summary>
    private Image quad => field ??= MakeVeil();

    public void SpawnCamera(string cameraName)
    {
        var json = AssetStore.Current.ReadText(CutSceneCamera.AddressOf(cameraName));

        ClearCamera();
        spawnedCamera = new SceneObject(cameraName, Object).Add<Camera>();
        CutSceneCamera.Load(spawnedCamera, json);
        (_start, _shownSeconds) = (spawnedCamera.Object.Position, 0);
    }

    public void ClearCamera()
    {
        if (spawnedCamera == null)
            return;

        spawnedCamera.Object.SetActive(false);
        spawnedCamera.Object.Destroy();
    }

    public void PlayEffect(CameraEff effect)
    {
        if (effect is CameraEff.WhiteToClear or CameraEff.WhiteToClearShake)
            WhiteToClear();
        else if (effect is CameraEff.BlackToClear or CameraEff.BlackToClearShake)
            FadeFrom(Color.Black);

        if (effect is CameraEff.Shake or CameraEff.WhiteToClearShake or CameraEff.BlackToClearShake)
            Shaker.Shake(ShakeMetres, ShakesPerSecond, ShakeSeconds, Dice.Effects);
    }

    public void WhiteToClear() => FadeFrom(Color.White);

    protected override void OnLateUpdate()
    {
        if (spawnedCamera == null)
            return;

        var crept = CreepMetres * Ease.OutQuad.At(Math.Min((_shownSeconds += Time.Delta) / CreepSeconds, 1));
        spawnedCamera.Object.Position = _start + spawnedCamera.Object.Forward * crept + Shaker.Object.LocalPosition;
    }

    private static Image MakeVeil()
    {
        var veil = UiRect.Create("Veil", Canvas.Create("CutSceneFade").Object).Object.Add<Image>();
        veil.Show("px");
        return veil;
    }

    private void FadeFrom(Color color)
    {
        this.KillTweens();
        (quad.Color, quad.Enabled) = (color, true);
        this.Tween(1f, 0f, FadeSeconds, Clock.Unscaled, alpha => quad.Alpha = alpha).OnComplete(() => quad.Enabled = false);
    }
}
