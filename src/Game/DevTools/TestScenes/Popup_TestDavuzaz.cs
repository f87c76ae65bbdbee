namespace Kav.DevTools.TestScenes;

public sealed class Data_PopupTestDavuzaz : ISetData;

/// <summary>The mascot in a window of its own, where a developer moves and turns it by keyboard.</summary>
public sealed class Popup_TestDavuzaz : UiPopup
{
    /// <summary>Units, or degrees, in a second.</summary>
    private const float Speed = 100;

    private const float EyeDistance = 600;

    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private UiRect trs_meliot = null!;
    private SceneObject trs_holoRay = null!;
    private Label txt_Place = null!;

    /// <summary>From the window's middle: x to the right, y up, z away.</summary>
    public Vector3 Place { get; private set; }

    public float Yaw { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = Close;
        ShowMascot();
    }

    protected override void OnUpdate()
    {
        if (InputState.Current.WasReleased(Key.R))
            trs_holoRay.SetActive(!trs_holoRay.ActiveSelf);

        var (direction, turn) = (new Vector3(Axis(Key.A, Key.D), Axis(Key.S, Key.W), Axis(Key.E, Key.Q)), Axis(Key.Z, Key.C));

        if (direction == Vector3.Zero && turn == 0)
            return;

        Place += direction.Normalized() * Time.Delta * Speed;
        Yaw += turn * Time.Delta * Speed;
        ShowMascot();
    }

    private static int Axis(Key back, Key forth) => (InputState.Current.IsHeld(forth) ? 1 : 0) - (InputState.Current.IsHeld(back) ? 1 : 0);

    // The mascot is a picture on a flat canvas: distance shrinks it, and a turn narrows it like a card.
    private void ShowMascot()
    {
        var size = MathF.Exp(-Place.Z / EyeDistance);

        trs_meliot.AnchoredPosition = Place.AsVector2();
        trs_meliot.Object.LocalScale = new Vector3(size * MathF.Cos(float.DegreesToRadians(Yaw)), size, 1);
        txt_Place.Text = $"x {Place.X:0}   y {Place.Y:0}   z {Place.Z:0}   turn {Yaw:0}";
    }
}
