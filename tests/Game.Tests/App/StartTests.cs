/*
 * Starts the game and plays it through its first screens, from prologue and terms to title and
 * lobby, including starts with torn, unwritable or outdated files. The tests drive one
 * Installation through its Pilot and look at the screen with Sight. Calling Start again on the
 * same Installation is a restart: the files in its folder stay, so a second start shows what was
 * really saved. Files that a test damages or blocks have to be prepared before the start that
 * meets them.
 */
using Engine.Graphics;
using Engine.Hosting;
using Kav.App;
using Kav.Battle.Adventure;
using Kav.DevTools;
using Kav.MockServer;
using Kav.Sound;

namespace Game.Tests.App;

public sealed class StartTests : IDisposable
{
    private const string Save = MockDatabase.USERREPOSITORY_FILENAME;

    private readonly Installation _game = new();

    private Pilot Pilot => _game.Pilot;

    private static int FirstStage => CampaignStages.FirstAfterTutorial().stage_id;

    /// <summary>
    /// Tutorial stages are taken out, so the list is empty for a player who has cleared nothing but
    /// the tutorial.
    /// </summary>
    private static IEnumerable<int> WonStages =>
        CUserInfo.Instance.UserClearedStages.Select(stage => stage.StageId).Except(Tables.ConfigTable12.Data.tutorial_stage_list);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_newcomer_who_wins_the_first_stage_comes_back_without_a_tap_and_has_still_won_it()
    {
        _game.Start();
        _game.TapThroughTitle();
        _game.ReachLobby();
        Assert.Empty(WonStages);
        OfflineSession.WinUpTo(FirstStage);

        var stars = CUserInfo.Instance.Stars.CurrentValue;

        // TapThroughTitle is left out this time: a player who is known already must reach the
        // lobby without it.
        _game.Start();
        _game.ReachLobby();

        Assert.Equal(FirstStage, Assert.Single(WonStages));
        // Equal stars show that the restart neither lost the win nor counted it twice.
        Assert.Equal(stars, CUserInfo.Instance.Stars.CurrentValue);
    }

    [Fact]
    public void The_lobbys_tune_waits_until_the_daily_gift_is_closed()
    {
        _game.StartAgreed();
        _game.ReachLobby();
        Pilot.Run(4);
        var tune = Kav.Sound.SoundManager.Instance.Music.Tune.Source;
        // The tune is playing already but at volume 0, so a check of IsPlaying alone could not
        // tell waiting from sounding.
        Assert.Equal((true, 0f), (tune.IsPlaying, tune.Volume));

        _game.CloseDailyGift();
        Pilot.Run(2);
        Assert.True(tune.Volume > 0);
    }

    [Fact]
    public void A_daily_gift_that_arrives_at_the_title_is_shown_after_the_next_login()
    {
        _game.StartAgreed();
        _game.ReachLobby();
        _game.CloseDailyGift();
        // The gift of the first day is closed, so only a new day makes another one due.
        _game.Calendar.Advance(TimeSpan.FromDays(1));

        new ScreenNotices().ReturnToLogin();
        Pilot.RunUntil(() => Panel_Login.Opened != null);
        // The gift is asked for while the login panel is open, and the call has to finish without
        // opening a popup there.
        Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
        Assert.False(UiManager.Instance.HasOpenPopups);

        _game.ReachLobby();
        // The gift that was held back at the title is expected here, after the login.
        _game.CloseDailyGift();
    }

