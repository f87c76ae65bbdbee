namespace Engine.Ui;

/// <summary>A control that reports clicks.</summary>
public class Button : Control, IClickHandler
{
    private readonly Subject<Unit> _clicked = new();

    public Observable<Unit> Clicked => _clicked;

    /// <summary>One listener beside those of the stream, for buttons whose meaning is replaced again and again.</summary>
    public Action? Action { get; set; }

    /// <summary>The text on the button's own object, or else the first below it.</summary>
    public Label? Label => Object.InChildren<Label>(includeInactive: true);

    public virtual void OnClick(PointerEvent pointer)
    {
        if (!IsUsable)
            return;

        ShowHit();
        Click();
    }

    /// <summary>Tells the listeners of a click, usable or not.</summary>
    public void Click()
    {
        _clicked.OnNext(Unit.Default);
        Action?.Invoke();
    }
}
