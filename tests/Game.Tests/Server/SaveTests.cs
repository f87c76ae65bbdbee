using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

public sealed class SaveTests
{
    [Fact]
    public void A_spoiled_save_is_set_aside_or_plays() => Assert.InRange(SaveDamage.Try(count: 80, seed: 1), 20, 79);

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("[]")]
    [InlineData("""{ "userRepository": { "10001": null } }""")]
    public void What_is_no_save_never_replaces_one_and_is_kept_when_found_in_its_place(string text)
    {
        using var game = new HeadlessGame();
        var sound = File.ReadAllText(game.SavePath);

        Assert.False(game.Server.Database.SetUserInfoJsonFromFile(text));
        Assert.Equal(sound, File.ReadAllText(game.SavePath));

        File.WriteAllText(game.SavePath, text);
        var notices = new RecordedNotices();
        CGameNetwork.Instance.Notices = notices;
        Assert.NotEmpty(OfflineSession.LogIn().UserHeroes);
        Assert.Equal(text, File.ReadAllText(game.SavePath + ".damaged"));
        Assert.Contains(".damaged", Assert.Single(notices.Told));
    }

    [Fact]
    public void Requests_before_the_login_leave_the_save_alone()
    {
        using var game = new HeadlessGame();
        var sound = File.ReadAllText(game.SavePath);
        game.Loop.Provide(new MockCommonServer(new MockDatabase(game.SavePath), game.Calendar, Dice.Rules));

        Assert.False(game.Send(new Kav.CLoginBeforeProtocolParameter()).has_error);
        Assert.True(game.Send(new Kav.CGetUserInfoProtocolParameter()).has_error);
        Assert.Equal(sound, File.ReadAllText(game.SavePath));
    }

    [Fact]
    public void Answers_that_leave_the_disk_to_another_thread_still_come_in_order_saved_and_whole()
    {
        using var game = new HeadlessGame();
        game.Server.SavesInBackground = true;
        var (blockade, heard) = (game.SavePath + ".tmp", new List<(bool Failed, string InFile)>());
        var answers = Enumerable.Range(1, 6).Select(Rename).ToList();

        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                game.Pilot.Frames();
                return answers.TrueForAll(answer => answer.IsCompleted);
            },
            TimeSpan.FromMinutes(1)));
        Assert.Equal([(false, "1"), (false, "2"), (true, "2"), (false, "4"), (false, "5"), (false, "6")], heard);

        async Task Rename(int number)
        {
            var reply = await game.Server.Answer(() =>
            {
                // The third finds no room on the disk.
                if (number == 3)
                    Directory.CreateDirectory(blockade);
                else if (number == 4)
                    Directory.Delete(blockade);

                game.Server.User.nickname = $"Cadet {number}!";
                return new Kav.CSetNicknameProtocolResponse();
            });

            heard.Add((reply.has_error, File.ReadAllText(game.SavePath).Split("Cadet ")[1].Split('!')[0]));
        }
    }

    [Fact]
    public void A_copy_of_the_save_stays_in_its_folder()
    {
        using var game = new HeadlessGame();
        Assert.Throws<ArgumentException>(() => game.Server.Database.CopyToUserInfoFile("../elsewhere"));

        game.Server.Database.CopyToUserInfoFile("before");
        game.Win(18100004);
        Assert.True(game.Server.Database.CopyFromUserInfoFile(DataFolder.Current.PathOf("userinfo/before.kav")));
        Assert.Null(game.Server.SelectUserClearedStage(18100004));
    }
}
