using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Audio;
using Kav.Sound;

namespace Kav.App;

/// <summary>The story so far, told once after installing: pictures with a line and a voice, which turn by themselves.</summary>
public sealed class UIPrologueView : UiComponent
{
    public const string InstallPrologueKey = "InstallPrologue";

    private const float DefaultTransitionInterval = 5;
    private const float PauseAfterVoice = 1;
    private const int FirstSlide = 1;

    private readonly Subject<Unit> _ended = new();
    private SceneObject trs_Show = null!;
    private SceneObject trs_Slide = null!;
    private Image tex_Prologue = null!;
    private Image tex_Previous = null!;
    private Label txt_desc = null!;
    private Label txt_Heading = null!;
    private Label txt_Page = null!;
    private Button btn_Page = null!;
    private Button btn_Next = null!;
    private Button btn_Replay = null!;
    private Button btn_Skip = null!;
    private Button btn_Continue = null!;
    private int currentIndex;
    private float elapsedTime;
    private float intervalTime;
    private AudioClip? currentVoice;

    public static bool IsPrologueSeen
    {
        get => Preferences.GetValue(InstallPrologueKey, false);
        set => Preferences.SetValue(InstallPrologueKey, value);
    }

    public bool IsPlaying => trs_Show.ActiveSelf;

    /// <summary>Whether it has been on this very title screen.</summary>
    public bool HasPlayed => currentIndex > 0;

    public Observable<Unit> Ended => _ended;

    private static CutInstallPrologueTable Slides => Tables.CutInstallPrologueTable;

    private bool HasNext => Slides[currentIndex + 1] is not null;

    /// <summary>Plays the prologue, which counts as seen from now on, so that nobody who quits has to sit through it again.</summary>
    public void PlayPrologue()
    {
        if (IsPrologueSeen)
            return;

        IsPrologueSeen = true;

        // The title is made before there are strings, so its template can name no keys.
        txt_Heading.Text = Words.Of("TITLE_PROLOGUE");
        btn_Skip.Object.InChildren<Label>()!.Text = Words.Of("TITLE_PROLOGUE_SKIP");
        btn_Replay.Object.InChildren<Label>()!.Text = Words.Of("TITLE_PROLOGUE_REPLAY");
        btn_Continue.Object.InChildren<Label>()!.Text = Words.Of("TITLE_PROLOGUE_CONTINUE");

        trs_Show.SetActive(true);
        SetPrologueIndex(FirstSlide);
        LayMusic().Forget();
    }

    public void End()
    {
        Speak(null);
        trs_Show.SetActive(false);
        LayMusic().Forget();
        _ended.OnNext(Unit.Default);
    }

    protected override void OnCreated()
    {
        btn_Next.Clicked.Merge(btn_Page.Clicked).Subscribe(_ => TurnPage()).AddTo(this);
        btn_Replay.Clicked.Subscribe(_ => SetPrologueIndex(FirstSlide)).AddTo(this);
        btn_Skip.Clicked.Merge(btn_Continue.Clicked).Subscribe(_ => End()).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || UiManager.Instance.HasOpenPopups)
            return;

        var input = InputState.Current;

        elapsedTime += Time.UnscaledDelta;

        if ((HasNext && elapsedTime >= intervalTime)
            || input.WasPressed(Key.Space) || input.WasPressed(Key.Enter) || input.WasPressed(Key.Right))
            TurnPage();
    }

    /// <summary>The song steps back while the story is told. A song that is still coming in would undo that, so it goes first.</summary>
    private async Task LayMusic()
    {
        await this.Until(() => SoundManager.Instance.Music.currentSnapshotIndex != MusicState.Off);
        SoundManager.Instance.PlayMusic(IsPlaying ? MusicState.Quiet : MusicState.Whole);
    }

    /// <summary>Past the last page lies the title.</summary>
    private void TurnPage() => SetPrologueIndex(currentIndex + 1);

    private void SetPrologueIndex(int index)
    {
        if (Slides[index] is not { } slide)
        {
            End();
            return;
        }

        currentIndex = index;
        Sounds.Play("story.page");
        tex_Previous.Picture = tex_Prologue.Picture;
        tex_Prologue.Picture = AssetStore.Current.TryLoad<Picture>($"prologue/{slide.image_name}");
        txt_desc.Text = Words.Of(slide.desc);
        txt_Page.Text = Words.Of("TITLE_PROLOGUE_PAGE", index, Slides.Count);
        UiClips.PlayAll(trs_Slide, ClipSet.Appear);

        btn_Next.Object.SetActive(HasNext);
        btn_Skip.Object.SetActive(HasNext);
        btn_Replay.Object.SetActive(!HasNext);
        btn_Continue.Object.SetActive(!HasNext);

        Speak(AudioSystem.Current.FindClip($"effects/afx/VOICE/Prologue/{slide.voice}"));
        (elapsedTime, intervalTime) = (0, (currentVoice?.Length ?? DefaultTransitionInterval) + PauseAfterVoice);
    }

    private void Speak(AudioClip? voice)
    {
        SoundManager.Instance.StopSound(currentVoice, MixerGroup.Voice);
        currentVoice = voice;

        if (voice is not null)
            SoundManager.Instance.PlaySound(voice, MixerGroup.Voice, isLoop: false);
    }
}
