namespace Kav.Ui.Framework;

/// <summary>
/// A button whose followers show its state, and which can report clicks while it looks disabled, so that a screen can say why.
/// </summary>
public class UIButton : Button, ISelectionStateGroup
{
    private readonly SelectionStateCache m_SelectionStateCache = [];

    public bool publishWhenInactive { get; set; }

    public SelectionStateType currentSelectionState => SelectionStateCache.Reduce(State);

    public void RegisterSelectionState(ISelectionState state) => m_SelectionStateCache.Add(state);

    public void UnregisterSelectionState(ISelectionState state) => m_SelectionStateCache.Remove(state);

    public override void OnClick(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary)
            return;

        if (publishWhenInactive && !Interactable)
            PressWhenDisable();
        else
            base.OnClick(pointer);
    }

    public void PressWhenDisable()
    {
        if (IsActiveAndEnabled && UiGroup.Allows(Object))
            Click();
    }

    protected override void OnStateChanged(ControlState state, bool instant)
    {
        base.OnStateChanged(state, instant);
        m_SelectionStateCache.Show(State, instant);
    }

    protected override void OnStateCleared()
    {
        base.OnStateCleared();
        m_SelectionStateCache.ClearStates();
    }
}
