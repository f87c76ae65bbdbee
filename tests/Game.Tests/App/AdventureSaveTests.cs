using Kav.Battle.Adventure;
using Kav.DevTools;

namespace Game.Tests.App;

public sealed class AdventureSaveTests
{
    private static CAdventureSaveManager Store => CAdventureSaveManager.Instance;

    [Fact]
    public void A_saved_run_comes_back_from_the_server_until_it_is_given_up()
    {
        using var game = new HeadlessGame();
        var heard = new List<bool>();

        Store.NotifyLoadedStatus.Subscribe(heard.Add);
        Store.AddSaveData("run", new Run(7, "left"));
        Assert.True(game.Pilot.Finish(Store.SendSaveProtocol()));
        Store.RemoveSaveData("run");

        game.Pilot.Finish(Store.SendLoadProtocol());
        Assert.True(Store.GetSaveData<Run>("run", out var run));
        Assert.Equal(new Run(7, "left"), run);
        Assert.False(Store.GetSaveData<int[]>("run", out _));

        game.Pilot.Finish(Store.SendResetProtocol());
        game.Pilot.Finish(Store.SendLoadProtocol());
        Assert.False(Store.GetSaveData<Run>("run", out _));
        Assert.Equal([true, false], heard);
    }

    [Theory]
    [InlineData("not base64!")]
    [InlineData("AAAA")]
    public void What_cannot_be_read_counts_as_nothing_and_a_file_of_it_is_kept(string text)
    {
        using var game = new HeadlessGame();
        var file = DataFolder.Current.PathOf(CAdventureSaveManager.USER_ADV_PATH_FILENAME);

        OfflineSession.Cheat(server => server.InsertUserBattlePlay(text));
        game.Pilot.Finish(Store.SendLoadProtocol());
        Assert.False(Store.IsLoaded);

        File.WriteAllText(file, text);
        Assert.False(Store.LoadLocalSaveData());
        Assert.Equal(text, File.ReadAllText($"{file}.damaged"));
    }

    [Fact]
    public void Writing_before_the_load_loses_none_of_the_stored_roads()
    {
        using var game = new HeadlessGame();

        Store.AddLocalSaveData("1", new Run(1, "left"));
        Store.LocalSaveDataToFile();

        var nextStart = new CAdventureSaveManager();

        nextStart.AddLocalSaveData("2", new Run(2, "right"));
        nextStart.LocalSaveDataToFile();

        Assert.True(Store.LoadLocalSaveData());
        Assert.True(Store.GetLocalSaveData<Run>("1", out _) && Store.GetLocalSaveData<Run>("2", out _));
    }

    [Theory]
    [InlineData(true, "Go there", true, true)]
    [InlineData(true, "Give up, Cancel, Go there", true, true)]
    [InlineData(true, "Give up, Escape, Go there", true, true)]
    [InlineData(true, "Escape", false, true)]
    [InlineData(true, "Give up, Give up", false, false)]
    [InlineData(false, "Give up, Give up", false, false)]
    [InlineData(false, "Give up, Cancel", false, true)]
    [InlineData(false, "Cancel", false, true)]
    public void A_waiting_adventure_is_given_up_only_by_answers_that_say_so_twice(bool onMap, string answers, bool resumes, bool isKept)
    {
        using var game = new HeadlessGame();
        var (ui, resumed) = (UiBoot.RunStandalone(), false);
        var map = new AdventureSaveData_Minimap { adventureStages = new() { [7] = new() { status = AdventureStage.StageStatus.Current } } };

        Store.AddSaveData(AdventureSaveData_Minimap.Key, map);
        Assert.False(Ask());

        game.Pilot.Finish(Store.SendSaveProtocol());
        Assert.True(Ask());
        game.Pilot.Run(1.5f);

        foreach (var answer in answers.Split(", "))
        {
            if (answer == "Escape")
                ui.OnEscape();
            else
                game.Pilot.Tap($"\"{answer}\"");

            game.Pilot.Run(1.5f);
        }

        Assert.Equal((resumes, isKept), (resumed, game.User.HasBattlePlayData));
        Assert.Equal(isKept, Store.GetSaveData(AdventureSaveData_Minimap.Key, out map) && map.adventureStages[7].status != 0);

        bool Ask() => onMap ? Store.ShowSaveNoticeForPlay(() => resumed = true) : Store.ShowSaveNoticeForReset();
    }

    private sealed record Run(int Stage, string Turn);
}
