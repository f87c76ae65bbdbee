using System.Globalization;
using System.Text.Json;

namespace Engine.Storage;

/// <summary>Small values by key, kept between runs. Changes are written at the end of their frame.</summary>
public sealed class Settings : IDisposable
{
    public const string FileName = "settings.json";

    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    private readonly string _path;
    private readonly Dictionary<string, string> _values;
    private bool _changed;
    private bool _hasTrifles;
    private bool _lastWriteFailed;

    public Settings()
    {
        _path = DataFolder.Current.PathOf(FileName);
        var read = SafeFile.Read(_path, bytes => JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(bytes));

        // Another version may have written numbers or records: take each as its text, and let the getters fall back.
        _values = read.Value?.ToDictionary(pair => pair.Key, pair => pair.Value.ToString()) ?? [];
        WasDamaged = read.SetAsideAs is not null;
        GameLoop.Current.On(FramePhase.EndOfFrame, () => Save());
    }

    public static Settings Current => GameLoop.Current.Service<Settings>();

    /// <summary>Whether this run began with defaults because the file could not be understood.</summary>
    public bool WasDamaged { get; }

    public IReadOnlyCollection<string> Keys => _values.Keys;

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetString(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int GetInt(string key, int fallback = 0) => Parse(key, fallback);

    public float GetFloat(string key, float fallback = 0) => Parse(key, fallback);

    public void Set(string key, string value)
    {
        _changed |= !_values.TryGetValue(key, out var old) || old != value;
        _values[key] = value;
    }

    /// <summary>Stores what nobody would miss. It is written with the next change of another kind, or at the end, so no frame waits for it.</summary>
    public void SetTrifle(string key, string value)
    {
        _values[key] = value;
        _hasTrifles = true;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key) => _changed |= _values.Remove(key);

    /// <summary>Writes now. A failure is announced as <see cref="SaveFailed"/>, and the next change or the end tries again.</summary>
    public bool Save()
    {
        if (!_changed)
            return true;

        _changed = false;
        _lastWriteFailed = !SafeFile.Attempt(FileName, () => SafeFile.Write(_path, JsonSerializer.SerializeToUtf8Bytes(_values, Indented)));
        return !_lastWriteFailed;
    }

    public void Dispose()
    {
        _changed |= _lastWriteFailed || _hasTrifles;
        Save();
    }

    private T Parse<T>(string key, T fallback) where T : struct, IParsable<T> =>
        T.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;
}
