using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Features.GrowthGoals;

/// <summary>Reads what waits in the settings for the next visit to the lab or the fabricator.</summary>
public static class StoredGoal
{
    /// <summary>What waits under a key, once. The key goes first: a damaged text must not meet the player at every visit.</summary>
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
            Log.Warning($"{key} cannot be read: {fault.Message}");
            return null;
        }
    }
}
