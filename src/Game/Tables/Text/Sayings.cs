namespace Kav.Data;

/// <summary>Lines that come in several versions, none of which is shown again before all the others have been.</summary>
internal sealed class Sayings
{
    private readonly Dictionary<string, Queue<string>> _left = [];

    public static Sayings Current => GameLoop.Current.Service<Sayings>();

    /// <summary>The text of a key or of one of its versions, which are numbered from "KEY_1" on.</summary>
    public string Next(string key)
    {
        if (!_left.TryGetValue(key, out var left))
            left = _left[key] = new Queue<string>();

        if (left.Count == 0)
        {
            var versions = VersionsOf(key);
            Dice.Effects.Shuffle(versions);
            versions.ForEach(left.Enqueue);
        }

        return Words.Of(left.TryDequeue(out var version) ? version : key);
    }

    private static List<string> VersionsOf(string key)
    {
        List<string> versions = Words.Find(key) is null ? [] : [key];

        for (var number = 1; Words.Find($"{key}_{number}") is not null; number++)
            versions.Add($"{key}_{number}");

        return versions;
    }
}
