namespace Quillmarsh.Corvane;

public static partial class CustomExtensions
{
    /// <summary>Fires each time the toggle goes on.</summary>
    public static Observable<Unit> OnActiveAsUnitObservable(this Toggle toggle) => toggle.Changed.Where(isOn => isOn).AsUnitObservable();

    /// <summary>Shows the panel exactly while the toggle is on.</summary>
    public static void ConnectWithPanel(this Toggle toggle, SceneObject panel) => toggle.ShowWhen(true, panel);
}
