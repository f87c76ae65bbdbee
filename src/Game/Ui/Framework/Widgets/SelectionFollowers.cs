using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>Follows the nearest <see cref="UIButton"/> or <see cref="UIToggle"/> on or above its object, also when it is moved.</summary>
public abstract class SelectionFollower : UiComponent, ISelectionState
{
    private ISelectionStateGroup? m_SelectionStateGroup;

    public abstract void DoStateTransition(SelectionStateType state, bool instant);

    public virtual void InstantClearState()
    {
    }

    protected override void OnCreated() => Follow();

    protected override void OnEnabled() => Follow();

    protected override void OnParentChanged() => Follow();

    protected override void OnDisabled() => InstantClearState();

    protected override void OnDestroyed() => SelectionStateCache.Move(this, ref m_SelectionStateGroup, null);

    private void Follow() => SelectionStateCache.Move(this, ref m_SelectionStateGroup, Object.InParents<ISelectionStateGroup>());
}

/// <summary>Hides its object while the control is disabled; or, reversed, shows it only then.</summary>
public sealed class UISelectionStateActive : SelectionFollower
{
    public bool m_ReverseAction;

    public override void DoStateTransition(SelectionStateType state, bool instant) =>
        Object.SetActive(state != SelectionStateType.Disabled != m_ReverseAction);
}

/// <summary>Tints a graphic by the control's state, and leaves the graphic's own colour alone.</summary>
public sealed class UISelectionStateColor : SelectionFollower
{
    public ColorSetData? m_ColorSetData;

    public Graphic? targetGraphic { get => field ??= Object.Get<Graphic>(); set; }

    public override void DoStateTransition(SelectionStateType state, bool instant)
    {
        if (IsActiveAndEnabled && m_ColorSetData is { } colors)
            targetGraphic?.FadeTint(colors[state] * colors.colorMultiplier, instant ? 0 : colors.fadeDuration);
    }

    public override void InstantClearState() => targetGraphic?.Tint = Color.White;
}

/// <summary>Shows another picture while the control is disabled.</summary>
public sealed class UISelectionStateSprite : SelectionFollower
{
    public Picture? m_NormalSprite;
    public Picture? m_DisabledSprite;

    public Image? targetImage { get => field ??= Object.Get<Image>(); set; }

    public override void DoStateTransition(SelectionStateType state, bool instant)
    {
        if (IsActiveAndEnabled)
            targetImage?.Picture = state == SelectionStateType.Disabled ? m_DisabledSprite : m_NormalSprite;
    }
}
