using Engine.Hosting;
using Kav.DevTools;
using Kav.Features.Popups;

namespace Game.Tests.Popups;

public sealed class AttendanceCardTests
{
    [Fact]
    public void The_new_day_is_stamped_after_a_moment_and_only_then_counted()
    {
        using var game = new HeadlessGame();
        var minerals = game.User.Minerals.CurrentValue;
        Attend(game, day: 2);

        game.Pilot.Run(0.9f);
        Assert.Single(Sight.All("sp_Stamp"));
        Assert.Equal(minerals, game.User.Minerals.CurrentValue);

        game.Pilot.RunUntil(() => !EventSystemManager.IsLock);
        Assert.Equal(2, Sight.All("sp_Stamp").Count);
        Assert.Equal(minerals + 8000, game.User.Minerals.CurrentValue);

        game.Pilot.Tap("btn_Close");
        game.Pilot.RunUntil(() => !UiManager.Instance.HasOpenPopups);
        AttendanceManager.Instance.OpenAttendance();
        game.Pilot.Run(0.8f);
        Assert.Equal(2, Sight.All("sp_Stamp").Count);
        Assert.False(EventSystemManager.IsLock);
    }

    [Fact]
    public void The_last_day_presents_its_persona_only_the_first_time()
    {
        using var game = new HeadlessGame();

        foreach (var isNew in new[] { true, false })
        {
            Attend(game, day: 7);
            game.Pilot.Run(4);
            Assert.Equal((isNew, isNew), (Sight.Find("txt_PersonaName") != null, Sight.Find("sp_EventBG") == null));

            game.Pilot.Tap("btn_Close");
            game.Pilot.RunUntil(() => !UiManager.Instance.HasOpenPopups);
            game.Calendar.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void A_card_taken_away_before_its_stamp_still_brings_the_gift_and_frees_the_input()
    {
        using var game = new HeadlessGame();
        var personas = game.User.UserPersonas.Count;
        Attend(game, day: 7);

        UiManager.Instance.CloseAllPopup();
        game.Pilot.RunUntil(() => !EventSystemManager.IsLock);

        Assert.Equal(personas + 1, game.User.UserPersonas.Count);
        Assert.Null(UiManager.Instance.GetPopup<Popup_FirstTimeAcquiredPersona>());
    }

    [Theory]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)]
    [InlineData(7, false, true)]
    public void The_last_gift_is_named_as_it_comes_or_came(int today, bool wasAboard, bool comesInPerson)
    {
        using var game = new HeadlessGame();
        var gift = AttendanceRewardTable.Packaged.Values.MaxBy(row => row.day)!;
        var echo = Tables.ItemData2Table.Require(RewardUtil.ConvertRewardUID(gift.reward_type, gift.reward_id));

        if (wasAboard)
            OfflineSession.Cheat(server => server.AddUserPersona(gift.reward_id));

        Attend(game, today);
        game.Pilot.Tap("btn_Close");
        game.Pilot.RunUntil(() => !UiManager.Instance.HasOpenPopups);
        game.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
        AttendanceManager.Instance.OpenAttendance();
        game.Pilot.Tap("griditem_attendancespecialcell");
        game.Pilot.WaitFor("popup_itemrewardinfo");

        Assert.Equal(
            comesInPerson ? (Tables.PersonaBasicTable.Require(gift.reward_id).name, "1") : (echo.name, $"{gift.owned_qty}"),
            (TextOf("txt_RewardName"), TextOf("txt_ItemCnt")));

        static string TextOf(string label) => Sight.TextsOf(Sight.Find(label)!)[0];
    }

    private static void Attend(HeadlessGame game, int day)
    {
        UiBoot.RunStandalone();
        OfflineSession.Cheat(server => server.Records.userAttendance.last_recv_reward_day = day - 1);
        game.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
    }
}
