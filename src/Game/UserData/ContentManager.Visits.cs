namespace Kav.UserData;

// What happens when the player first sees a part of the game, and first enters it.
public sealed partial class ContentManager
{
    private readonly HashSet<CONTENT_BASE_TYPE> _beingOpened = [];

    /// <summary>What a first visit has opened, until the player is told.</summary>
    private CONTENT_OPEN_TYPE _openedByVisit;

    /// <summary>Until the first fight after the lessons is won, the map holds nobody up with its guide and the day's gift.</summary>
    private static bool IsHurrying => !User.HasUserClearedStage(CampaignStages.FirstAfterTutorial().stage_id);

    /// <summary>Tells the server of a first visit and shows the guide, and after the campaign's also the attendance card.</summary>
    public async Task SendContentOpenProtocol(CONTENT_BASE_TYPE type, bool withGuide = true)
    {
        if (type == CONTENT_BASE_TYPE.NONE || IContentScreens.Current.IsLeadingNewcomer || (type == CONTENT_BASE_TYPE.CAMPAIGN && IsHurrying)
            || User.GetContentStatInfoById(type) is { IsOpened: true } || !await ReportVisit(type))
            return;

        if (IsOpenedContentByCondition(CONTENT_OPEN_CONDITION.CONTENT_ENTER, (int)type) is not CONTENT_OPEN_TYPE.NONE and var opened)
            _openedByVisit = opened;

        if (withGuide)
            await ShowContentGuidePopup(type);

        if (ImmediatelyShowOpenContentPopup(type))
            ShowOpenedByVisit();

        if (type == CONTENT_BASE_TYPE.CAMPAIGN)
            await AttendanceManager.Instance.OpenAttendanceWithNetwork();
    }

    public bool IsCurrentPanelLobby() => IContentScreens.Current.IsInLobby;

    public Task SendContentStatProtocol(CONTENT_BASE_TYPE type) =>
        CGameNetwork.Instance.SendUnasked(new CSetContentStatProtocolParameter { content_id = (int)type, is_exposed = true });

    /// <summary>Shows the guide if there is one, and completes when that is closed.</summary>
    public Task ShowContentGuidePopup(CONTENT_BASE_TYPE type) =>
        Tables.ContentGuideTable.FindByContentType(type) is { detail_id: not 0 }
            ? IContentScreens.Current.ShowGuide(type)
            : Task.CompletedTask;

    public void ShowOpenContentPopup(CONTENT_OPEN_CONDITION condition, int value) =>
        SetOpenContentPopup(IsOpenedContentByCondition(condition, value));

    /// <summary>Tells once what a first visit has opened, unless the player has seen it open by now.</summary>
    public void ShowOpenedByVisit()
    {
        if (IsUnlockingContentByOpenType(_openedByVisit))
            SetOpenContentPopup(_openedByVisit);

        _openedByVisit = CONTENT_OPEN_TYPE.NONE;
    }

    public void SetOpenContentPopup(CONTENT_OPEN_TYPE type)
    {
        if (type != CONTENT_OPEN_TYPE.NONE)
            IContentScreens.Current.AnnounceOpened(type);
    }

    // A screen and its HUD may both report the same visit; only the first of them shows the guide.
    private async Task<bool> ReportVisit(CONTENT_BASE_TYPE type)
    {
        if (!_beingOpened.Add(type))
            return false;

        using var busy = InputLock.Current.Hold();
        var reply = await CGameNetwork.Instance.SendUnasked(new CContentsOpenProtocolParameter { content_id = (int)type });
        _beingOpened.Remove(type);
        return reply is not null;
    }
}
