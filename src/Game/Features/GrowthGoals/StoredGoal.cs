using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Features.GrowthGoals;

/// <summary>Reads the goals that wait in the settings for the lab and the fabricator.</summary>
public static class StoredGoal
{
    /// <summary>The goal under a key, once. The key goes first: a damaged text must not meet the player at every visit.</summary>
    public static TGoal? Take<TGoal>(string key)
        where TGoal : class
    {
        if (Preferences.GetValue(key, "") is not { Length: > 0 } text)
            return null;

        Preferences.DeleteKey(key);

        try
        {
            return GameJson.Deserialize<TGoal>(text);
        }
        catch (JsonException fault)
        {
            Log.Warning($"The stored growth goal cannot be read: {fault.Message}");
            return null;
        }
    }
}
