namespace Kav.DevTools.Samples;

/// <summary>Opens one screen for real, with its code running on sample data. Found by type.</summary>
public interface IScreenSample
{
    /// <summary>What <c>--screen</c> calls it; by custom the key of its template.</summary>
    string Key { get; }

    /// <summary>The UI is running by then, and a new offline player is logged in.</summary>
    Task Open();
}

/// <summary>A sample without the room that belongs around it, so that some of its buttons lead nowhere.</summary>
public interface IPreview : IScreenSample;

/// <summary>A sample whose screen only has to be asked to open.</summary>
internal abstract class ScreenSample(string key, Action open) : IScreenSample
{
    public string Key => key;

    public Task Open()
    {
        open();
        return Task.CompletedTask;
    }
}
