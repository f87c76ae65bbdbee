namespace Kav.Data;

/// <summary>Lines that come in several versions, none of which is shown again before all the others have been, also after a restart.</summary>
internal static class Sayings
{
    private const char Separator = ',';

    /// <summary>The text of a key or of one of its versions, which are numbered from "KEY_1" on.</summary>
    public static string Next(string key)
    {
        var setting = $"SAID_{key}";
        var (versions, said) = (VersionsOf(key), Settings.Current.GetString(setting).Split(Separator));
        var left = versions.Except(said).ToList();

        if (left.Count == 0)
        {
            // A new round does not begin with what was said last.
            left = versions.Count > 1 ? [.. versions.Except(said[^1..])] : versions;
            said = [];
        }

        if (left.Count == 0)
            return Words.Of(key);

        var next = Dice.Effects.Pick(left);
        Settings.Current.SetTrifle(setting, string.Join(Separator, [.. said, next]));
        return Words.Of(next);
    }

    private static List<string> VersionsOf(string key)
    {
        List<string> versions = Words.Find(key) is null ? [] : [key];

        for (var number = 1; Words.Find($"{key}_{number}") is not null; number++)
            versions.Add($"{key}_{number}");

        return versions;
    }
}
