namespace Kav.Ui.Framework;

/// <summary>The usual button. Graphics below it that carry a <see cref="KavButtonWithDisabledOnChange"/> take its colours.</summary>
[TemplateKind("btn")]
public class KavButton : Button
{
    public ColorSetData colors { get => field ??= new(); set; }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        TellFollowers(static (follower, _) => follower.SetPressed(true, false));
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        TellFollowers(static (follower, disabled) => follower.SetPressed(false, disabled));
    }

    protected override void OnStateChanged(ControlState state, bool instant)
    {
        base.OnStateChanged(state, instant);

        if (state != ControlState.Pressed)
            TellFollowers(static (follower, disabled) => follower.SetDisabled(disabled));
    }

    private void TellFollowers(Action<KavButtonWithDisabledOnChange, bool> tell)
    {
        using var lease = ListPool<KavButtonWithDisabledOnChange>.Rent(out var followers);

        foreach (var follower in Object.AllInChildren(followers))
        {
            follower.Setup(colors);
            tell(follower, !Interactable);
        }
    }
}

/// <summary>Multiplies the colour that its graphic woke with by that of the button's state.</summary>
public sealed class KavButtonWithDisabledOnChange : Component
{
    private Color m_BaseColor;
    private ColorSetData m_Colors = new();

    public void Setup(ColorSetData colors) => m_Colors = colors;

    public void SetDisabled(bool disabled)
    {
        if (m_BaseColor != Color.Clear)
            SetPressed(false, disabled);
    }

    public void SetPressed(bool pressed, bool disabled)
    {
        var state = disabled ? SelectionStateType.Disabled : pressed ? SelectionStateType.Pressed : SelectionStateType.Normal;

        Object.Get<Graphic>()?.Color = m_BaseColor * m_Colors[state];
    }

    protected override void OnCreated() => m_BaseColor = Object.Get<Graphic>()?.Color ?? Color.Clear;
}

/// <summary>
/// A button that announces its states, so that a KavText in it can dim itself. One that shades nothing announces nothing.
/// </summary>
public class KavButtonHasText : Button
{
    private readonly Subject<int> m_OnChageState = new();

    /// <summary>What is taken from the colour of the text while the button is disabled.</summary>
    public Color disabledColor { get; set; } = new(0.25f, 0.25f, 0.25f, 0);

    /// <summary>The number of each new <see cref="ControlState"/>.</summary>
    public Observable<int> OnChageStateAsObservable() => m_OnChageState;

    protected override void OnStateChanged(ControlState state, bool instant)
    {
        base.OnStateChanged(state, instant);

        if (ShadesStates)
            m_OnChageState.OnNext((int)state);
    }
}

/// <summary>Switches the button beside it off for some seconds of game time after each click.</summary>
public sealed class UIButtonTimer : MonoBase
{
    public float TimerSeconds;

    protected override void OnCreated()
    {
        if (TimerSeconds > 0 && Object.Get<Button>() is { } button)
            button.Clicked.Subscribe(_ => Rest(button).Forget()).AddTo(this);
    }

    private async Task Rest(Button button)
    {
        button.Enabled = false;
        await this.DelaySeconds(TimerSeconds, Clock.Scaled);
        button.Enabled = true;
    }
}
