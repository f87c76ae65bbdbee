namespace Kav.Minigames;

/// <summary>Lets the back key, P, a button or another window stop a round, and asks whether to go on.</summary>
public sealed class MiniGamePause : Component
{
    private Popup_MiniGamePause? _popup;

    /// <summary>A game switches this off once its round is decided.</summary>
    public bool IsAllowed
    {
        get;
        set
        {
            field = value;
            Button?.Interactable = value;
        }
    } = true;

    /// <summary>Pauses on a click, and is greyed out while that is not allowed.</summary>
    public Button? Button { get; init; }

    public Value<bool> IsPaused { get; } = new();

    /// <summary>The player wants to stop. Time runs again, and the game ends its round with the medal earned so far.</summary>
    public event Action? GaveUp;

    public void Pause()
    {
        if (!IsAllowed || IsPaused.Value || EventSystemManager.IsLock || UiManager.Instance.HasOpenPopups)
            return;

        _popup = UiManager.Instance.OpenPopup<Popup_MiniGamePause>();
        (Time.Scale, IsPaused.Value) = (0, true);
    }

    protected override void OnCreated() => Button?.Action = Pause;

    protected override void OnUpdate()
    {
        var input = InputState.Current;

        if (!IsPaused.Value)
        {
            // The player who comes back to the window must find the ball where it was.
            if (input.BackPressed || input.WasPressed(Key.P) || !input.HasFocus)
                Pause();
        }
        else if (_popup == null || !_popup.Object.ActiveSelf)
        {
            Resume();
        }
        else if (input.WasPressed(Key.P) && _popup.IsShown)
        {
            _popup.Close();
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (paused)
            Pause();
    }

    protected override void OnDisabled()
    {
        if (IsPaused.Value)
            (Time.Scale, IsPaused.Value) = (1, false);
    }

    private void Resume()
    {
        (Time.Scale, IsPaused.Value) = (1, false);

        if (_popup is { HasGivenUp: true })
            GaveUp?.Invoke();
    }
}

/// <summary>The question that a paused minigame asks. The round goes on only when this has faded, which leaves a moment to look.</summary>
public sealed class Popup_MiniGamePause : UiPopup
{
    private Button btn_Resume = null!;
    private Button btn_GiveUp = null!;

    public bool HasGivenUp { get; private set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (HasGivenUp, btn_Resume.Action, btn_GiveUp.Action) = (false, Close, GiveUp);
    }

    private void GiveUp()
    {
        HasGivenUp = true;
        Close();
    }
}
