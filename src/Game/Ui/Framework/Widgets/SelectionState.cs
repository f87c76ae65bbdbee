namespace Kav.Ui.Framework;

/// <summary>The states of a control that its followers tell apart.</summary>
public enum SelectionStateType
{
    Normal,
    Pressed,
    Disabled,
}

/// <summary>A control whose state the followers below it show.</summary>
public interface ISelectionStateGroup
{
    SelectionStateType currentSelectionState { get; }

    void RegisterSelectionState(ISelectionState state);

    void UnregisterSelectionState(ISelectionState state);
}

/// <summary>Something that shows the state of the nearest control above it.</summary>
public interface ISelectionState
{
    void InstantClearState();

    void DoStateTransition(SelectionStateType state, bool instant);
}

/// <summary>A colour for each state. Templates write it in place: <c>m_ColorSetData.pressedColor="gold"</c>.</summary>
public sealed class ColorSetData
{
    public Color normalColor = Color.White;
    public Color pressedColor = Color.FromBytes(200, 200, 200);
    public Color disabledColor = Color.FromBytes(200, 200, 200, 128);
    public float colorMultiplier = 1;
    public float fadeDuration = 0.1f;

    public Color this[SelectionStateType state] => state switch
    {
        SelectionStateType.Pressed => pressedColor,
        SelectionStateType.Disabled => disabledColor,
        _ => normalColor,
    };
}

/// <summary>The followers of one control, in the order in which they came.</summary>
internal sealed class SelectionStateCache : List<ISelectionState>
{
    public static SelectionStateType Reduce(ControlState state) => state switch
    {
        ControlState.Pressed => SelectionStateType.Pressed,
        ControlState.Disabled => SelectionStateType.Disabled,
        _ => SelectionStateType.Normal,
    };

    // By index: a follower that wakes others makes the list grow.
    public void Show(ControlState state, bool instant)
    {
        for (var index = 0; index < Count; index++)
            this[index].DoStateTransition(Reduce(state), instant);
    }

    public void ClearStates() => ForEach(static follower => follower.InstantClearState());

    /// <summary>Moves a follower's registration from one control to another, and shows that one's state at once.</summary>
    public static void Move(ISelectionState follower, ref ISelectionStateGroup? group, ISelectionStateGroup? next)
    {
        if (group != next)
        {
            group?.UnregisterSelectionState(follower);
            (group = next)?.RegisterSelectionState(follower);
        }

        if (group is null)
            follower.InstantClearState();
        else
            follower.DoStateTransition(group.currentSelectionState, instant: true);
    }
}
