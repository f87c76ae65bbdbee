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
    public void LayersFadeInTwoStepsInAPausedGameAndNeverRestart(int from, int to, string passing, int heard)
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
    public void TheLobbysTuneGivesWayToWindowsAndRestsUntilTheNextVisit()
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

    [Fact]
    public void PopReturnsToWhatWasPushedUntilAPlayForgetsIt()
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
    public void AnotherPieceComesInThroughSilenceAndTheSameOrAnUnknownOneChangesNothing()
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
        Assert.True(Manager.SetMusicSourceWithFadePlay(ContentType.Battle, 0, 42).IsCompleted);
        Assert.Equal(["music/lobby", "music/lobby.tune"], Playing);
        Assert.Equal(1, LayersHeard);
    }

    [Fact]
    public void OfOverlappingChangesTheLastWinsAlsoWhenItAsksForTheOldPiece()
    {
        Change(ContentType.Lobby, 0);
        Manager.SetMusicSourceWithFadePlay(ContentType.Battle, 0, FirstStage).Forget();
        Run(0.2f);

        Change(ContentType.Lobby, 0);

        Assert.Equal(["music/lobby", "music/lobby.tune"], Playing);
        Assert.Equal(1, LayersHeard);
    }

    [Fact]
    public void SwitchedOnAgainTheMusicOfThePresentSceneIsHeardUnlessItWasStopped()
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
    public void BlankFieldsOfTheTableCarryOverAndLaterRowsReplaceEarlierOnes()
    {
        var table = new SoundTable().ParseCSV("header\r\n,,a,,\r13, 7 , b ,c,d,ignored\n,8,e,,\n,8,f,,\n");

        Assert.Equal(["a", "", ""], table.Find(ContentType.Login, 0)!.strLayer);
        Assert.Equal(["b", "c", "d"], table.Find(ContentType.Battle, 7)!.strLayer);
        Assert.Equal("f", table.Find(ContentType.Battle, 8)!.strLayer[0]);
    }

    [Theory]
    [InlineData("Lobby,0,a,b")]
    [InlineData("Lounge,0,a,,")]
    [InlineData("Lobby,first,a,,")]
    public void ABadRowStopsTheTableAndKeepsTheRowsAbove(string row)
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
