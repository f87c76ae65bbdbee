using Engine.Audio;
using Kav.Sound;
using Kav.Sound.Global;
using GlobalSound = Kav.Sound.Global.SoundManager;

namespace Game.Tests.Sound;

public sealed class EffectTests : SoundFixture
{
    private static GlobalSound Global => GlobalSound.Instance;

    [Fact]
    public void A_sound_inherits_nothing_from_the_one_that_had_its_source()
    {
        var quiet = new AudioEventInfo { strAudio = "hit.sword", volume = 0.1f, pitch = 2, priority = 1 }.Load();
        Manager.StopSound(AudioGroup.AFX, Manager.PlaySound(quiet, 0, isLoop: true), isOverlap: false);

        Manager.PlaySound(Clip("run.coin"), isLoop: false);

        var source = Assert.Single(AudioSystem.Current.Playing);
        Assert.Equal((1f, 128, false), (source.Volume, source.Priority, source.Loop));
        Assert.InRange(source.Pitch, 0.98f, 1.02f);
    }

    [Fact]
    public void A_key_plays_for_as_long_as_any_of_its_sounds_does()
    {
        var blow = new AudioEventInfo { strAudio = "hit.block" }.Load();
        var key = Manager.PlaySound(blow, 0, isLoop: false);
        Manager.PlaySound(blow, 0, isLoop: true);

        Run(5);

        Assert.Single(Playing);
        Assert.True(Manager.IsPlaying(AudioGroup.AFX, key, isOverlapGroup: false));
    }

    [Fact]
    public void A_groups_volume_comes_back_from_zero()
    {
        Manager.PlaySound(new AudioEventInfo { strAudio = "heal", volume = 0.5f }.Load(), 0, isLoop: false);

        Manager.SetVolume(AudioGroup.AFX, 0);
        Manager.SetVolume(AudioGroup.AFX, 0.5f);

        Assert.Equal(0.25f, AudioSystem.Current.Playing[0].Volume);
    }

    [Theory]
    [InlineData("ui.tap", AudioGroup.UI)]
    [InlineData("sting.victory", AudioGroup.UI)]
    [InlineData("voice.linstock.skill", AudioGroup.VOICE)]
    [InlineData("hit.sword", AudioGroup.AFX)]
    [InlineData("scan.spin", AudioGroup.AFX)]
    public void A_sound_by_name_obeys_its_switch(string name, AudioGroup group)
    {
        Sounds.Play(name);
        Assert.Equal([name], Playing);

        Manager.SetEnable(group, false);
        Sounds.Play(name);
        Assert.Empty(Playing);
    }

    [Fact]
    public void The_global_manager_obeys_the_players_switch_too()
    {
        Manager.SetEnable(AudioGroup.UI, false);

        Global.PlayUISound(GlobalSoundType.ResourcesIncrease);

        Assert.Equal(0, Assert.Single(AudioSystem.Current.Playing).Output!.Gain);
    }

    [Fact]
    public void The_highest_priority_decides_and_the_default_fills_the_rest()
    {
        Global.LoadSoundAssets([TapIs("ui.tab", 1), TapIs("ui.mail", 5), TapIs("ui.back", 3)]);

        Global.PlayUISound(GlobalSoundType.ButtonTap);
        Global.PlayUISound(GlobalSoundType.ButtonTap);
        Global.PlayUISound(GlobalSoundType.ResourcesIncrease);

        Assert.Equal(["ui.mail", "ui.count.end"], Playing);

        static SoundAssetData TapIs(string name, int priority) =>
            new(priority, new Dictionary<GlobalSoundType, AudioClip> { [GlobalSoundType.ButtonTap] = Clip(name) });
    }

    [Fact]
    public void A_full_pool_refuses_and_a_paused_sound_goes_on_where_it_was()
    {
        Assert.True(Global.PlaySound(SoundGroup.BGM, Clip("scan.hum"), loop: true));
        Assert.False(Global.PlaySound(SoundGroup.BGM, Clip("scan.spin"), loop: true));
        Run(0.2f);

        Global.PauseBGM();
        Run(0.5f);
        Global.ResumeBGM();

        Assert.Equal(["scan.hum"], Playing);
        Assert.Equal(0.2f, AudioSystem.Current.Playing[0].Time, 0.001f);
    }

    [Theory]
    [InlineData(1, 0, 3, 100, 0)]
    [InlineData(0, 0, 0, 133, 133)]
    public void Clips_are_picked_by_their_ratios(int first, int second, int third, int firstOf400, int secondOf400)
    {
        AudioClipWithRatio[] clips = [new(Clip("heal"), first), new(Clip("buff"), second), new(Clip("stun"), third)];
        var heard = new List<string>();

        for (var i = 0; i < 400; i++)
        {
            Global.PlaySound(SoundGroup.Battle, clips);
            heard.AddRange(Playing);
            Global.StopAll();
        }

        Assert.Equal(firstOf400, heard.Count(name => name == "heal"), firstOf400 * 0.25);
        Assert.Equal(secondOf400, heard.Count(name => name == "buff"), secondOf400 * 0.25);
    }
}
