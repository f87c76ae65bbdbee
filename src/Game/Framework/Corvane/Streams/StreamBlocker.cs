namespace Quillmarsh.Corvane;

/// <summary>One word of flags for the whole game. Whoever names a flag is told to stand still while it is set.</summary>
public static class StreamBlocker
{
    private static State Now => GameLoop.Current.Service<State>();

    public static void Block(int flagID)
    {
        Now.Word |= flagID;
        Announce($"Blocked={flagID}");
    }

    public static void UnBlock(int flagID)
    {
        Now.Word &= ~flagID;
        Announce($"UnBlock={flagID}");
    }

    /// <summary>Clears all the flags if any of them is set.</summary>
    public static void Toggle(int flagID)
    {
        if ((Now.Word & flagID) == 0)
            Block(flagID);
        else
            UnBlock(flagID);
    }

    /// <summary>The receiver hears of every change from now on, but not how things stand.</summary>
    public static void _AddToListener(int flagID, _IPassNotifierReceiver receiver) => Now.Listeners.Add((flagID, receiver));

    public static void _RemoveListener(_IPassNotifierReceiver receiver)
    {
        if (Now.Listeners.RemoveAll(listener => listener.Receiver == receiver) == 0)
            throw new ArgumentException("BlockWhen Cannot find listener");
    }

    private static void Announce(string change)
    {
        Log.Info(change);

        // A receiver that is let through may well add or remove others.
        foreach (var (flag, receiver) in Now.Listeners.ToArray())
            receiver.SetPass((flag & Now.Word) <= 0);
    }

    private sealed class State
    {
        public readonly List<(int Flag, _IPassNotifierReceiver Receiver)> Listeners = [];
        public int Word;
    }
}

/// <summary>Something that lets values through, or not, as <see cref="StreamBlocker"/> says.</summary>
public interface _IPassNotifierReceiver
{
    void SetPass(bool pass);
}
