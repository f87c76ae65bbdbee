/*
 * Owns one source group per AudioGroup and passes plays, stops, volumes and queries on to it. A
 * play by event returns a key, which the caller hands back to StopSound or IsPlaying to reach that
 * sound again. Clicks arrive by themselves: OnCreated subscribes SoundControl, which lets
 * ControlSounds choose the sound.
 */
using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound;

/// <summary>The sound of every scene: music, battle and minigame effects, voices, and the sounds of controls.</summary>
public sealed partial class SoundManager : Singleton<SoundManager>
{
    /// <summary>
    /// Filled in OnCreated with an entry for every AudioGroup value, which is why the lookups here
    /// index it without a check.
    /// </summary>
    private readonly Dictionary<AudioGroup, AudioSourceGroup> _groups = [];

    public AudioMixer audioMixer => GameMixer.Current.Mixer;

    public IReadOnlyDictionary<AudioGroup, AudioSourceGroup> dicAudioGroup => _groups;

    public bool isLoadedAsset { get; private set; }

    /// <summary>Loads the sound table and the sounds of the controls, once. After a failure the next call tries again.</summary>
    public async Task LoadAssetsAsync()
    {
        if (isLoadedAsset)
            return;

        await LoadContentBGMs();

        // The clips are looked up only for the effect of loading them. A type without an entry in
        // CommonSounds throws here, before the flag below is set.
        foreach (var type in Enum.GetValues<CommonAudioType>())
            CommonClip(type);

        isLoadedAsset = true;
    }

    public async Task<SoundTable?> LoadContentBGMs()
    {
        if (AssetStore.Current.Has(SoundTable.Address))
            return contentBGMs.ParseCSV((await AssetStore.Current.LoadAsync<TextAsset>(SoundTable.Address)).Text);

        Log.Error($"Failed to load asset at {SoundTable.Address}");
        return null;
    }

    public bool GetEnable(AudioGroup group) => _groups[group].Enable;

    public void SetEnable(AudioGroup group, bool enable) => _groups[group].Enable = enable;

    public void SetVolume(AudioGroup group, float volume) => _groups[group].Volume = volume;

    /// <summary>
    /// The key comes from the source group. An event of any other type plays nothing and yields 0.
    /// </summary>
    public int PlaySound(AudioEventInfo aeInfo, int overlapGroup, bool isLoop, float pan = 0) => aeInfo.type switch
    {
        SfxType.Source => _groups[aeInfo.eGroup].PlaySound(aeInfo, overlapGroup, isLoop, pan),
        SfxType.Random => _groups[aeInfo.eGroup].PlayRandomSound(aeInfo, overlapGroup, isLoop, pan),
        _ => 0,
    };

    /// <param name="asset">A clip to play in place of the common one.</param>
    public int PlayUiSound(CommonAudioType caType, AudioClip? asset = null, int overlapGroup = 0, bool isLoop = false) =>
        PlaySound(new AudioEventInfo { eGroup = AudioGroup.UI, goAudio = asset ?? CommonClip(caType) }, overlapGroup, isLoop);

    public int PlaySound(AudioClip? clip, bool isLoop) => PlaySound(clip, MixerGroup.Mini_SFX, isLoop);

    /// <summary>
    /// The mixer group counts twice: mapped to an AudioGroup it picks who holds the sound, and as
    /// itself it picks the output.
    /// </summary>
    public int PlaySound(AudioClip? clip, MixerGroup mixerGroup, bool isLoop, float volume = 1, float pitch = 1, float pan = 0) =>
        _groups[mixerGroup.ToAudioGroup()].PlaySound(clip, GameMixer.Current[mixerGroup], isLoop, volume, pitch, pan);

    public void StopSound(AudioGroup eGroup, int hashKey, bool isOverlap) => _groups[eGroup].StopSound(hashKey, isOverlap);

    /// <summary>
    /// Searches by the clip's name in the one group that the mixer group maps to, so pass the mixer
    /// group that the sound was played with.
    /// </summary>
    public void StopSound(AudioClip? clip, MixerGroup mixerGroup = MixerGroup.Mini_SFX)
    {
        if (clip is not null)
            _groups[mixerGroup.ToAudioGroup()].StopSound(clip.Name);
    }

    public bool IsPlaying(AudioGroup eGroup, int hashKey, bool isOverlapGroup) => _groups[eGroup].IsPlay(hashKey, isOverlapGroup);

    public void ClearMinigameAFX() => _groups[AudioGroup.AFX].ClearSources();

    protected override void OnCreated()
    {
        base.OnCreated();

        // The BGM entry has to be a BgmSourceGroup, because Music casts it to that.
        foreach (var group in Enum.GetValues<AudioGroup>())
        {
            var holder = new SceneObject(group.ToString(), Object);
            _groups[group] = holder.Add(group == AudioGroup.BGM ? new BgmSourceGroup() : new AudioSourceGroup());
            _groups[group].Init();
        }

        UiEvents.Current.ClickedAny.Subscribe(SoundControl).AddTo(this);
    }

    /// <summary>
    /// A toggle that is on when clicked is about to go off, so it gets the off sound; one that is
    /// off gets Btn_Toggle. Toggles in a group come as Btn_Tab and skip that test. Null means
    /// silence.
    /// </summary>
    private void SoundControl(SceneObject clicked)
    {
        var type = ControlSounds.For(clicked);

        // The click has not reached the switch yet.
        if (type == CommonAudioType.Btn_Toggle && clicked.Get<Toggle>()!.IsOn)
            Sounds.Play("ui.switch.off");
        else if (type is not null)
            PlayUiSound(type.Value);
    }

    /// <summary>Loaded on demand too, so that the title's buttons sound before the login has run.</summary>
    private static AudioClip? CommonClip(CommonAudioType type) => AudioSystem.Current.FindClip(GameMixer.Current.Data.CommonSounds[type]);
}
