using Engine.Graphics;

namespace Kav.Battle.Scene;

// While a skill has the stage the field darkens, and only those whom it concerns are raised above the dark.
public sealed partial class CameraManager
{
    private const float Darkness = 0.8f;

    // An auto skill comes every few seconds, so it only dims the field.
    private const float Dimness = 0.3f;
    private const float blackLayerTransitionTime = 0.2f;

    private readonly List<(SceneObject Object, float SecondsLeft)> _raised = [];
    private float _wantedDarkness;
    private float remainingFadeInOutTime;

    public void PlayBlackLayerFadeIn(float darkness = Darkness) => (_wantedDarkness, remainingFadeInOutTime) = (darkness, 0);

    public void PlayBlackLayerFadeInIfItsOut() => PlayBlackLayerFadeIn();

    public void PlayBlackLayerFadeOut() => (_wantedDarkness, remainingFadeInOutTime) = (0, 0);

    /// <summary>A second call only lets it stay longer.</summary>
    public void PlayBlackLayerFadeInOut(float totalTime) => (_wantedDarkness, remainingFadeInOutTime) = (Dimness, totalTime);

    public void CancelBlackLayerFadeInOut()
    {
        PlayBlackLayerFadeOut();
        InitBlackLayer();
    }

    /// <summary>Takes the dark off the field at once.</summary>
    public static void InitBlackLayer() => StageLook.Current.DarkLayer = 0;

    public void SetObjectAboveDarkScreen(SceneObject go, bool value) => Raise(go, value ? float.PositiveInfinity : 0);

    public void DoObjectAboveDarkScreenTimed(SceneObject go, float timed) => Raise(go, timed);

    public void StopObjectAboveDarkScreen()
    {
        while (_raised.Count > 0)
            Raise(_raised[^1].Object, 0);
    }

    // A battle that is left in the middle of a skill must not darken or blur the next scene, unless the next battle has begun already.
    protected override void OnDestroyed()
    {
        if (Instance != null)
            return;

        InitBlackLayer();
        StageLook.Current.SharpUntil = float.PositiveInfinity;
    }

    private void Raise(SceneObject go, float seconds)
    {
        for (var index = _raised.Count - 1; index >= 0; index--)
        {
            if (ReferenceEquals(_raised[index].Object, go))
                _raised.RemoveAt(index);
        }

        go.SetLayerRecursively(seconds > 0 ? Layers.TransparentFX : Layers.Hero);

        if (seconds > 0)
            _raised.Add((go, seconds));
    }

    private void UpdateDarkLayer()
    {
        if (remainingFadeInOutTime > 0 && (remainingFadeInOutTime -= Time.Delta) <= 0)
            PlayBlackLayerFadeOut();

        var (look, most) = (StageLook.Current, Darkness * Time.Delta / blackLayerTransitionTime);
        look.DarkLayer += Math.Clamp(_wantedDarkness - look.DarkLayer, -most, most);

        for (var index = _raised.Count - 1; index >= 0; index--)
        {
            var (raised, left) = _raised[index];
            _raised[index] = (raised, left -= Time.Delta);

            if (left <= 0)
                Raise(raised, 0);
        }
    }
}
