using Engine.Animation;
using Engine.Graphics;

namespace ContentBuilder.Figures.Clips;

/// <summary>Picks a figure's clips from those that its anatomy shares, and fits them to its stance and its attacks' lengths.</summary>
internal sealed class Repertoire
{
    /// <summary>Every blow lands at this share of its clip, so that the rules need not know which swing a figure uses.</summary>
    public const float HitShare = 0.4f;

    /// <summary>This long before and after a hit, a clip keeps its speed however it is stretched: a slow blow would look soft.</summary>
    private const float Snap = 0.11f;

    private const int LongestChain = 8;

    private readonly Rig _rig;
    private readonly YamlValue _common;
    private readonly YamlValue[] _choices;
    private readonly Clip _stance;

    /// <param name="figure">May choose a set of <c>moves</c>, and single <c>clips</c>.</param>
    public Repertoire(Rig rig, YamlValue figure, YamlValue own, YamlValue common)
    {
        var moves = own["moves"][figure["moves"].Text("usual")];

        if (!moves.Exists)
            throw figure["moves"].Error($"{own.File} has no such moves.");

        (_rig, _common) = (rig, common);
        _choices = [figure["clips"], moves, own["moves"]["usual"], own["clips"], common["moves"], common["clips"]];
        _stance = Make("idle", null);
    }

    public IEnumerable<Clip> All() => _common["names"].Texts().Select(name => Make(name, _stance));

    private Clip Make(string name, Clip? stance)
    {
        var (source, wanted) = Follow(name, _common["names"]);
        var (written, loops, holds) = (source["length"].Float(), source["loop"].Bool(false), source["hold"].Bool(false));
        var length = wanted ?? written;
        var hit = source.Has("hit") ? source["hit"].Float() : (float?)null;
        var keys = ClipReader.Read(source, _rig, other => Written(other.Text()) ?? throw other.Error("There is no such clip."));

        return new Clip(name, length, loops, [.. keys.Select(Fit)], hit is null ? [] : [new MotionEvent(length * HitShare, Clip.Hit)]);

        Track Fit(PoseKey[]? track, int bone)
        {
            if (track is null)
                return new Track(stance is null ? [] : GoOn(stance, bone, holds ? 0 : length));

            var fitted = track.Select(key => key with { Time = Retime(key.Time, written, length, hit) }).ToList();
            var rest = stance?.Tracks[bone].Sample(0, stance.Length) ?? BonePose.Rest;

            if (!loops && fitted[0].Time > 0)
                fitted.Insert(0, new PoseKey(0, rest));

            if (!loops && !holds && fitted[^1].Time < length - 1e-3f)
                fitted.Add(new PoseKey(length, rest));

            return new Track([.. fitted]);
        }
    }

    /// <summary>A choice is <c>clip [length]</c> and may name another choice; the first length given holds.</summary>
    private (YamlValue Clip, float? Length) Follow(string name, YamlValue asker)
    {
        float? length = null;

        for (var hops = 0; hops < LongestChain; hops++)
        {
            var found = _choices.Select(choices => choices[name]).FirstOrDefault(choice => choice.Exists);

            if (found?.IsScalar != true)
                return (found ?? throw asker.Error($"There is no clip '{name}'."), length);

            var words = found.Text().Split(' ');
            (name, asker) = (words[0], found);
            length ??= words is [_, var seconds] ? float.Parse(seconds) : null;
        }

        throw asker.Error("These choices of clips go round in a circle.");
    }

    private YamlValue? Written(string name) => _choices.Select(choices => choices[name]).FirstOrDefault(choice => choice.IsMap);

    /// <summary>A bone that a clip leaves alone goes on as in the stance, so wings keep beating through a bite.</summary>
    private static PoseKey[] GoOn(Clip stance, int bone, float length)
    {
        var (track, rounds) = (stance.Tracks[bone], (int)MathF.Round(length / stance.Length));

        if (rounds == 0 || track.Keys.Length < 2)
            return [new PoseKey(0, track.Sample(0, stance.Length))];

        return
        [
            .. Enumerable.Range(0, rounds).SelectMany(round =>
                track.Keys.Select(key => key with { Time = (round + key.Time / stance.Length) * length / rounds })),
        ];
    }

    private static float Retime(float time, float written, float length, float? hit)
    {
        if (hit is not { } from)
            return time * length / written;

        var to = length * HitShare;

        if (time < from - Snap)
            return time * (to - Snap) / (from - Snap);

        return time <= from + Snap ? time - from + to : length - (written - time) * (length - to - Snap) / (written - from - Snap);
    }
}
