using Engine.Input;

namespace Engine.Ui;

/// <summary>One line that the player types. Unless they are set, its labels are its children Text and Placeholder.</summary>
public class InputField : Control, IFocusHandler
{
    private const float CaretWidth = 2;
    private const double BlinkSeconds = 0.5;

    private readonly Subject<string> _changed = new();
    private readonly Subject<string> _submitted = new();
    private readonly Subject<string> _editEnded = new();
    private Image? _caretMark;
    private string _text = "";
    private int _caret;
    private double _editedAt;

    public Label? Label { get => field ??= Object.FindByName<Label>("Text"); set; }

    public Label? Placeholder { get => field ??= Object.FindByName<Label>("Placeholder"); set; }

    public string Text
    {
        get => _text;
        set => Edit(value ?? "", int.MaxValue);
    }

    /// <summary>The most letters that the player can type; 0 is no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>Shows a star for every letter.</summary>
    public bool IsSecret { get; set; }

    /// <summary>Lets Escape go on to the screen, where it would otherwise only end the typing.</summary>
    public bool PassesEscape { get; set; }

    /// <summary>Decides whether a typed letter is taken.</summary>
    public Func<char, bool>? Filter { get; set; }

    public bool IsFocused => IsSelected;

    /// <summary>The present text on subscribing, then every change.</summary>
    public Observable<string> Values => _changed.Prepend(() => _text);

    /// <summary>The text when Enter is pressed.</summary>
    public Observable<string> Submitted => _submitted;

    /// <summary>The text when the field loses the keyboard.</summary>
    public Observable<string> EditEnded => _editEnded;

    public void Focus() => UiEvents.Current.Focus = Object;

    /// <summary>The caret stays where it is in a text of the same length, such as one put into capitals.</summary>
    public void SetSilently(string text)
    {
        (_text, _caret) = (text, text.Length == _text.Length ? _caret : text.Length);
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);

        if (Label == null || !IsFocused)
            return;

        var x = Label.Rect.ToLocal(pointer.Position).X - Label.Rect.Bounds.Min.X;
        Edit(_text, Enumerable.Range(0, _text.Length + 1).MinBy(place => Math.Abs(Label.OffsetOf(place) - x)));
    }

    public virtual void OnFocus(bool focused)
    {
        var ends = IsFocused && !focused;
        IsSelected = focused && IsUsable;
        Edit(_text, int.MaxValue);

        if (ends)
            _editEnded.OnNext(_text);
    }

    public virtual void OnKeys(InputState input)
    {
        if (!IsFocused || !IsUsable)
            return;

        Insert(input.IsHeld(Key.Control) && input.WasStruck(Key.V) ? input.Clipboard.Text : input.Typed);
        ReadEditingKeys(input);
        input.TakeTyping();

        if (input.WasPressed(Key.Enter))
            _submitted.OnNext(_text);

        if (!input.WasPressed(Key.Enter) && !input.WasPressed(Key.Escape))
            return;

        if (!PassesEscape)
            input.TakeBack();

        DropFocus();
    }

    /// <summary>Takes letters alone, in a frame in which the input is locked: whoever types while a window still opens loses none.</summary>
    internal void TypeAhead(InputState input)
    {
        if (IsFocused && IsUsable)
            Insert(input.Typed);
    }

    protected override void OnStateChanged(ControlState state, bool instant) =>
        base.OnStateChanged(state is ControlState.Pressed or ControlState.Selected ? ControlState.Highlighted : state, instant);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        DropFocus();
    }

    protected override void OnUpdate()
    {
        if (_caretMark != null)
            _caretMark.Enabled = IsFocused && (int)((Time.Unscaled - _editedAt) / BlinkSeconds) % 2 == 0;
    }

    private void DropFocus()
    {
        if (UiEvents.Current.Focus == Object)
            UiEvents.Current.Focus = null;
    }

    private void ReadEditingKeys(InputState input)
    {
        if (input.WasStruck(Key.Backspace) && _caret > 0)
            Edit(_text.Remove(_caret - 1, 1), _caret - 1);
        else if (input.WasStruck(Key.Delete) && _caret < _text.Length)
            Edit(_text.Remove(_caret, 1), _caret);
        else if (input.WasStruck(Key.Left) || input.WasStruck(Key.Right))
            Edit(_text, _caret + (input.WasStruck(Key.Left) ? -1 : 1));
        else if (input.WasStruck(Key.Home) || input.WasStruck(Key.End))
            Edit(_text, input.WasStruck(Key.Home) ? 0 : int.MaxValue);
    }

    private void Insert(ReadOnlySpan<char> letters)
    {
        foreach (var letter in letters)
        {
            // The filter is asked about halves of emoji too, so that it can say why nothing appears.
            if (!char.IsControl(letter) && (MaxLength <= 0 || _text.Length < MaxLength) && Filter?.Invoke(letter) != false
                && !char.IsSurrogate(letter))
                Edit(_text.Insert(_caret, letter.ToString()), _caret + 1);
        }
    }

    private void Edit(string text, int caret)
    {
        var differs = text != _text;
        (_text, _caret, _editedAt) = (text, Math.Clamp(caret, 0, text.Length), Time.Unscaled);
        Show();

        if (differs)
            _changed.OnNext(text);
    }

    private void Show()
    {
        if (Placeholder != null)
            Placeholder.Enabled = _text.Length == 0;

        if (Label == null)
            return;

        (Label.ReadsRuns, Label.Text) = (false, IsSecret ? new string('*', _text.Length) : _text);

        if (IsFocused)
            ShowCaret(Label);
    }

    private void ShowCaret(Label label)
    {
        if (_caretMark == null)
        {
            _caretMark = UiRect.Create("Caret", label.Object).Object.Add<Image>();
            (_caretMark.Picture, _caretMark.Color) = (Theme.Current.FindPicture(Theme.PlainPicture), Theme.Current.Accent);
        }

        // Text longer than the field slides, so that the caret stays in sight.
        var x = label.OffsetOf(_caret);
        _caretMark.Rect.Pin(new Vector2(0, 0.5f), new Vector2(x, 0), new Vector2(CaretWidth, label.FontSize * 1.2f));
        label.Rect.AnchoredPosition = new Vector2(Math.Min(0, label.Rect.Width - x - 2 * CaretWidth), 0);
    }
}
