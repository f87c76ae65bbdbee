using System.Runtime.CompilerServices;

namespace Quillmarsh.Corvane;

/// <summary>Locks that keep a button from being pressed twice.</summary>
public static partial class EngineUIHelper
{
    private static readonly ConditionalWeakTable<Button, Locks> LocksOf = [];

    /// <summary>
    /// Keeps the button from being used while the task runs, however that ends. The last of several locks puts it back as the first found it.
    /// </summary>
    public static async Task LockButton(this Task task, Button button, CancellationToken cancellationToken = default)
    {
        var locks = LocksOf.GetOrCreateValue(button);

        if (locks.Count++ == 0)
            locks.WasInteractable = button.Interactable;

        CUIFunc.SetInteractable(button, false);

        try
        {
            await task.WaitAsync(cancellationToken);
        }
        finally
        {
            if (--locks.Count == 0)
                CUIFunc.SetInteractable(button, locks.WasInteractable);
        }
    }

    /// <inheritdoc cref="LockButton(Task, Button, CancellationToken)"/>
    public static async Task<T> LockButton<T>(this Task<T> task, Button button, CancellationToken cancellationToken = default)
    {
        await ((Task)task).LockButton(button, cancellationToken);
        return await task;
    }

    private sealed class Locks
    {
        public int Count { get; set; }

        public bool WasInteractable { get; set; }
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
