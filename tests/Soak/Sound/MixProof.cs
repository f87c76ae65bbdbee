using System.Diagnostics;
using ContentBuilder.Sound.Dsp;
using Engine.Audio;
using Kav.Sound;

namespace Soak.Sound;

/// <summary>Plays a crowded battle through the game's own mixer, measures what would be heard, and writes it down for listening.</summary>
public sealed class MixProof : IProof
{
    private const int FramesPerSecond = 60;
    private const int FrameSamples = Tuning.Rate / FramesPerSecond;
    private const int SceneSeconds = 20;

    private static readonly string[] Often =
    [
        "swing.sword", "hit.sword", "hit.light", "shot.bow", "hit.arrow", "hit.blunt", "hit.fist", "shot.pistol", "fire.hit", "hit.heavy",
        "death.monster", "voice.linstock.attack", "voice.knellby.hurt", "voice.gloamling.attack", "voice.ashhound.hurt",
    ];

    private static readonly string[] Seldom =
        ["heal", "buff", "hit.critical", "light.hit", "dark.cast", "water.hit", "stun", "skill.ready", "voice.argand.skill"];

    private static readonly Scene[] Scenes =
    [
        new("music alone", LayerState: 0, BlowsPerSecond: 0, Quietest: -24, Loudest: -18),
        new("pause", LayerState: 1, BlowsPerSecond: 0, Quietest: -29, Loudest: -22),
        new("boss music", LayerState: 2, BlowsPerSecond: 0, Quietest: -22, Loudest: -17),
        new("fight", LayerState: 0, BlowsPerSecond: 6, Quietest: -21, Loudest: -15),
        new("boss fight", LayerState: 2, BlowsPerSecond: 12, Quietest: -19, Loudest: -13),
        new("pile-up", LayerState: 2, BlowsPerSecond: 60, Quietest: -17, Loudest: -9),
    ];

    public string Name => "mix";

    public string Summary => "[FILE.wav] a battle's sound stays within its loudness, never clips and makes no garbage";

    public bool Run(string[] arguments)
    {
        using var loop = new GameLoop();
        var renderer = AudioSystem.Current.Renderer = new AudioRenderer();
        var manager = SoundManager.Place();
        manager.LoadAssetsAsync().Forget();
        manager.SetMusicSource(ContentType.Battle, 18100001);

        var sceneLength = SceneSeconds * Tuning.Rate * 2;
        var mix = new float[Scenes.Length * sceneLength];
        var held = true;

        foreach (var (index, scene) in Scenes.Index())
        {
            manager.PlayMusic(scene.LayerState);
            held &= Play(loop, renderer, scene, mix.AsSpan(index * sceneLength, sceneLength));
        }

        if (arguments is [var file])
            WriteWave(file, mix);

        return held;
    }

    private static bool Play(GameLoop loop, AudioRenderer renderer, Scene scene, Span<float> stereo)
    {
        var (started, garbage) = (Stopwatch.GetTimestamp(), 0L);

        for (var at = 0; at < stereo.Length; at += FrameSamples * 2)
        {
            if (Dice.Effects.Chance(scene.BlowsPerSecond / FramesPerSecond))
                Sounds.Play(Dice.Effects.Pick(Dice.Effects.Chance(0.15) ? Seldom : Often), pan: Dice.Effects.Range(-0.6f, 0.6f));

            // Apart from the first seconds, in which the layers fade.
            var before = GC.GetAllocatedBytesForCurrentThread();
            loop.Tick(1f / FramesPerSecond);
            renderer.Render(stereo.Slice(at, FrameSamples * 2));
            garbage += at > stereo.Length / 4 ? GC.GetAllocatedBytesForCurrentThread() - before : 0;
        }

        var load = Stopwatch.GetElapsedTime(started).TotalSeconds / SceneSeconds;
        var clip = new Clip(stereo.Length / 2);

        for (var i = 0; i < clip.Length; i++)
            (clip.Left[i], clip.Right[i]) = (stereo[2 * i], stereo[2 * i + 1]);

        var (loudness, peak) = (Loudness.Whole(clip), Loudness.Peak(clip));
        Console.WriteLine($"{scene.Name,-12} {loudness,6:0.0} LUFS  peak {peak,5:0.0} dB  {load:0.0%} of a core  garbage {garbage} B");
        return loudness >= scene.Quietest && loudness <= scene.Loudest && peak < -0.99 && garbage == 0;
    }

    private static void WriteWave(string path, float[] stereo)
    {
        using var file = new BinaryWriter(File.Create(path));
        file.Write("RIFF"u8);
        file.Write(36 + stereo.Length * 2);
        file.Write("WAVEfmt "u8);

        // The size of the format; whole numbers in two channels; samples and bytes a second; 4 bytes a step, 16 bits a sample.
        foreach (var word in (int[])[16, 1 | 2 << 16, Tuning.Rate, Tuning.Rate * 4, 4 | 16 << 16])
            file.Write(word);

        file.Write("data"u8);
        file.Write(stereo.Length * 2);

        foreach (var sample in stereo)
            file.Write((short)(sample * short.MaxValue));
    }

    private sealed record Scene(string Name, int LayerState, float BlowsPerSecond, double Quietest, double Loudest);
}
