using Kav.Battle.Rules;

namespace Kav.Features.Lobby;

/// <summary>Where a screen sends the player in the lobby.</summary>
public sealed class CLobbySceneData
{
    public ContentType destContent = ContentType.None;
    public ContentType entryContent = ContentType.None;

    /// <summary>Something that has just opened, and whose card is to stand in the middle.</summary>
    public ContentType openContent = ContentType.None;

    public ACTOR_TYPE actor;
    public long actor_idx;
    public LAB_CATEGORY lab_menu;

    /// <summary>The fabricator reads it by itself.</summary>
    public SelectedIndex fabType;

    /// <param name="hero">Whose page is shown; without one, that of the hero last seen.</param>
    public static CLobbySceneData ToLab(ContentType from, CUserHeroVO? hero, LAB_CATEGORY page) => new()
    {
        destContent = ContentType.Lab,
        entryContent = from,
        actor = ACTOR_TYPE.HERO,
        actor_idx = hero?.HeroIdx ?? 0,
        lab_menu = page,
    };
}

/// <summary>How the player comes to the cards.</summary>
public sealed class Data_PanelLobbyNew : ISetData
{
    public ContentType entryContent;
    public ContentType destContent = ContentType.Lobby;
    public ContentType openContent = ContentType.None;
    public ACTOR_TYPE actor;
    public long actor_idx;
    public LAB_CATEGORY lab_menu;

    /// <summary>Whose card stands in the middle.</summary>
    public ContentType Focus =>
        openContent != ContentType.None ? openContent : destContent != ContentType.Lobby ? destContent : entryContent;

    public static Data_PanelLobbyNew From(CLobbySceneData? wish) => wish is null ? new() { entryContent = ContentType.Campaign } : new()
    {
        entryContent = wish.entryContent,
        destContent = wish.destContent,
        openContent = wish.openContent,
        actor = wish.actor,
        actor_idx = wish.actor_idx,
        lab_menu = wish.lab_menu,
    };
}

/// <summary>The tabs of a hero or persona in the lab.</summary>
public enum LAB_CATEGORY
{
    NONE,
    INFO,
    LEVEL,
    GEARS,
    SKILL,
    SOULDIVE,
}

/// <summary>The draw buttons of the fabricator.</summary>
public enum SelectedIndex
{
    None,
    Persona1,
    Persona10,
    Equipment1,
    Equipment10,
    Hero,
}
