namespace Kav.Features.Campaign;

/// <summary>The confirmation store's entries by their type, as the map and the warp panel ask for them.</summary>
internal static class CampaignNews
{
    private static CConfirmationManager Store => CConfirmationManager.Instance;

    public static bool IsPending(this CONFIRMATION_TYPE type) => Store.HasConfirmationOnlyType($"{type}");

    public static bool IsPending(this CONFIRMATION_TYPE type, int id) => Store.HasConfirmation($"{type}_{id}");

    /// <summary>The id in the first entry of the type, or -1 without one.</summary>
    public static int Value(this CONFIRMATION_TYPE type) => Store.GetConfirmationValueByType($"{type}");

    public static List<int> Values(this CONFIRMATION_TYPE type) => Store.GetConfirmationValueListByType($"{type}");

    public static void Remove(this CONFIRMATION_TYPE type, int id) => Store.RemoveConfirmation($"{type}_{id}");

    public static void RemoveFirst(this CONFIRMATION_TYPE type) => Store.RemoveConfirmationOnlyType($"{type}");

    public static void RemoveAll(this CONFIRMATION_TYPE type) => Store.RemoveAllConfirmation($"{type}");

    /// <summary>Whether the map has yet to play the change that this row brings to its object.</summary>
    public static bool AwaitsItsChange(this CampaignMapObject13Data row) =>
        Store.HasConfirmation($"{CONFIRMATION_TYPE.CAMPAIGN_STAGE_RELATED_OBJECT}_{row.object_id}_{row.stage_id}");
}
