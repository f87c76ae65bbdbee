namespace Kav.Features.Scanner.Effects;

/// <summary>Shakes the scanner's screen before a symbol on which much depends.</summary>
public sealed class CScanShakePresenter : Presenter<CScanShakeView>
{
    private const float ShakeValue = 0.058f * ScanFlight.Unit;
    private const float UIShakeValue = 3;

    private Vector2[] BaseCameraPosition = [];
    private Vector2[] BaseCanvasPosition = [];

    public bool IsShaking { get; private set; }

    /// <summary>Takes the present places as those of rest.</summary>
    public void SetUp()
    {
        BaseCameraPosition = Array.ConvertAll(View.m_CameraObject, rect => rect.AnchoredPosition);
        BaseCanvasPosition = Array.ConvertAll(View.m_CanvasObject, rect => rect.AnchoredPosition);
    }

    public void ShakeOn() => View.m_SoundObj.SetActive(IsShaking = true);

    public void ShakeOff()
    {
        View.m_SoundObj.SetActive(IsShaking = false);
        Shift(View.m_CameraObject, BaseCameraPosition, Vector2.Zero);
        Shift(View.m_CanvasObject, BaseCanvasPosition, Vector2.Zero);
    }

    protected override void OnFixedStep()
    {
        if (!IsShaking)
            return;

        Shift(View.m_CameraObject, BaseCameraPosition, Jolt(ShakeValue));
        Shift(View.m_CanvasObject, BaseCanvasPosition, Jolt(UIShakeValue));
    }

    private static Vector2 Jolt(float reach) => new(Dice.Effects.Range(-reach, reach), Dice.Effects.Range(-reach, reach));

    private static void Shift(UiRect[] rects, Vector2[] rests, Vector2 offset)
    {
        for (var index = 0; index < rests.Length; index++)
            rects[index].AnchoredPosition = rests[index] + offset;
    }
}

/// <summary>What a shake moves: the reels a lot, the machine around them a little.</summary>
public sealed class CScanShakeView : View
{
    public UiRect[] m_CameraObject = [];
    public UiRect[] m_CanvasObject = [];
    public SceneObject m_SoundObj = null!;
}
