/*
 * Wires the behaviours in the page's template to labels and buttons once it has started, so that a
 * person can set each off and read what it reports. The subscriptions are tied to this component
 * by AddTo and end with it. AddCell runs once at the start and then at each press of btn_Cell.
 */
using Kav.Framework.Components;

namespace Kav.DevTools.Gallery;

/// <summary>Calls the gallery's small behaviours, and writes down what they report.</summary>
internal sealed class BehavioursPage : Component
{
    private const int MostCells = 4;

    public AnimatorTrigger m_Flinch = new();

    private UIEventReceiver touch_Pad = null!;
    private Label txt_Gesture = null!;
    private Label txt_Credits = null!;
    private Label txt_Event = null!;
    private UiRect trs_Cells = null!;
    private Button btn_Cell = null!;
    private Button btn_Portal = null!;
    private Button btn_Flinch = null!;

    protected override void OnStarted()
    {
        touch_Pad.OnClickEvent.Subscribe(point => txt_Gesture.Text = $"Click at {point:F1}").AddTo(this);
        touch_Pad.OnDragEvent.Subscribe(drag => txt_Gesture.Text = $"Drag to {drag.viewportPoint:F1}").AddTo(this);
        touch_Pad.OnPinchEvent.Subscribe(pinch => txt_Gesture.Text = $"Pinch by {pinch.delta}").AddTo(this);
        Object.InChildren<ObservableAnimEventTrigger>()!.OnAnimEventAsObservable().Subscribe(name => txt_Event.Text = name).AddTo(this);
        Object.InChildren<AutoScrolling>()!.Init(() => txt_Credits.Text = "The credits have ended");

        btn_Cell.Action = AddCell;
        btn_Portal.Action = () => Object.InChildren<TimeLineTest>()!.PlayPortal().Forget();
        btn_Flinch.Action = m_Flinch.Play;
        AddCell();
    }

    private void AddCell()
    {
        var cells = trs_Cells.Object.Get<UICellContainer>()!;

        // The count is taken before the new cell is asked for, so the container is emptied on the
        // call that finds four children, and that call still adds its own cell.
        if (trs_Cells.Object.Children.Count == MostCells)
            cells.ClearContainer();

        cells.GetInstance();
    }
}