    [Fact]
    public void The_prologue_turns_by_itself_waits_on_its_last_page_and_never_comes_again()
    {
        _game.Start();
        Pilot.WaitFor("btn_Replay", seconds: 60);
        // The replay button comes with the last page. More time passes without a tap, and no popup
        // may follow by itself.
        Pilot.Run(20);
        Assert.False(UiManager.Instance.HasOpenPopups);

        Pilot.Tap("btn_Replay");
        Pilot.WaitFor("\"Page 1 of 5\"", seconds: 1);

        // The replay was left on page 1, yet this start goes straight to the terms: having seen
        // the prologue once is enough.
        _game.Start();
        Pilot.WaitFor("\"Agree\"", seconds: 5);
        Assert.Null(Sight.Find("txt_desc"));
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    [InlineData(Key.Right)]
    public void The_prologue_is_read_to_its_end_by_one_key(Key key)
    {
        _game.Start();
        Pilot.WaitFor("btn_Skip");
        var pages = Tables.CutInstallPrologueTable.Count;

        // One strike turns one page and the strike on the last page closes the prologue, so five
        // pages take five strikes. The page number is checked before each strike, which would
        // reveal a key that skips a page.
        for (var page = 1; page <= pages; page++)
        {
            Assert.NotNull(Sight.Find($"\"Page {page} of {pages}\""));
            Pilot.Strike(key);
        }

        Assert.Null(Sight.Find("txt_desc"));
    }

    [Fact]
    public void Nobody_is_logged_in_before_agreeing_to_the_terms()
    {
        _game.Start();
        Pilot.WaitFor("btn_Skip");
        Pilot.Strike(Key.Escape);
        Pilot.Tap("\"Later\"");
        Pilot.Tap("\"Show terms\"");
        Pilot.WaitFor("\"Agree\"");
        // A login would have written the save, so its absence shows that refusing and rereading
        // the terms logged nobody in.
        Assert.False(File.Exists(_game.PathOf(Save)));

        Pilot.Tap("\"Agree\"");
        Pilot.WaitFor("txt_Start");

        // None of these keys may count as the key press that starts the game. After them a
        // question with a Cancel button is open, and cancelling it leads back to the title.
        foreach (var key in (Key[])[Key.F11, Key.Alt, Key.Escape])
            Pilot.Strike(key);

        Pilot.Tap("\"Cancel\"");
        Pilot.Run(1);
        Assert.NotNull(Sight.Find("txt_Start"));
        // An ordinary letter, in contrast, does start the game.
        Pilot.Strike(Key.A);
        _game.ReachLobby();
    }

    [Fact]
    public void A_damaged_save_is_kept_and_the_player_reads_that_before_the_new_game()
    {
        File.WriteAllText(_game.PathOf(Save), "{ torn");
        // This confirmation belongs to the lost game. It is readable in itself, so it would
        // survive if only the save were replaced.
        File.WriteAllText(_game.PathOf(CConfirmationManager.USER_CONFIRMATION_FILENAME), """["CAMPAIGN_STAGE_CLEAR_1"]""");
        _game.StartAgreed();
        // A preference is set as well, so that the new game has more to clear than the
        // confirmation from the file.
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);
        Pilot.WaitFor("\"Begin anew\"");
        // The notice has to hold the game back until it is answered, however long that takes.
        Pilot.Run(5);
        Assert.False(Installation.IsInLobby);

        Pilot.Strike(Key.Enter);
        _game.ReachLobby();
        Assert.False(CConfirmationManager.Instance.HasConfirmation("CAMPAIGN_STAGE_CLEAR_1"));
        Assert.False(CUserInfo.Instance.PrefBattleEnableAutoPersonaSkill);
        // The torn text must be found unchanged under the new name, since the new game writes its
        // own file to the old one.
        Assert.Equal("{ torn", File.ReadAllText(_game.PathOf($"{Save}.damaged")));
    }

    [Fact]
    public void A_folder_that_takes_no_file_is_named_at_the_login()
    {
        // A folder that already bears this name keeps a file of the same name from being created,
        // which makes the whole data folder look unwritable.
        Directory.CreateDirectory(_game.PathOf("probe.tmp"));
        _game.StartAgreed();

        Pilot.WaitFor("\"The game cannot save\"");
        // The popup has to name the folder itself, so that the player knows which one to look at.
        Assert.Contains(Sight.TextsOf(Sight.Find(Popup_System.Key)!), text => text.Contains(DataFolder.Current.Root));
    }

    [Fact]
    public void On_a_full_disk_the_player_is_told_and_gets_in_once_there_is_room()
    {
        string[] files =
            [Save, Settings.FileName, CConfirmationManager.USER_CONFIRMATION_FILENAME, CAdventureSaveManager.USER_ADV_PATH_FILENAME];

        // A folder in the place of each temporary file makes every write fail.
        var obstacles = files.Select(file => Directory.CreateDirectory(_game.PathOf($"{file}.tmp"))).ToList();

        _game.Start();
        _game.TapThroughTitle();
        _game.Answer("The game cannot start", "Try again");
        // The first retry happens while the obstacles are still there, so the same popup must come
        // back with the reason in its text.
        Pilot.Run(1);
        Assert.Contains("disk full", Pilot.WaitFor("txt_Contents").Get<Label>()!.Text);

        // Delete without the recursive flag throws on a folder that is not empty, so this also
        // checks that nothing was put into the obstacles.
        obstacles.ForEach(obstacle => obstacle.Delete());
        _game.Answer("The game cannot start", "Try again");
        // A notice about the failed saves is still due after the start succeeds, and the player
        // can go on from it.
        _game.Answer("The game cannot save", "Play on");
        _game.ReachLobby();

        // Only a save written after room was made lets this second start reach the lobby without
        // the title taps.
        _game.Start();
        _game.ReachLobby();
    }

