namespace Engine.Ui;

/// <summary>A control that is on or off. Set by code it announces as if it had been tapped, unless it is set silently.</summary>
public class Toggle : Control, IClickHandler
{
    private readonly Subject<bool> _changed = new();
    private readonly List<(SceneObject Target, bool When)> _followers = [];
    private bool _isOn;

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, announce: true);
    }

    /// <summary>The present value on subscribing, then every change.</summary>
    public Observable<bool> Values => _changed.Prepend(() => _isOn);

    public Observable<bool> Changed => _changed;

    /// <summary>Unless one is set, the nearest group above it.</summary>
    public ToggleGroup? Group
    {
        get => field != null ? field : Object.InParents<ToggleGroup>();
        set
        {
            Group?.Leave(this);
            field = value;
            Group?.Join(this);
        }
    }

    public void SetSilently(bool isOn) => Set(isOn, announce: false);

    /// <summary>Keeps an object active exactly while the toggle has this value.</summary>
    public void ShowWhen(bool isOn, SceneObject target)
    {
        _followers.Add((target, isOn));
        target.SetActive(isOn == _isOn);
    }

    public virtual void OnClick(PointerEvent pointer)
    {
        if (!IsUsable || (_isOn && Group is { AllowsNone: false }))
            return;

        ShowHit();
        IsOn = !_isOn;
    }

    /// <summary>Shows a new value, silent ones too, before anybody is told.</summary>
    protected virtual void OnSwitched(bool isOn)
    {
        foreach (var (target, when) in _followers)
            target.SetActive(when == isOn);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Group?.Join(this);
    }

    internal void Set(bool isOn, bool announce)
    {
        if (isOn == _isOn)
            return;

        _isOn = isOn;
        OnSwitched(isOn);

        if (isOn)
            Group?.SwitchOffAllBut(this, announce);

        // A listener of the one that went off may have turned this one off again, and said so.
        if (announce && _isOn == isOn)
            _changed.OnNext(isOn);
    }
}

/// <summary>Lets only one of the toggles below it be on. The one that goes off announces first.</summary>
public class ToggleGroup : UiComponent
{
    /// <summary>Whether a tap may switch off the one that is on.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The group's toggles that have been enabled or switched on so far.</summary>
    public List<Toggle> Toggles { get; } = [];

    public Toggle? Chosen => Toggles.Find(toggle => toggle != null && toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        Toggles.RemoveAll(static member => member == null);

        if (!Toggles.Contains(toggle))
            Toggles.Add(toggle);
    }

    internal void Leave(Toggle toggle) => Toggles.Remove(toggle);

    internal void SwitchOffAllBut(Toggle? kept, bool announce)
    {
        if (kept != null)
            Join(kept);

        for (var index = 0; index < Toggles.Count && (kept == null || kept.IsOn); index++)
        {
            if (Toggles[index] != null && Toggles[index] != kept)
                Toggles[index].Set(false, announce);
        }
    }
}
