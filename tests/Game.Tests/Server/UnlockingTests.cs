namespace Game.Tests.Server;

public sealed class UnlockingTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly RecordedNotices _screens = new();

    public UnlockingTests() => _game.Loop.Provide<IContentScreens>(_screens);

    private static ContentManager Contents => ContentManager.Instance;

    [Fact]
    public void A_stage_opens_the_lab_which_then_counts_as_new_until_it_has_been_shown()
    {
        Contents.ShowLockInfoToastMessage(ContentType.Lab);
        Assert.Equal(["Still locked. Win stage 1-4 to open it."], _screens.Told);
        Assert.False(Contents.IsUnlockingContent(ContentType.Lab));

        _game.Win(18100004);
        Assert.True(Contents.IsOpeningContent(CONTENT_OPEN_CONDITION.STAGE_CLEAR, CONTENT_OPEN_TYPE.LAB));
        Assert.True(Contents.IsUnlockingContent(ContentType.Lab));

        _game.Pilot.Finish(Contents.SendContentStatProtocol(CONTENT_BASE_TYPE.LAB_RENEGADES));
        Assert.False(Contents.IsUnlockingContent(ContentType.Lab));
        Assert.True(Contents.IsExposedByLobbyContentType(ContentType.Lab));
    }

    [Fact]
    public void A_visit_to_the_fabricator_opens_the_cargo()
    {
        Assert.False(Contents.IsOpenedContent(CONTENT_OPEN_TYPE.CARGO));
        _game.Pilot.Finish(Contents.SendContentOpenProtocol(CONTENT_BASE_TYPE.FABRICATOR));
        Assert.True(Contents.IsOpenedContent(CONTENT_OPEN_TYPE.CARGO));
    }

    [Fact]
    public void The_campaigns_guide_and_gift_wait_for_the_first_win_after_the_tutorial_and_come_once()
    {
        _screens.IsLeadingNewcomer = true;
        _game.Pilot.Finish(Visit());
        Assert.Empty(_screens.Told);

        _screens.IsLeadingNewcomer = false;
        _game.Pilot.Finish(Visit());
        Assert.Empty(_screens.Told);

        _game.Win(18100004);
        _game.Pilot.Finish(Task.WhenAll(Visit(), Visit()));
        _game.Pilot.Finish(Visit());
        Assert.True(_game.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork()));

        Assert.Equal(["guide CAMPAIGN", "attendance"], _screens.Told);
        Assert.True(AttendanceManager.Instance.HaveRecvReward);

        static Task Visit() => Contents.SendContentOpenProtocol(CONTENT_BASE_TYPE.CAMPAIGN);
    }

    public void Dispose() => _game.Dispose();
}
