/*
 * Plays generated tones through the audio system and judges the samples that the renderer gives,
 * or the state of sources and mixer groups. Play sets up and starts a source; Listen then moves
 * the game loop and the renderer on together, and returns what was heard, left and right samples
 * in turn. Nothing sounds or ends unless Listen is called, so the tests decide exactly how much
 * time passes.
 */
using Engine.Assets.Sounds;
using Engine.Audio;

namespace Engine.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    private const float Frame = 0.01f;
    /// <summary>
    /// The samples for each channel in one Frame. The two must agree, or the loop and the renderer
    /// would drift apart.
    /// </summary>
    private const int FrameSamples = SoundTake.Rate / 100;

    private readonly GameLoop _loop = new();
    private readonly AudioRenderer _renderer = new();

    public AudioTests() => AudioSystem.Current.Renderer = _renderer;

    private static AudioMixer Mixer => AudioSystem.Current.Mixer;

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_baked_sound_is_heard_as_it_was_made()
    {
        var (left, right) = (Tone(440, 0.5f, 0.5f), Tone(3000, 0.5f, 0.1f));
        Play(SoundFile.Read(SoundFile.Write(new AudioClip("chord", [SoundTake.Pack(left, right)]))));

        var heard = Listen(0.5f);

        // The first sample heard is the silence that a voice sets out from.
        Assert.True(Rms(left.SkipLast(1).Select((sample, i) => sample - heard[2 * i + 2])) < 0.005);
        // The right channel lies one place after the left. Its tone is five times quieter, so the
        // bound is tighter too: 0.002 against a loudness of about 0.07.
        Assert.True(Rms(right.SkipLast(1).Select((sample, i) => sample - heard[2 * i + 3])) < 0.002);
    }

    [Fact]
    public void A_damaged_sound_is_refused_when_read_or_plays_to_its_end()
    {
        var whole = SoundFile.Write(Clip(0.02f));

        for (var length = 0; length < whole.Length; length += 3)
            Assert.NotNull(Record.Exception(() => SoundFile.Read(whole[..length])));

        // Flips all bits of one byte at a time. The reader may refuse the result or accept it, but
        // what it accepts must play without leaving the range of a sample.
        for (var place = 0; place < 40; place++)
        {
            var (damaged, clip) = (whole.ToArray(), default(AudioClip));
            damaged[place] ^= 0xff;

            if (Record.Exception(() => clip = SoundFile.Read(damaged)) is null)
                Play(clip!);

            Assert.All(Listen(0.05f), sample => Assert.InRange(sample, -1, 1));
        }
    }

    [Fact]
    public void A_missing_sound_is_logged_once()
    {
        using var log = new LogRecorder();

        Assert.Null(AudioSystem.Current.FindClip("no.such.sound"));
        Assert.Null(AudioSystem.Current.FindClip("no.such.sound"));
        Assert.Single(log.Entries);
    }

    /// <summary>
    /// The frames are 0.4 seconds divided by the pitch, in steps of 0.01: at pitch 2 that makes 20.
    /// </summary>
    [Theory]
    [InlineData(1f, true, 40)]
    [InlineData(1f, false, 40)]
    [InlineData(2f, true, 20)]
    [InlineData(0.5f, false, 80)]
    public void A_sound_lasts_as_long_as_its_pitch_says_with_or_without_a_device(float pitch, bool device, int frames)
    {
        AudioSystem.Current.Renderer = device ? _renderer : null;
        // Stopped game time must not hold up a sound.
        Time.Scale = 0;
        var source = Play(Clip(0.4f), source => source.Pitch = pitch);

        // Stops one frame before the end. The two frames after it lead one past the end.
        var heard = Listen((frames - 1) * Frame);
        Assert.True(source.IsPlaying);
        Assert.Equal(device, Rms(heard[^200..]) > 0.1);

        Listen(2 * Frame);
        Assert.False(source.IsPlaying);
        Assert.Equal(0, Rms(Listen(Frame)));
    }

    [Fact]
    public void Layers_stay_in_step_through_silence_and_over_their_seams()
    {
        var tone = Tone(331, 0.237f, 0.4f);
        // The same wave upside down, so that the two add up to silence only if they run in step to
        // the sample. 0.237 seconds hold about 78.4 waves, so the loop's seam falls in the middle
        // of one.
        var opposite = Array.ConvertAll(tone, sample => -sample);
        var group = Mixer.AddGroup("Layer");
        var (off, on) = (Snapshot("off", group, 0), Snapshot("on", group, 1));
        Mixer.TransitionTo(off, 0);

        Play(new AudioClip("one", [SoundTake.Pack(tone, tone)]), source => source.Loop = true);
        // Moves the first sound on by 37 samples before the second starts, so the second has to
        // join it at its place instead of at its own beginning.
        _renderer.Render(new float[2 * 37]);
        Play(new AudioClip("two", [SoundTake.Pack(opposite, opposite)]), source => (source.Loop, source.Output) = (true, group));
        Assert.True(Rms(Listen(1)) > 0.2);

        Mixer.TransitionTo(on, 0.2f);
        Listen(0.3f);

        Assert.True(Rms(Listen(1)) < 0.01, "opposite waves cancel only when not a sample lies between them");
    }

    [Fact]
    public void A_snapshot_fades_from_where_the_last_one_was_interrupted()
    {
        var parent = Mixer.AddGroup("Music");
        var group = Mixer.AddGroup("Layer", parent);
        parent.Volume = 0.5f;

        Mixer.TransitionTo(Snapshot("off", group, 0), 1);
        Listen(0.6f);
        Mixer.TransitionTo(Snapshot("on", group, 1), 0.2f);
        Listen(0.1f);
        // After 0.6 of the first second the level is 0.4. Half of the next fade brings it to 0.7,
        // and the parent's 0.5 makes that 0.35. A fade that set out from 0 would give 0.25.
        Assert.Equal(0.35f, group.Gain, 0.001f);

        parent.Enabled = false;
        Assert.Equal(0, group.Gain);
    }

    [Fact]
    public void Music_steps_aside_for_a_fanfare_that_is_heard_and_comes_back()
    {
        var (music, muted) = (Mixer.AddGroup("Music"), Mixer.AddGroup("Muted"));
        (music.StepsAside, muted.Enabled) = (true, false);
        var fanfare = new AudioClip("fanfare", Clip(0.1f).Takes) { StepAside = 1 };

        Play(fanfare, source => source.Output = muted);
        Listen(0.5f);
        Assert.Equal(1, music.Gain);

        Play(fanfare);
        Listen(0.5f);
        // The fanfare's sound lasts only 0.1 seconds, yet the music is still held down after 0.5.
        Assert.True(music.Gain < 0.5f);

        Listen(1);
        Assert.Equal(1, music.Gain);
    }

    /// <summary>
    /// At 0.03 seconds apart, every other sound comes too soon after the last one heard. At 0.05
    /// each is far enough off, but only three are heard at once, and the oldest give way. All five
    /// overlap, as the clip lasts a second.
    /// </summary>
    [Theory]
    [InlineData(0.03f, "x-x-x")]
    [InlineData(0.05f, "--xxx")]
    public void Equal_sounds_are_thinned_out_but_all_play(float secondsBetween, string heard)
    {
        var clip = Clip(1);
        var sources = new List<AudioSource>();

        foreach (var _ in heard)
        {
            sources.Add(Play(clip));
            Listen(secondsBetween);
        }

        Assert.Equal(heard, string.Concat(sources.Select(source => source.IsHeard ? 'x' : '-')));
        Assert.All(sources, source => Assert.True(source.IsPlaying));
    }

    [Fact]
    public void A_crowd_neither_clips_nor_drives_out_music_or_what_matters()
    {
        var music = Play(Clip(1), source => source.Loop = true);
        var warning = Play(Clip(1), source => source.Priority = 0);
        // Every call of Clip makes a new clip, so these do not count as equal sounds and only the
        // limit for all sounds thins them out.
        var crowd = Enumerable.Range(0, 60).Select(_ => Play(Clip(1))).ToList();

        // The lower bound shows that the crowd is still loud, and not merely turned down until it
        // fits.
        Assert.InRange(Listen(0.2f).Max(MathF.Abs), 0.8f, AudioRenderer.Ceiling + 0.001f);
        Assert.True(music.IsHeard && warning.IsHeard && crowd[^1].IsHeard);
        // With the music and the warning, one more than the limit is heard, so one of those two
        // does not count towards it.
        Assert.Equal(SoundLimits.InAll - 1, crowd.Count(source => source.IsHeard));
    }

    [Fact]
    public void No_take_is_played_twice_running()
    {
        var source = Play(new AudioClip("blow", [Clip(0.1f).Takes[0], Clip(0.1f).Takes[0], Clip(0.1f).Takes[0]]));
        var takes = new List<SoundTake?>();

        for (var i = 0; i < 50; i++)
        {
            source.Play();
            takes.Add(source.Take);
        }

        Assert.DoesNotContain(takes.Zip(takes.Skip(1)), pair => pair.First == pair.Second);
        Assert.Equal(3, takes.Distinct().Count());
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("pause")]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    public void A_sound_that_is_cut_off_ends_without_a_click(string how)
    {
        // With a constant level, any step in the samples comes from the cut alone. An abrupt end
        // would be a step of 0.5.
        var level = Enumerable.Repeat(0.5f, SoundTake.Rate).ToArray();
        var source = Play(new AudioClip("hum", [SoundTake.Pack(level, level)]));
        // The last pair from before the cut is kept, so that the step into the first sample after
        // it is measured too.
        var before = Listen(0.1f)[^2..];

        Action cut = how switch
        {
            "stop" => source.Stop,
            "pause" => source.Pause,
            "deactivate" => () => source.Object.SetActive(false),
            _ => source.Object.Destroy,
        };
        cut();
        float[] heard = [.. before, .. Listen(0.05f)];

        Assert.False(source.IsPlaying);
        Assert.Equal(0, heard[^1]);
        // Skipping two compares each sample with the next of the same channel. Steps below 0.01
        // mean that the fade from 0.5 takes more than 50 samples.
        Assert.True(heard.Zip(heard.Skip(2), (a, b) => MathF.Abs(a - b)).Max() < 0.01f);
    }

    private static float[] Tone(float hertz, float seconds, float size) =>
        [.. Enumerable.Range(0, (int)(seconds * SoundTake.Rate)).Select(i => size * MathF.Sin(MathF.Tau * hertz * i / SoundTake.Rate))];

    private static AudioClip Clip(float seconds) => new("tone", [SoundTake.Pack(Tone(440, seconds, 0.5f), Tone(440, seconds, 0.5f))]);

    private static double Rms(IEnumerable<float> samples) => Math.Sqrt(samples.Average(sample => sample * sample));

    private static AudioMixerSnapshot Snapshot(string name, AudioMixerGroup group, float level) =>
        Mixer.AddSnapshot(name, new Dictionary<string, float> { [group.Name] = level });

    /// <summary>
    /// The settings are made before the source starts, so that pitch, output and priority hold from
    /// its first sample.
    /// </summary>
    private static AudioSource Play(AudioClip clip, Action<AudioSource>? set = null)
    {
        var source = new SceneObject(clip.Name).Add(new AudioSource { Clip = clip });
        set?.Invoke(source);
        source.Play();
        return source;
    }

    private float[] Listen(float seconds)
    {
        // Rounds to whole frames, because a quotient such as 0.05 / 0.01 may fall just short of 5
        // in floats and would lose a frame if cut off.
        var heard = new float[(int)MathF.Round(seconds / Frame) * FrameSamples * 2];

        for (var at = 0; at < heard.Length; at += FrameSamples * 2)
        {
            // The loop goes first, so that what a test has just changed reaches the renderer in
            // the same frame.
            _loop.Tick(Frame);
            _renderer.Render(heard.AsSpan(at, FrameSamples * 2));
        }

        return heard;
    }
}
