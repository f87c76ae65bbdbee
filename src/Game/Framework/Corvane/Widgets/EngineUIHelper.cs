namespace Quillmarsh.Corvane;

/// <summary>Locks that keep a button from being pressed twice.</summary>
public static partial class EngineUIHelper
{
    /// <summary>Keeps the button from being used while the task runs, and puts it back as it was however that ends.</summary>
    public static async Task LockButton(this Task task, Button button, CancellationToken cancellationToken = default)
    {
        var before = button.Interactable;
        CUIFunc.SetInteractable(button, false);

        try
        {
            await task.WaitAsync(cancellationToken);
        }
        finally
        {
            CUIFunc.SetInteractable(button, before);
        }
    }

    /// <inheritdoc cref="LockButton(Task, Button, CancellationToken)"/>
    public static async Task<T> LockButton<T>(this Task<T> task, Button button, CancellationToken cancellationToken = default)
    {
        await ((Task)task).LockButton(button, cancellationToken);
        return await task;
    }

    private static async Task Unlock(Button button, float seconds)
    {
        button.Interactable = false;
        await button.DelaySeconds(seconds, Clock.Unscaled);
        button.Interactable = true;
    }
}

/// <summary>Switches a button off for the length of a <c>using</c>.</summary>
public sealed class ButtonEnabledScope : IDisposable
{
    private readonly Button m_Button;

    public ButtonEnabledScope(Button button)
    {
        m_Button = button != null ? button : throw new ArgumentNullException(nameof(button));
        m_Button.Enabled = false;
    }

    public void Dispose() => m_Button.Enabled = true;
}
