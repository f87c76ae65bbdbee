namespace Kav.Ui.Hud;

/// <summary>What a screen wants the top HUD to show above it. The HUD keeps this very record, and writes into it.</summary>
public sealed class Data_PanelMainHud : ISetData
{
    /// <summary>A back button and the title stand where the profile would.</summary>
    public bool isBack;

    public ContentType beforeContentType = ContentType.Lobby;
    public ContentType contentType = ContentType.Lobby;
    public ContentSubType contentSubType = ContentSubType.None;
    public bool isOnlyTitle;
    public string title = "";

    /// <summary>Whether the lobby is to look for parts of the game that have just opened.</summary>
    public bool isBackToLobby = true;

    public List<HUD_RESOURCE_TYPE> resources = [];
    public bool isOption;
    public bool isHome;

    /// <summary>Runs first when the player steps back from the screen.</summary>
    public Action? actBack;

    public static Data_PanelMainHud ForLobby() =>
        new() { isOption = true, resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.FuelsWithTimer] };

    public Data_PanelMainHud Clone()
    {
        var copy = (Data_PanelMainHud)MemberwiseClone();
        copy.resources = [.. resources];
        return copy;
    }
}

/// <summary>The counters of the HUD. Currencies have their resource's number, essences their item's id.</summary>
public enum HUD_RESOURCE_TYPE
{
    None = -1,
    Minerals = 1,
    Fuels = 2,
    SkillBooks = 3,
    EquipBoxes = 4,
    SpecialPieces = 6,
    DNAs = 9,
    FuelsWithTimer = 20,
    Stars = 31,
    Trophies = 32,
    SliceFileDisk = 33,
    PersonaPieces = 201,
    Essence_Red = 19800201,
    Essence_Blue = 19800202,
    Essence_Yellow = 19800203,
    Essence_Green = 19800204,
    Essence_Purple = 19800205,
}

/// <summary>The two tabs of the lab.</summary>
public enum ContentSubType
{
    LAB_RENEGADES,
    LAB_SOULS,
    None,
}
