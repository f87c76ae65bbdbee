using Engine.Hosting;
using Kav.Features.Popups;

namespace Game.Tests.Popups;

public sealed class SmallPopupTests
{
    [Theory]
    [InlineData("button")]
    [InlineData("space")]
    [InlineData("back key")]
    [InlineData("scene change")]
    public void Whoever_waits_for_a_guide_goes_on_however_it_closes(string way)
    {
        using var game = new HeadlessGame();
        var ui = UiBoot.RunStandalone();
        var reading = ContentManager.Instance.ShowContentGuidePopup(CONTENT_BASE_TYPE.CAMPAIGN);

        game.Pilot.Reach("btn_Next");
        game.Pilot.Strike(Key.Right);
        game.Pilot.WaitFor("\"Stars pay for new heroes. Come back for the ones you missed.\"");
        Assert.False(reading.IsCompleted);

        Action close = way switch
        {
            "button" => () => game.Pilot.Tap("btn_Close"),
            "space" => () => game.Pilot.Strike(Key.Space),
            "back key" => ui.OnEscape,
            _ => () => ui.Clear(true),
        };

        close();
        game.Pilot.Finish(reading);

        Assert.False(ui.HasOpenPopups || EventSystemManager.IsLock);
    }

    [Fact]
    public void Every_gift_and_item_has_a_name_a_description_and_a_picture()
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();

        var rewards = AttendanceRewardTable.Packaged.Values.Select(row => (row.reward_type, row.reward_id))
            .Concat(Tables.MailboxItemTable.Values.Select(row => (row.reward_type, row.reward_id)))
            .Concat(Tables.ItemData2Table.Values.DistinctBy(item => item.category).Select(item => (199, item.id)))
            .Append(((int)USER_RESOURCE_TYPE_12.Stars, 0))
            .Append(((int)USER_RESOURCE_TYPE_12.Hero, Tables.HeroBasicTable.Keys.First()));

        foreach (var (type, uid) in rewards)
        {
            Popup_ItemRewardInfo.Open((USER_RESOURCE_TYPE_12)type, uid, 1500);
            game.Pilot.Run(0.4f);

            Assert.Equal("1,500", TextOf("txt_ItemCnt"));
            Assert.NotNull(Sight.Find("sp_RewardIcon")!.Get<Image>()!.Picture);

            foreach (var words in new[] { TextOf("txt_RewardName"), TextOf("txt_GearDesc") ?? TextOf("txt_MiscDesc") })
                Assert.DoesNotMatch("^$|Unknown|Not found", words);
        }
    }

    [Theory]
    [InlineData(0, "00m")]
    [InlineData(59, "59m")]
    [InlineData(60, "01h 00m")]
    [InlineData(125, "02h 05m")]
    public void A_maintenance_notice_tells_its_length_and_lets_the_caller_go_on_once(int minutes, string length)
    {
        using var game = new HeadlessGame();
        var (ui, continued) = (UiBoot.RunStandalone(), 0);
        var popup = ui.OpenPopup<Popup_Maintenance>(new Data_PopupMaintenance { maintenanceTime = minutes, actOk = () => continued++ });
        game.Pilot.Run(0.5f);
        Assert.Contains($" {length}", TextOf("txt_Time"));

        ui.OnEscape();
        popup.OnContinue();
        Assert.Equal(1, continued);
    }

    [Fact]
    public void A_kick_out_ignores_the_back_key_and_forgets_the_notice_before_it()
    {
        using var game = new HeadlessGame();
        var (ui, continued) = (UiBoot.RunStandalone(), false);
        var popup = ui.OpenPopup<Popup_Maintenance>(new Data_PopupMaintenance { actOk = () => continued = true });

        CGameNetwork.Instance.Notices.ShowMaintenance();
        ui.OnEscape();
        game.Pilot.Run(1);
        Assert.True(popup.IsShown);

        game.Pilot.Tap("btn_OK");
        game.Pilot.WaitFor("panel_login");
        Assert.False(continued);
    }

    [Fact]
    public void A_hero_whom_the_tables_lack_does_not_hold_up_the_flow()
    {
        using var game = new HeadlessGame();
        var ui = UiBoot.RunStandalone();

        game.Pilot.Finish(Popup_FirstTimeAcquiredHero.Present(heroId: 1));
        Assert.False(ui.HasOpenPopups);
    }

    private static string? TextOf(string label) => Sight.Find(label)?.Get<Label>()!.Text;
}
