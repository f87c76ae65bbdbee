using Kav.Sound;

namespace Game.Tests.Sound;

public sealed class MusicTests : SoundFixture
{
    private const int FirstStage = 18100001;

    private int LayersHeard => Manager.Music.layer.Count(source => source.IsPlaying && source.Output!.Gain > 0);

    [Theory]
    [InlineData(0, 2, "1Layer>3", 3)]
    [InlineData(1, 2, "2Layer>3", 3)]
    [InlineData(3, 2, "2Layer>3", 3)]
    [InlineData(2, 1, "3Layer>2", 2)]
    [InlineData(1, 0, "2Layer>1", 1)]
    [InlineData(2, 3, "1Layer", 0)]
    public void Layers_fade_in_two_steps_in_a_paused_game_and_never_restart(int from, int to, string passing, int heard)
    {
        Change(ContentType.Battle, FirstStage);
        Time.Scale = 0;
        Manager.PlayMusic(from);
        Run(1.2f);

        Manager.PlayMusic(to);
        Run(0.2f);
        Assert.Equal(passing, Manager.audioMixer.Snapshot!.Name);

        Run(1);
        Assert.Equal(heard, LayersHeard);
        Assert.True(Assert.Single(Manager.Music.layer.Select(source => source.Time).Distinct()) > 2.4f);
    }

    [Fact]
    public void The_lobbys_tune_gives_way_to_windows_and_rests_until_the_next_visit()
    {
        var tune = Manager.Music.Tune;
        Change(ContentType.Lobby, 0);
        Assert.Equal(1, VolumeAfter(0));

        tune.GivesWay = true;
        Assert.Equal(0, VolumeAfter(2));

        tune.GivesWay = false;
        Assert.Equal(1, VolumeAfter(tune.Source.Clip!.Length));
        Assert.Equal(0, VolumeAfter(tune.Source.Clip.Length));

        Change(ContentType.Lobby, 0);
        Assert.Equal(1, VolumeAfter(2));
        Assert.Equal(Manager.Music.layer[0].Time, tune.Source.Time);

        Change(ContentType.Battle, FirstStage);
        Assert.False(tune.Source.IsPlaying);

        float VolumeAfter(float seconds)
        {
            Run(seconds);
            return tune.Source.Volume;
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5.9f)]
    [InlineData(6.6f)]
    public void Neither_a_fanfare_nor_the_song_after_it_follows_the_player_out(float leavesAfter)
    {
        Change(ContentType.Battle, FirstStage);
        var song = Manager.Music.layer[0].Clip;
        Sounds.Play("sting.victory");
        Sounds.PlaySongAfterFanfare(Manager, "victory").Forget();
        Run(leavesAfter);

        Manager.SetMusicPlayWithSceneChange(SceneType.Battle, FirstStage).Forget();
        Run(1.3f);
        Assert.InRange(Manager.audioMixer.FanfareLeft, 0, 1.2f);

        Run(10);
        Assert.Equal(song, Manager.Music.layer[0].Clip);
    }

    [Fact]
    public void Pop_returns_to_what_was_pushed_until_a_play_forgets_it()
    {
        using var log = new LogRecorder();
        Manager.PushMusic(1);
        Manager.PopMusic();
        Assert.Equal(1, Manager.Music.currentSnapshotIndex);

        Manager.PlayMusic(2);
        Manager.PushMusic(1);
        Manager.PopMusic();
        Assert.Equal(2, Manager.Music.currentSnapshotIndex);

        Manager.PushMusic(1);
        Manager.PlayMusic(0);
        Manager.PopMusic();
        Assert.Throws<ArgumentOutOfRangeException>(() => Manager.PlayMusic(4));

        Assert.Equal(0, Manager.Music.currentSnapshotIndex);
        Assert.Equal(2, log.Entries.Count(entry => entry.Message == "No music to pop"));
    }

    [Fact]
    public void Another_piece_comes_in_through_silence_and_the_same_or_an_unknown_one_changes_nothing()
    {
        Change(ContentType.Battle, FirstStage);
        Manager.PlayMusic(2);

        var change = Manager.SetMusicSourceWithFadePlay(ContentType.Lobby, 0, 0);
        Run(0.48f);
        Assert.Contains("music/battle.normal", Playing);
        Assert.True(Manager.Music.layer[0].Output!.Gain < 0.05f);

        Run(0.6f);
        Assert.True(change.IsCompletedSuccessfully);
        Assert.True(Manager.SetMusicSourceWithFadePlay(ContentType.Lobby, 0, 0).IsCompleted);
        Assert.True(Manager.SetMusicSourceWithFadePlay(ContentType.Campaign, 0, 42).IsCompleted);
        Assert.Equal(["music/lobby", "music/lobby.tune"], Playing);
        Assert.Equal(1, LayersHeard);
    }

    [Fact]
    public void Of_overlapping_changes_the_last_wins_also_when_it_asks_for_the_old_piece()
    {
        Change(ContentType.Lobby, 0);
        Manager.SetMusicSourceWithFadePlay(ContentType.Battle, 0, FirstStage).Forget();
        Run(0.2f);

        Change(ContentType.Lobby, 0);

        Assert.Equal(["music/lobby", "music/lobby.tune"], Playing);
        Assert.Equal(1, LayersHeard);
    }

    [Fact]
    public void Switched_on_again_the_music_of_the_present_scene_is_heard_unless_it_was_stopped()
    {
        Change(ContentType.Lobby, 0);
        Manager.SetEnable(AudioGroup.BGM, false);
        Change(ContentType.Battle, FirstStage);
        Manager.PlayMusic(1);
        Assert.Empty(Playing);

        Manager.SetEnable(AudioGroup.BGM, true);
        Assert.Contains("music/battle.normal", Playing);
        Assert.Equal(2, LayersHeard);

        Manager.StopMusic();
        Manager.SetEnable(AudioGroup.BGM, false);
        Manager.SetEnable(AudioGroup.BGM, true);
        Assert.Empty(Playing);
    }

    [Fact]
    public void Blank_fields_of_the_table_carry_over_later_rows_replace_earlier_ones_and_a_row_without_a_number_serves_all_others()
    {
        var table = new SoundTable().ParseCSV("header\r\n,,a,,\r13, 7 , b ,c,d,ignored\n,8,e,,\n,8,f,,\n,,g,,\n8,1,h,,\n");

        Assert.Equal(["a", "", ""], table.Find(ContentType.Login, 0)!.strLayer);
        Assert.Equal(["b", "c", "d"], table.Find(ContentType.Battle, 7)!.strLayer);
        Assert.Equal("f", table.Find(ContentType.Battle, 8)!.strLayer[0]);
        Assert.Equal("g", table.Find(ContentType.Battle, 9)!.strLayer[0]);
        Assert.Null(table.Find(ContentType.Scanner, 2));
    }

    [Theory]
    [InlineData("Lobby,0,a,b")]
    [InlineData("Lounge,0,a,,")]
    [InlineData("Lobby,first,a,,")]
    public void A_bad_row_stops_the_table_and_keeps_the_rows_above(string row)
    {
        var table = new SoundTable();

        Assert.Throws<FormatException>(() => table.ParseCSV($"header\nShop,0,a,,\n{row}"));
        Assert.Single(table.Rows);
    }

    private void Change(ContentType content, int index)
    {
        Manager.SetMusicSourceWithFadePlay(content, 0, index).Forget();
        Run(1.2f);
    }
}
