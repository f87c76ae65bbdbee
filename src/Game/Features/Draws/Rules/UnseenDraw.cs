using Kav.Features.GrowthGoals;
using Kav.Features.Lobby;
using Kav.Framework.Json;

namespace Kav.Features.Draws.Rules;

/// <summary>A draw that has been paid and granted, until its results have been shown.</summary>
public sealed class UnseenDraw
{
    public string player = "";
    public SelectedIndex draw;
    public List<FabricatorData> results = [];

    public static void Remember(SelectedIndex draw, List<FabricatorData> results)
    {
        var unseen = new UnseenDraw { player = CUserInfo.Instance.UserId, draw = draw, results = results };

        Settings.Current.Set(PlayerSettings.UnseenDraw, GameJson.Serialize(unseen));
    }

    public static void Forget() => Settings.Current.Delete(PlayerSettings.UnseenDraw);

    /// <summary>The player's unseen draw, once.</summary>
    public static UnseenDraw? Take() =>
        StoredGoal.Take<UnseenDraw>(PlayerSettings.UnseenDraw) is { draw: not SelectedIndex.None, results.Count: > 0 } unseen
        && unseen.player == CUserInfo.Instance.UserId ? unseen : null;
}
