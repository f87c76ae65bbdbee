namespace Kav.UserData;

/// <summary>Knows which parts of the game are open to the player, which of them are new, and why the others are locked.</summary>
public sealed partial class ContentManager
{
    /// <summary>What the lobby is to bring into view when the player returns to it.</summary>
    public CONTENT_OPEN_TYPE gotoContentType;

    private static readonly Dictionary<CONTENT_OPEN_TYPE, ContentType> LobbyTypes = new()
    {
        [CONTENT_OPEN_TYPE.CAMPAIGN] = ContentType.Campaign,
        [CONTENT_OPEN_TYPE.SCANNER] = ContentType.Scanner,
        [CONTENT_OPEN_TYPE.SHOP] = ContentType.Shop,
        [CONTENT_OPEN_TYPE.LAB] = ContentType.Lab,
        [CONTENT_OPEN_TYPE.FABRICATOR] = ContentType.Capsule,
        [CONTENT_OPEN_TYPE.CARGO] = ContentType.Cargo,
        [CONTENT_OPEN_TYPE.COLLECTION] = ContentType.Collection,
        [CONTENT_OPEN_TYPE.MISSION] = ContentType.Mission,
    };

    public static ContentManager Instance => GameLoop.Current.Service<ContentManager>();

    private static CUserInfo User => CUserInfo.Instance;

    private static int NewlyWonStage =>
        CConfirmationManager.Instance.GetConfirmationValueByType(nameof(CONFIRMATION_TYPE.CAMPAIGN_STAGE_CLEAR));

    public CONTENT_OPEN_TYPE contentTypeToContentOpenType(ContentType type) => LobbyTypes.FirstOrDefault(pair => pair.Value == type).Key;

    public ContentType contentOpenTypeToContentType(CONTENT_OPEN_TYPE type) => LobbyTypes.GetValueOrDefault(type, ContentType.None);

    public CONTENT_BASE_TYPE ContentTypeToContentBaseType(ContentType type) => type switch
    {
        ContentType.Capsule => CONTENT_BASE_TYPE.FABRICATOR,
        ContentType.Lab => CONTENT_BASE_TYPE.LAB_RENEGADES,
        ContentType.Cargo => CONTENT_BASE_TYPE.CARGO,
        ContentType.CollectionMap => CONTENT_BASE_TYPE.COLLECTION_MAP,
        ContentType.Scanner => CONTENT_BASE_TYPE.SCANNER,
        ContentType.Campaign => CONTENT_BASE_TYPE.CAMPAIGN,
        ContentType.Bridge => CONTENT_BASE_TYPE.BRIDGE,
        ContentType.Shop => CONTENT_BASE_TYPE.SHOP,
        ContentType.SoulDive => CONTENT_BASE_TYPE.SOULDIVE,
        _ => CONTENT_BASE_TYPE.NONE,
    };

    public bool IsOpenedContent(CONTENT_OPEN_TYPE type) =>
        Tables.ContentOpenTable.FindByContentType(type) is { } rule && CheckOpenCondition(rule.condition, rule.condition_value);

    public bool CheckOpenCondition(CONTENT_OPEN_CONDITION condition, int value) => condition switch
    {
        CONTENT_OPEN_CONDITION.NONE => true,
        CONTENT_OPEN_CONDITION.STAGE_CLEAR => User.HasUserClearedStage(value),
        CONTENT_OPEN_CONDITION.CONTENT_ENTER => User.GetContentStatInfoById((CONTENT_BASE_TYPE)value) is { IsOpened: true },
        _ => false,
    };

    /// <summary>What this condition opens, if that is open.</summary>
    public CONTENT_OPEN_TYPE IsOpenedContentByCondition(CONTENT_OPEN_CONDITION condition, int value) =>
        Tables.ContentOpenTable.Values.FirstOrDefault(row => row.condition == condition && row.condition_value == value) is { } rule
        && IsOpenedContent(rule.type)
            ? rule.type
            : CONTENT_OPEN_TYPE.NONE;

    public bool IsExposedContent(CONTENT_BASE_TYPE type) => User.GetContentStatInfoById(type) is { IsExposed: true };

    /// <summary>Whether the lobby shows it unlocked: it has been shown opening, or was never locked.</summary>
    public bool IsExposedByLobbyContentType(ContentType type) =>
        IsExposedContent(ContentTypeToContentBaseType(type))
        || (type == ContentType.Scanner && IsExposedContent(CONTENT_BASE_TYPE.COLLECTION_MAP))
        || RuleOf(type) is { condition: CONTENT_OPEN_CONDITION.NONE };

    /// <summary>Whether it is open but has not been shown so.</summary>
    public bool IsUnlockingContent(ContentType type) =>
        IsOpenedContent(contentTypeToContentOpenType(type)) && !IsExposedByLobbyContentType(type);

    public bool IsUnlockingContentByOpenType(CONTENT_OPEN_TYPE type) => IsUnlockingContent(contentOpenTypeToContentType(type));

    public bool ImmediatelyShowOpenContentPopup(CONTENT_BASE_TYPE type) => type == CONTENT_BASE_TYPE.SHOP;

    /// <summary>Whether what the player has just done is what opens it.</summary>
    public bool IsOpeningContent(CONTENT_OPEN_CONDITION condition, CONTENT_OPEN_TYPE type) =>
        Tables.ContentOpenTable.FindByContentType(type) is { } rule && condition switch
        {
            CONTENT_OPEN_CONDITION.STAGE_CLEAR => NewlyWonStage == rule.condition_value,
            CONTENT_OPEN_CONDITION.CONTENT_ENTER => IsUnlockingContentByOpenType(type),
            _ => false,
        };

    /// <summary>Tells the player what opens a locked part.</summary>
    public void ShowLockInfoToastMessage(ContentType type)
    {
        if (RuleOf(type) is not { } rule)
            return;

        var reason = rule.condition switch
        {
            CONTENT_OPEN_CONDITION.CONTENT_ENTER =>
                Words.Of("CONTENT_OPEN_CONTENT_ENTER",
                    Tables.ContentGuideTable.FindByContentType((CONTENT_BASE_TYPE)rule.condition_value)?.title ?? ""),
            CONTENT_OPEN_CONDITION.STAGE_CLEAR =>
                Words.Of("CONTENT_OPEN_STAGE_CLEAR", Tables.CampaignStageTable13[rule.condition_value]?.title3 ?? ""),
            _ => "",
        };

        IContentScreens.Current.ShowLockInfo(rule.condition == CONTENT_OPEN_CONDITION.PREPARING
            ? Words.Or("CONTENT_OPEN_DONT_UPDATE", "Preparing...")
            : Words.Of("CONTENT_OPEN_DONT_ENTER", reason));
    }

    private ContentOpenTableData? RuleOf(ContentType type) => Tables.ContentOpenTable.FindByContentType(contentTypeToContentOpenType(type));
}
