using ContentBuilder.Sound.Checks;
using ContentBuilder.Sound.Dsp;
using ContentBuilder.Sound.Music;
using ContentBuilder.Sound.Synth;
using Engine.Assets.Sounds;
using Engine.Audio;
using Kav.Sound;

namespace ContentBuilder.Sound;

/// <summary>Plays every song, effect and cry from its recipe, measures it, and bakes it if nothing is wrong with it.</summary>
public sealed class SoundStep : IBakeStep
{
    private const string ProloguePrefix = "prologue_";
    private const string PrologueFolder = "effects/afx/VOICE/Prologue/";

    /// <summary>Seconds of one part of a song that are rendered in a second.</summary>
    private const float PartSecondsASecond = 40;

    public IEnumerable<string> Code =>
    [
        .. BakeCode.Least, "src/Engine/Assets/Sounds", "src/Engine/Audio/AudioClip.cs",
        "src/Game/Sound/SoundTable.cs", "src/Game/Sound/SongTune.cs",
    ];

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var book = RecipeBook.Read(content);

        foreach (var song in book.Songs)
        {
            var recipes = song.Parts.SelectMany(part => part.Instruments).Prepend(song.Name);

            yield return new BakeJob(song.Name, [], output => BakeSong(book, song, output))
            {
                Inputs = recipes.SelectMany(book.TextOf),
                Effort = song.Parts.Count * (float)song.Seconds / PartSecondsASecond,
            };
        }

        foreach (var patch in book.Sounds)
            yield return new BakeJob(patch.Name, [], output => BakeEffect(book, patch, output)) { Inputs = book.TextOf(patch.Name) };
    }

    private static void BakeSong(RecipeBook book, Song song, BakeOutput output)
    {
        Refuse(book, song.Name, ScoreCheck.Judge(song));
        var layers = SongRenderer.Render(song, book.Voice);
        Refuse(book, song.Name, SoundCheck.Music(song, layers));

        // A piece that is played once is a fanfare: an effect, for which the music steps aside.
        if (song.Once)
        {
            Add(output, new AudioClip(song.Name, [Pack(SongRenderer.Sum(layers))]) { StepAside = (float)song.Seconds }, "sounds");
            return;
        }

        for (var layer = 1; layer <= layers.Length; layer++)
        {
            var isTune = song.TuneApart && layer == layers.Length;
            var name = isTune ? BGM_Info.LayerAddress(song.Name, 1) + SongTune.Suffix : BGM_Info.LayerAddress(song.Name, layer);
            Add(output, new AudioClip(name, [Pack(layers[layer - 1])]), $"music-{song.Name}");
        }
    }

    private static void BakeEffect(RecipeBook book, Patch patch, BakeOutput output)
    {
        var player = new PatchPlayer();
        var takes = Enumerable.Range(0, patch.Vary.Count).Select(take => player.Finish(patch, take)).ToList();
        Refuse(book, patch.Name, takes.SelectMany(take => SoundCheck.Effect(patch, take)));

        Add(output, new AudioClip(patch.Name, [.. takes.Select(Pack)]) { Moment = patch.Moment, StepAside = patch.Aside }, "sounds");
    }

    private static SoundTake Pack(Clip clip) => SoundTake.Pack(clip.Left, clip.Right);

    private static void Add(BakeOutput output, AudioClip clip, string bundle)
    {
        var address = clip.Name + AudioClip.Suffix;
        var aliases = clip.Name.StartsWith(ProloguePrefix) ? new[] { PrologueFolder + address } : null;
        output.Add(address, SoundFile.Write(clip), bundle, nameof(AudioClip), aliases: aliases);
    }

    private static void Refuse(RecipeBook book, string name, IEnumerable<string> faults)
    {
        if (string.Join("; ", faults.Distinct()) is { Length: > 0 } reasons)
            throw book.HeadOf(name).Error($"'{name}': {reasons}");
    }
}
