using Engine.Assets;
using Kav.Assets.Data;
using Kav.Sound;

namespace Kav.Features.CutEvents;

/// <summary>One cut of a comic: a panel with at most one speech bubble, or a picture for the whole background.</summary>
public sealed class CCutEventCutPresenter : Presenter<ICutEventCutView>
{
    private const string PageSound = "story.page";

    private static readonly Color WarmPaper = new(1, 1, 225 / 255f);

    private readonly List<CCutEventSpeechPresenter> m_CutEventSpeechPrsts = [];
    private readonly Subject<Unit> m_OnEndOutAnimation = new();
    private CutEventConfig13Data m_ConfigData = null!;
    private CutEventIntegrationTable13Data m_currentCutData = null!;
    private CutEventToon13Data? _toon;
    private Image _background = null!;

    /// <summary>Milliseconds for each letter; 0 completes the typing.</summary>
    public int SpeechDelay { set => m_CutEventSpeechPrsts.ForEach(speech => speech.SpeechDelay = value); }

    public bool ShowNextMark { set => m_CutEventSpeechPrsts.ForEach(speech => speech.ShowNextMark = value); }

    /// <summary>Whether typing that is still under way ends with the next mark.</summary>
    public bool HasNext { set => m_CutEventSpeechPrsts.ForEach(speech => speech.HasNext = value); }

    private bool IsBackground => m_currentCutData.toon_pivot == TOON_PIVOT_TYPE_13.BG;

    public static string ToonAddress(int toonId) => $"{CutEventSystemManager.Folder}Toons/{toonId}.asset";

    public Observable<Unit> ObserveEndOutAnimation() => m_OnEndOutAnimation;

    public void Setup(CutEventConfig13Data configData, CutEventIntegrationTable13Data currentCutData, Image bgImage)
    {
        (m_ConfigData, m_currentCutData, _background) = (configData, currentCutData, bgImage);
        _toon = AssetStore.Current.TryLoad<CutEventToon13Data>(ToonAddress(currentCutData.toon_id));

        if (_toon?.TryGetSprite(currentCutData.toon_index) is not { } picture)
            Log.Error($"Toon {currentCutData.toon_id} has no picture {currentCutData.toon_index}; the cut plays without it.");
        else if (IsBackground)
            (bgImage.Picture, bgImage.Color) = (picture, WarmPaper);
        else
            View.ToonThumbnail = picture;

        View.SetPivot(currentCutData);
    }

    /// <summary>Ends when the whole speech is shown; with <paramref name="skip"/> that is at once.</summary>
    public Task ShowSpeeches(bool skip)
    {
        var bubble = m_currentCutData.bubble;

        if (IsBackground || bubble == SPEECH_BUBBLE_TYPE_13.NONE)
            return Task.CompletedTask;

        if (!m_ConfigData.SpeechPrefabs.TryGetValue(bubble, out var template))
        {
            Log.Error($"{bubble} 에 해당하는 맢품성 prefab 이 존재하지 않습니다.");
            return Task.CompletedTask;
        }

        if (View.InstantiateSpeech(m_currentCutData, template) is not { } made)
            return Task.CompletedTask;

        var speech = made.GetOrAdd<CCutEventSpeechPresenter>();
        speech.Setup(m_currentCutData.text, hasNext: true, skip ? 0 : m_ConfigData.DelayBetweenLetters);
        m_CutEventSpeechPrsts.Add(speech);

        return speech.TypingSpeech();
    }

    public void SetEffect(CUT_EFF_IN_TYPE_13 effect)
    {
        var state = effect switch
        {
            CUT_EFF_IN_TYPE_13.WIGGLE => "appear_wiggle",
            CUT_EFF_IN_TYPE_13.SOFT => "appear_soft",
            CUT_EFF_IN_TYPE_13.ZOOM => "appear_zoom",
            _ => null,
        };

        if (state is null)
            return;

        View.PlayAnimation(state);
        Sounds.Play(_toon?.ToonSounds.GetValueOrDefault(m_currentCutData.toon_index) ?? PageSound);

        if (_toon?.ToonSongs.GetValueOrDefault(m_currentCutData.toon_index) is { } song)
            Sounds.PlaySong(song).Forget();

        if (IsBackground)
            UiClips.PlayAll(_background.Object, ClipSet.Hit);
    }

    /// <summary>Answers whether there is such an effect; only then is an end reported.</summary>
    public bool SetEffect(CUT_EFF_OUT_TYPE_13 effect)
    {
        var state = effect switch
        {
            CUT_EFF_OUT_TYPE_13.SOFT => "disappear_soft",
            CUT_EFF_OUT_TYPE_13.ZOOM => "disappear_zoom",
            _ => null,
        };

        if (state is null)
            return false;

        View.ObserveClipStateExit().Where(left => left == state).Take(1).AsUnitObservable()
            .Subscribe(m_OnEndOutAnimation.AsObserver()).AddTo(this);
        View.PlayAnimation(state);
        return true;
    }
}
