/*
 * Keeps two objects and a set of registered followers in step with a toggle. Switching and
 * enabling both lead to OnValueChanged, which shows one object and hides the other, while changes
 * of control state go to the followers through the cache.
 */
namespace Kav.Ui.Framework;

/// <summary>A toggle whose followers show its state, with one object for on and one for off.</summary>
[TemplateKind("tgl")]
public class UIToggle : Toggle, ISelectionStateGroup
{
    public SceneObject? stateOn;
    public SceneObject? stateOff;

    private readonly SelectionStateCache m_SelectionStateCache = [];

    public SelectionStateType currentSelectionState => SelectionStateCache.Reduce(State);

    public void RegisterSelectionState(ISelectionState state) => m_SelectionStateCache.Add(state);

    public void UnregisterSelectionState(ISelectionState state) => m_SelectionStateCache.Remove(state);

    public void OnValueChanged(bool value)
    {
        // Either object may be null; a toggle with only a check mark sets just stateOn.
        stateOn?.SetActive(value);
        stateOff?.SetActive(!value);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Brings the objects in line with IsOn, even if they were assigned after the last switch.
        OnValueChanged(IsOn);
    }

    protected override void OnSwitched(bool isOn)
    {
        base.OnSwitched(isOn);
        OnValueChanged(isOn);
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
