namespace Kav.UserData;

/// <summary>The news that are shown once. An entry of the confirmation store is such a name with its ids, joined by underscores.</summary>
public enum CONFIRMATION_TYPE
{
    CAMPAIGN_STAGE_SCANNER_OPEN,
    CAMPAIGN_STAGE_SCANNER_NOTICE,
    CAMPAIGN_STAGE_RELATED_OBJECT,
    CAMPAIGN_STAGE_UNLOCK,
    CAMPAIGN_UNLOCK_NOTICE_CAMPAIGN,
    CAMPAIGN_UNLOCK_NOTICE_WARP,
    CAMPAIGN_STAGE_CLEAR,
    WARP_OPEN_SPACE,
    WARP_OPEN_SPACE_NOTICE,
    CONTENT_OPEN_NOTICE,
}
