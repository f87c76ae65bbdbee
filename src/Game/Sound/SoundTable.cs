using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound;

/// <summary>A piece of music: the addresses of its three layers, any of them empty, and their clips once they were needed.</summary>
public sealed class BGM_Info(params string[] layers)
{
    public string[] strLayer { get; } = layers;

    public AudioClip?[] layer { get; } = new AudioClip?[layers.Length];

    /// <summary>A song with all the layers that it was written with.</summary>
    public static BGM_Info OfSong(string song) => new(
        LayerAddress(song, 1), IfBaked(LayerAddress(song, 2)), IfBaked(LayerAddress(song, 3)));

    public static string LayerAddress(string song, int layer) => layer == 1 ? $"music/{song}" : $"music/{song}.layer{layer}";

    /// <summary>Reads the song on another thread, so that <see cref="Load"/> need not.</summary>
    public Task Fetch() => AudioSystem.Current.Fetch(strLayer.Where(name => name != ""));

    public AudioClip?[] Load()
    {
        for (var i = 0; i < layer.Length; i++)
            layer[i] ??= strLayer[i] == "" ? null : AudioSystem.Current.FindClip(strLayer[i]);

        return layer;
    }

    private static string IfBaked(string address) => AssetStore.Current.Has(address + AudioClip.Suffix) ? address : "";
}

/// <summary>
/// Which music belongs where. The index is the stage of a battle, the space of the campaign, the scanner; 0 stands for all others.
/// </summary>
public sealed class SoundTable
{
    public const string Address = "datatables/SoundDataTable";

    private const int Fields = 2 + BgmSourceGroup.Layers;

    private readonly Dictionary<(ContentType Content, int Index), BGM_Info> _rows = [];

    public IEnumerable<BGM_Info> Rows => _rows.Values;

    public BGM_Info? Find(ContentType content, int index) => _rows.GetValueOrDefault((content, index)) ?? _rows.GetValueOrDefault((content, 0));

    /// <summary>Adds the rows below the header. A blank content is that of the row above; a later row replaces an earlier one.</summary>
    /// <exception cref="FormatException">A row is short, or names no content or no number. The rows above it stay.</exception>
    public SoundTable ParseCSV(string csvData)
    {
        using var lines = new StringReader(csvData);
        var content = ContentType.Login;
        lines.ReadLine();

        for (var row = 2; lines.ReadLine() is { } line; row++)
        {
            var fields = line.Split(',', StringSplitOptions.TrimEntries);
            var index = 0;

            if (fields.Length < Fields
                || (fields[0] != "" && !Enum.TryParse(fields[0], out content))
                || (fields[1] != "" && !int.TryParse(fields[1], out index)))
                throw new FormatException($"{Address}({row}): expected a content, a number and three layers, not '{line}'.");

            _rows[(content, index)] = new BGM_Info(fields[2..Fields]);
        }

        return this;
    }
}
