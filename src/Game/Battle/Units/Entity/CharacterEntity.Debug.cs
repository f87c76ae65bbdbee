namespace Kav.Battle.Units;

// Switches for a developer who wants to read in the log what one unit does.
public sealed partial class CharacterEntity
{
    /// <summary>Logs the targets that the unit chooses and the skills that it starts.</summary>
    public bool isDebug;

    /// <summary>Logs each operation and effect that the unit causes.</summary>
    public bool isDebugOperation;

    /// <summary>Logs the unit's trace as it is written; switching it on gives the unit a trace.</summary>
    public bool isDebugContext
    {
        get => Trace is { IsLogged: true };
        set => (value ? Trace ??= new() : Trace)?.IsLogged = value;
    }

    /// <summary>Null unless <see cref="isDebug"/> is set, so that <c>Debug?.Invoke</c> makes no text otherwise.</summary>
    internal Action<string>? Debug => isDebug ? Log.Info : null;

    private Action<string>? DebugOperation => isDebugOperation ? Log.Info : null;
}
