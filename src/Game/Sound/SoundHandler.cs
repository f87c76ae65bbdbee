using Engine.Audio;
using Kav.Framework.Json;

namespace Kav.Sound;

public enum AudioRefType
{
    AudioEvent,
    SimpleUI,
}

/// <summary>Gives a sound to the control beside it, or to the moment in which its object is switched on. Set up by templates.</summary>
public sealed class SoundHandler : Component, IPressHandler
{
    public AudioRefType refType;
    public bool isLoop;

    /// <summary>Milliseconds after a play in which another is refused.</summary>
    public int throttleFirst;

    /// <summary>Refuses a play while its last sound still plays.</summary>
    public bool isNotOverlap;

    /// <summary>Handlers that share a number above 0 never start together.</summary>
    public int overlapGroup;

    /// <summary>Sounds from press to release, instead of once on release.</summary>
    public bool isPointUpStop;

    public bool isPlayOnAwake;
    public CommonAudioType commonAudioType = CommonAudioType.Btn_Normal;

    /// <summary>An <see cref="AudioEventInfo"/> as JSON.</summary>
    public string audioEventData = "";

    /// <summary>The name of a clip to play in place of the common one.</summary>
    public string strAudio = "";

    private AudioEventInfo? _event;
    private AudioClip? _ownClip;
    private double _throttledUntil = double.NegativeInfinity;
    private int _key;
    private bool _initialised;

    private bool IsThrottled => Time.Unscaled < _throttledUntil;

    private bool IsOnControl => Object.Get<Button>() != null || Object.Get<Toggle>() != null;

    public void Initialize()
    {
        if (_initialised)
            return;

        _initialised = true;

        if (refType == AudioRefType.AudioEvent && audioEventData != "")
            _event = GameJson.Deserialize<AudioEventInfo>(audioEventData)?.Load();

        if (strAudio != "")
            _ownClip = AudioSystem.Current.FindClip(strAudio);

        if (refType == AudioRefType.SimpleUI && commonAudioType == CommonAudioType.Slider_ChangeValue)
            FollowValue();
    }

    public void PlayAudioEvent()
    {
        if (!SoundManager.Exists || IsThrottled || (refType == AudioRefType.AudioEvent && _event is null))
            return;

        var manager = SoundManager.Instance;
        var group = _event?.eGroup ?? AudioGroup.UI;

        if ((isNotOverlap && manager.IsPlaying(group, _key, false)) || (overlapGroup > 0 && manager.IsPlaying(group, overlapGroup, true)))
            return;

        _key = _event is null
            ? manager.PlayUiSound(commonAudioType, _ownClip, overlapGroup, isLoop)
            : manager.PlaySound(_event, overlapGroup, isLoop);

        _throttledUntil = Time.Unscaled + throttleFirst / 1000.0;
    }

    /// <summary>Stops the sound of its event, and with it all of its overlap group.</summary>
    public void StopAudioEvent()
    {
        if (SoundManager.Exists && _event is not null)
            SoundManager.Instance.StopSound(_event.eGroup, overlapGroup > 0 ? overlapGroup : _key, overlapGroup > 0);

        EndThrottle();
    }

    public void Release()
    {
        if (IsThrottled || isLoop)
            StopAudioEvent();

        // A handler that is off hears of no release, so what it loops would never end.
        if (isLoop && refType == AudioRefType.SimpleUI)
            StopUiSound();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (refType == AudioRefType.SimpleUI && isPointUpStop && pointer.Button == PointerButton.Primary && IsOnControl)
            PlayAudioEvent();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (refType != AudioRefType.SimpleUI)
            return;

        if (!isPointUpStop && pointer.Button == PointerButton.Primary && IsOnControl)
            PlayAudioEvent();
        else
            StopUiSound();
    }

    protected override void OnEnabled()
    {
        Initialize();

        if (isPlayOnAwake && _event is not null)
            PlayAudioEvent();
    }

    protected override void OnDisabled() => Release();

    private void FollowValue()
    {
        if (Object.Get<Image>() is { } image)
            Observable.EveryValueChanged(image, static x => x.Amount).Skip(1).Subscribe(_ => PlayIfEnabled()).AddTo(this);

        if (Object.Get<Slider>() is { } slider)
            slider.Values.Subscribe(_ => PlayIfEnabled()).AddTo(this);
    }

    private void PlayIfEnabled()
    {
        if (IsActiveAndEnabled)
            PlayAudioEvent();
    }

    private void StopUiSound()
    {
        if (SoundManager.Exists)
            SoundManager.Instance.StopSound(AudioGroup.UI, _key, isOverlap: false);

        EndThrottle();
    }

    private void EndThrottle() => _throttledUntil = double.NegativeInfinity;
}
