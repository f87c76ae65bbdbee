namespace Kav.Framework;

/// <summary>Where rooms keep in the settings what concerns one player and not this device. A new game begins without any of it.</summary>
public static class PlayerSettings
{
    public const string UnseenDraw = "FabricatorUnseenDraw";
    public const string LevelGoal = "GrowthGoalLevelUpData";
    public const string DrawGoal = "GrowthGoalProduceData";

    /// <summary>Followed by the minigame and its mode.</summary>
    public const string SeenComic = "KAV_MINIGAME_TUTORIAL_";

    /// <summary>Followed by the event's id.</summary>
    public const string SilencedEvent = "KAV_SCANNER_EVENT_DONT_SHOW_AGAIN_";

    private static readonly string[] All = [UnseenDraw, LevelGoal, DrawGoal, SeenComic, SilencedEvent];

    public static void Forget()
    {
        foreach (var key in Settings.Current.Keys.Where(key => Array.Exists(All, key.StartsWith)).ToList())
            Settings.Current.Delete(key);
    }
}
