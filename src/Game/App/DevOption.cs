namespace Kav.App;

/// <summary>What a player's start switches off.</summary>
public static class DevOption
{
    /// <summary>The console keeps only errors, unless the command line asked to hear everything.</summary>
    public static void Initialize()
    {
        if (Log.PrintFrom > LogLevel.Info)
            Log.PrintFrom = LogLevel.Error;
    }
}
