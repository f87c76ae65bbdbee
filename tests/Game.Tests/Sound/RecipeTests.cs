using ContentBuilder.Baking;
using ContentBuilder.Sound;
using ContentBuilder.Sound.Checks;
using ContentBuilder.Sound.Dsp;
using ContentBuilder.Sound.Music;
using ContentBuilder.Sound.Synth;
using ContentBuilder.Sound.Text;

namespace Game.Tests.Sound;

public sealed class RecipeTests
{
    private const string Flute = "voice flute\n  sine hold 10ms 50ms\n";

    [Theory]
    [InlineData("sound a\n  sine hit 80", 2, "no time")]
    [InlineData("sound a\n  sine hit 80ms\n  lound -20", 3, "lound")]
    [InlineData("sound a\n  like b", 2, "no 'b'")]
    [InlineData("sound a\n  like b\nsound b\n  like a", 1, "like itself")]
    [InlineData("sound a\n  sine hit 80ms\nsound a\n  sine hit 80ms", 3, "exists already")]
    [InlineData("speaker cat\n  cries feline shift 3", 2, "feline")]
    [InlineData("song a\n  key D major\n  form A\n  chords A | I |\n  part x tune kazoo", 5, "kazoo")]
    public void AMistakeIsToldWithItsRow(string recipes, int row, string reason)
    {
        var problem = Assert.Throws<ContentException>(() => Read(recipes)).Problem;

        Assert.Equal(row, problem.Row);
        Assert.Contains(reason, problem.Reason);
    }

    [Theory]
    [InlineData("D major", "5, 1 2 5 | 3 - - -", null)]
    [InlineData("D major", "1 2 3 4 | 3 - - -", "motif")]
    [InlineData("Eb major", "5, 1 2 5 | 3 - - -", "button notes")]
    [InlineData("D major", "5, 1 2 5 | 4 - - -", "rubs")]
    public void AScoreIsJudgedByTheRulesOfTheGame(string key, string tune, string? fault)
    {
        var song = Read($"{Flute}song a\n  key {key}\n  form A\n  chords A | I | I |\n  part x tune flute\n    A | {tune} |").Songs[0];

        var faults = ScoreCheck.Judge(song).ToList();

        Assert.Equal(fault is null ? 0 : 1, faults.Count);
        Assert.All(faults, found => Assert.Contains(fault!, found));
    }

    [Fact]
    public void AnEffectComesOutAtItsLoudnessAndASpoiledOneIsCaught()
    {
        var patch = Read("sound a\n  sine 1k for 1s hold 5ms 100ms\n  loud -23").Sounds[0];
        var clip = new PatchPlayer().Finish(patch, 0);

        // By the broadcast rule a tone of 1 kHz on both sides is as many units loud as its peak has decibels.
        Assert.Equal(-23, Loudness.Peak(clip), 0.3);
        Assert.Empty(SoundCheck.Effect(patch, clip));
        Assert.Contains("ends with a click", SoundCheck.Effect(patch, clip.Cut(30_000)));

        clip.Scale(20);
        Assert.Contains(SoundCheck.Effect(patch, clip), fault => fault.StartsWith("peaks"));
    }

    [Fact]
    public void ASpeakerIsBakedAnewWhenItsSettingsOrItsKindOfCryChange()
    {
        static string Stamp(string cry, string settings) =>
            string.Concat(Read($"cry beast.hurt\n  {cry}\nspeaker fox\n  cries beast {settings}").TextOf("voice.fox.hurt"));

        Assert.Distinct([Stamp("sing a hit 80ms", "shift 1"), Stamp("sing a hit 80ms", "shift 2"), Stamp("sing o hit 80ms", "shift 1")]);
    }

    [Theory]
    [InlineData("D minor", "i", 2)]
    [InlineData("F lydian", "I9", 1)]
    public void AChordKeepsAwayFromTheTune(string key, string chord, int degree)
    {
        var parts = $"  part pad chords flute\n  part x tune flute octave 4\n    A | {degree} |";
        var song = Read($"{Flute}song a\n  key {key}\n  form A\n  chords A | {chord} |\n{parts}").Songs[0];

        var sung = Assert.Single(Performer.Play(song, song.Parts[1])).Note;

        Assert.DoesNotContain(Performer.Play(song, song.Parts[0]), note => MathF.Abs(note.Note - sung) % 12 == 1);
    }

    private static RecipeBook Read(string recipes) => new(RecipeFile.Read("test.txt", recipes));
}