    /// <summary>
    /// The first four texts cost the player the stored options and are announced: broken JSON, a
    /// word in place of an object, an older shape and a quality of 7. The last holds only odd
    /// values for haptics, window and language, which are replaced without a word.
    /// </summary>
    [Theory]
    [InlineData("[1, 2", true)]
    [InlineData("""{ "GameOptionPreset": "loud" }""", true)]
    [InlineData("""{ "GameOptionPreset": { "BGMOn": false } }""", true)]
    [InlineData("""{ "GameOptionPreset": { "QualityLevel": { "Value": 7 } } }""", true)]
    [InlineData("""{ "GameOptionPreset": { "Haptics": { "Value": 2 } }, "FullScreen": "borderless", "Language": ["eo"] }""", false)]
    public void Settings_of_another_version_give_way_to_the_usual_ones_with_one_word_about_it(string settings, bool isTold)
    {
        File.WriteAllText(_game.PathOf(Settings.FileName), settings);
        _game.StartAgreed();

        if (isTold)
            _game.Answer("Settings reset", "OK");

        _game.ReachLobby();
        // One of the cases switches BGMOn off, so music that is on here shows that its preset was
        // dropped and not partly read.
        Assert.True(SoundManager.Instance.GetEnable(AudioGroup.BGM));
        Assert.Equal(QualityLevel.Medium, StageLook.Current.Quality);

        // No answer is given in this second start, because the notice is meant to come once.
        _game.Start();
        _game.ReachLobby();
    }

    [Fact]
    public void Options_hold_from_the_first_frame_of_the_next_start_even_if_their_window_was_never_closed()
    {
        _game.StartAgreed();
        _game.ReachLobby();
        _game.CloseDailyGift();
        Pilot.Tap("btn_Settings");

        // The order matters: the quoted names are the tabs, and each has to be opened before the
        // toggles that follow it can be tapped.
        foreach (var control in new[] { "tgl_SFX", "\"Graphics\"", "tgl_QualityLevelLow", "tgl_Shadow", "\"Reminders\"", "tgl_Allow" })
            Pilot.Tap(control);

        _game.Start();

        // No frame is run between the start and these checks, so options that were applied only
        // later would fail here. The tap on tgl_SFX leaves music as the only group that sounds.
        Assert.Equal([AudioGroup.BGM], Enum.GetValues<AudioGroup>().Where(SoundManager.Instance.GetEnable));
        Assert.Equal((QualityLevel.Low, false, false), (StageLook.Current.Quality, StageLook.Current.Shadows, Reminders.AreAllowed));
    }

    [Fact]
    public void Starting_over_takes_the_typed_word_and_really_begins_a_new_game()
    {
        _game.StartAgreed();
        _game.ReachLobby();
        _game.CloseDailyGift();
        OfflineSession.WinUpTo(FirstStage);
        Popup_Account_Option.Open(Data_PopupAccountOption.OptionType.MoreSettings);
        Pilot.Tap("btn_CreateNewaccount");
        Pilot.WaitFor("inputtxt_Confirm_Field");

        // The button is looked up after the input field has appeared, because the popup does not
        // exist before that.
        var confirm = ((Popup_System)UiManager.Instance.GetSystemPopup(Popup_System.Key)!).list_BtnInfo[0].btn_Comp;

        // Four of the five letters are not enough: Enter must do nothing and the button must stay
        // disabled. The single letter typed afterwards completes the word and enables it.
        Pilot.Type("eras");
        Pilot.Strike(Key.Enter);
        Pilot.Frames(2);
        Assert.False(confirm.Interactable);
        Pilot.Type("e");
        Pilot.Tap(confirm);
        _game.Answer("A fresh match", "OK");
        // The terms are asked for again, as they are for any newcomer.
        _game.Answer("Before you board", "Agree");
        _game.ReachLobby();

        Assert.Empty(WonStages);
    }
}
