using ContentBuilder.Sound.Dsp;
using ContentBuilder.Sound.Synth;

namespace ContentBuilder.Sound.Music;

/// <summary>Plays a song into its layers. All layers have the same length and start together.</summary>
public static class SongRenderer
{
    /// <summary>How clear a piece shall be at least, and how far the master may go for it.</summary>
    private const double WantedPresence = -13.5;
    private const double MostLift = 5;

    public static Clip[] Render(Song song, Func<string, Patch> voices)
    {
        var loops = !song.Once;
        var length = Tuning.ToSamples(song.Seconds + (loops ? 0 : song.RoomSeconds + 1));
        var layers = new Clip[song.Layers];

        for (var number = 1; number <= song.Layers; number++)
        {
            var layer = new Clip(length);
            var room = new Clip(length);
            var parts = song.Parts.Where(part => song.LayerOf(part) == number).ToArray();

            foreach (var part in parts)
            {
                var clip = RenderPart(song, part, length, voices);
                layer.Add(clip);
                room.Add(clip, part.Room);
            }

            room.Apply(new Reverb(song.RoomSeconds, 0.45f, loops ? length : 0), loops);
            layer.Add(room);
            layer.Apply(new MonoBass(150), loops);

            // Many soft voices pile up around 350 Hz; a little less there and a little more air keeps the mix clear.
            layer.Apply(new Bell(360, -2.5f, 0.8f), loops);
            layer.Apply(new Air(2600, 2.5f), loops);
            layers[number - 1] = layer;
        }

        // Soft voices alone sound as if from the next room. All layers are lifted alike, as they may sound in any mixture.
        var lift = (float)Math.Clamp(WantedPresence - new Spectrum(Sum(layers)).Presence, 0, MostLift);

        foreach (var layer in layers)
            layer.Apply(new Bell(3300, lift, 0.5f), loops);

        Master(layers, song.Loud, loops);
        return layers;
    }

    /// <summary>
    /// Brings the sum to its loudness. Dry, woody pieces have tall peaks; there each layer gives way a little
    /// until their sum fits, however the game fades them.
    /// </summary>
    private static void Master(Clip[] layers, float loud, bool loops)
    {
        for (var ceiling = -4.5f; ceiling > -14; ceiling -= 0.75f)
        {
            var sum = Sum(layers);
            var gain = Tuning.ToGain((float)(loud - Loudness.Whole(sum)));

            foreach (var layer in layers)
                layer.Scale(gain);

            if (Loudness.Peak(sum) + Tuning.ToDecibel(gain) < -1.2)
                return;

            foreach (var layer in layers.Where(layer => Loudness.Peak(layer) > ceiling))
                layer.Apply(new Limiter(Tuning.ToGain(ceiling)), loops);
        }
    }

    public static Clip Sum(IReadOnlyList<Clip> layers)
    {
        var sum = new Clip(layers[0].Length);

        foreach (var layer in layers)
            sum.Add(layer);

        return sum;
    }

    /// <summary>One part at its loudness in the mix. Its place is set by ear-weighted measure, not by guess.</summary>
    public static Clip RenderPart(Song song, Part part, int length, Func<string, Patch> voices)
    {
        var loops = !song.Once;
        var clip = new Clip(length);
        var player = new PatchPlayer();
        var luck = new Luck(song.Seed + Luck.SeedOf(part.Name));

        foreach (var note in Performer.Play(song, part))
        {
            // Whoever plays a slow instrument begins a little early, so that the note is there on the beat.
            var voice = voices(note.Voice);
            var at = Tuning.ToSamples(note.Start - Math.Min(voice.Layers[0].Shape.Rise * 0.45f, 0.06f));

            if (at < 0)
                at = loops ? at + length : 0;

            var gate = Math.Max(Tuning.ToSamples(note.Length), 200);
            var touch = new Touch(note.Note, Math.Min(note.Strength, 1.1f), gate, 0, note.SlideFrom);
            player.Play(voice, touch, clip, at, luck, 1, loops);
        }

        if (part.Low > 0 || part.High > 0)
            clip.Apply(new Band(part.Low, part.High), loops);

        if (part.Chorus > 0)
            clip.Apply(new Chorus(part.Chorus, loops ? length : 0), loops);

        if (part.EchoBeats > 0)
            clip.Apply(new Echo(part.EchoBeats * 60 / song.Tempo, part.EchoAmount), loops);

        if (part.Pan != 0)
            Pan(clip, part.Pan);

        var loudness = Loudness.Whole(clip);

        if (loudness > -69)
            clip.Scale(Tuning.ToGain((float)(song.Loud + part.Mix - loudness)));

        return clip;
    }

    private static void Pan(Clip clip, float pan)
    {
        var (left, right) = (Math.Min(1, 1 - pan), Math.Min(1, 1 + pan));

        for (var i = 0; i < clip.Length; i++)
        {
            clip.Left[i] *= left;
            clip.Right[i] *= right;
        }
    }
}
