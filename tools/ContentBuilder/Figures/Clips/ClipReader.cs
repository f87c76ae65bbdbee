using Engine.Graphics;

namespace ContentBuilder.Figures.Clips;

/// <summary>Reads a clip's keys: <c>time rx ry rz [x y z [sx sy sz]] | …</c>, or <c>mirror bone [delay]</c>.</summary>
internal static class ClipReader
{
    private static readonly string[] Settings = ["length", "hit", "loop", "hold", "base"];

    /// <summary>One list of keys for each bone; none where the clip and those that it is based on leave the bone alone.</summary>
    public static PoseKey[]?[] Read(YamlValue clip, Rig rig, Func<YamlValue, YamlValue> find)
    {
        var tracks = clip.Has("base") ? Read(find(clip["base"]), rig, find) : new PoseKey[]?[rig.Bones.Length];

        foreach (var line in clip.Members.Where(member => !Settings.Contains(member.Key)))
        {
            tracks[BoneOf(line, line.Key)] = line.Text().Split(' ') is ["mirror", var other, .. var delay]
                ? Mirror(tracks[BoneOf(line, other)] ?? throw line.Error($"'{other}' has no keys yet."), Numbers(line, delay), clip)
                : [.. line.Text().Split('|').Select(key => ReadKey(line, key))];
        }

        return tracks;

        int BoneOf(YamlValue line, string name) =>
            rig.IndexOf(name) is >= 0 and var bone ? bone : throw line.Error($"There is no bone '{name}'.");
    }

    private static PoseKey ReadKey(YamlValue line, string key)
    {
        var numbers = Numbers(line, key.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        if (numbers.Length is not (4 or 7 or 10))
            throw line.Error($"The key '{key.Trim()}' must have 4, 7 or 10 numbers.");

        return new PoseKey(numbers[0], new BonePose(Three(1, Vector3.Zero), Three(4, Vector3.Zero), Three(7, Vector3.One)));

        Vector3 Three(int first, Vector3 otherwise) => first < numbers.Length ? new Vector3(numbers.AsSpan(first)) : otherwise;
    }

    private static float[] Numbers(YamlValue line, string[] words) =>
        [.. words.Select(word => float.TryParse(word, out var number) ? number : throw line.Error($"'{word}' is not a number."))];

    private static PoseKey[] Mirror(PoseKey[] keys, float[] delay, YamlValue clip) =>
    [
        .. keys.Select(key => new PoseKey(
                delay is [var seconds] ? (key.Time + seconds) % clip["length"].Float() : key.Time,
                key.Pose with { Turn = key.Pose.Turn * new Vector3(1, -1, -1), Shift = key.Pose.Shift * new Vector3(-1, 1, 1) }))
            .OrderBy(key => key.Time),
    ];
}
