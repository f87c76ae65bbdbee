/*
 * Turns the mixer file and the sound table into the text assets of one bundle. Plan makes one job
 * for each source: the table is passed on unchanged, while the mixer is parsed into typed data and
 * written as JSON. From the mixer file come the mixer itself, the default sounds and one asset for
 * each pool. Names are matched to enum members while baking, so a wrong one fails here with its
 * place in the file.
 */
using Kav.Framework.Json;
using Kav.Sound;
using Kav.Sound.Global;

namespace ContentBuilder.SoundTables;

/// <summary>Bakes how sound is wired: the mixer, the pools and default clips of the global manager, and the sound table.</summary>
public sealed class SoundTablesStep : IBakeStep
{
    public const string MixerFile = "sound/mixer.yaml";
    public const string TableFile = "sound/SoundDataTable.csv";

    private const string Bundle = "sound-tables";

    public IEnumerable<BakeJob> Plan(ContentSources content)
    {
        var (mixer, table) = (content.File(MixerFile), content.File(TableFile));

        yield return new BakeJob("mixer", [mixer], output => BakeMixer(mixer.Yaml, output));
        yield return new BakeJob("table", [table], output => output.AddText(SoundTable.Address, table.Text, Bundle));
    }

    private static void BakeMixer(YamlValue yaml, BakeOutput output)
    {
        yaml.Only(
            "groups", "snapshots", "music_fade_seconds", "tune", "speed_spread", "routes", "common_sounds", "default_sounds", "pools");
        output.AddText(MixerData.Address, GameJson.Serialize(ReadMixer(yaml)), Bundle, nameof(MixerData));

        var defaults = new SoundAssetData.Stored(Priority: 0, ReadSounds<GlobalSoundType>(yaml["default_sounds"]));
        output.AddText(SoundAssetData.DefaultAddress, GameJson.Serialize(defaults), Bundle, nameof(SoundAssetData));

        foreach (var pool in yaml["pools"].Members)
        {
            // The key of a pool must be a SoundGroup member, and the same key ends its address, so
            // renaming a pool moves its asset.
            var data = new SoundGroupData(KeyAs<SoundGroup>(pool), pool["mixer"].Enum<MixerGroup>(), pool["size"].Int());
            var address = $"OldCommon/Audio/Groups/{pool.Key}";
            output.AddText(address, GameJson.Serialize(data), Bundle, nameof(SoundGroupData), [SoundGroupData.Label]);
        }
    }

    private static MixerData ReadMixer(YamlValue yaml)
    {
        // Filled first, because the snapshots and speed spreads below take their permitted keys
        // from it.
        var groups = new Dictionary<string, MixerGroupData>();

        foreach (var group in yaml["groups"].Members)
        {
            var parent = group.Only("parent", "volume", "steps_aside")["parent"].Text("");

            // The parent is looked up before the group itself is added, so a group can name
            // neither itself nor one further down. Parents therefore come before their children.
            // An empty parent makes a group a root.
            groups[group.Key] = parent == "" || groups.ContainsKey(parent)
                ? new MixerGroupData(parent, group["volume"].Float(1), group["steps_aside"].Bool(false))
                : throw group.Error($"The parent '{parent}' must stand above this group.");
        }

        // Each snapshot maps group names to levels; a group it leaves out gets no entry.
        var snapshots = yaml["snapshots"].Members.ToDictionary(
            snapshot => snapshot.Key,
            snapshot => snapshot.Only([.. groups.Keys]).Members.ToDictionary(level => level.Key, level => level.Float()));

        // The file lists the routes under each group, and this turns them round: a group with the
        // texts a and b gives the pairs a to group and b to group. ToDictionary throws if one text
        // stands under two groups.
        var routes = yaml["routes"].Members.SelectMany(group => group.Texts().Select(text => (text, KeyAs<MixerGroup>(group))));
        var common = ReadSounds<CommonAudioType>(yaml["common_sounds"]);
        var spreads = yaml["speed_spread"].Only([.. groups.Keys]).Members.ToDictionary(spread => spread.Key, spread => spread.Float());
        // The first access runs through Only and the second reads the same section directly, as
        // the keys have been named by then.
        var tune = new TuneData(yaml["tune"].Only("rounds", "fade_seconds")["rounds"].Int(), yaml["tune"]["fade_seconds"].Float());

        return new MixerData(groups, snapshots, routes.ToDictionary(), common, yaml["music_fade_seconds"].Float(), tune, spreads);
    }

    private static Dictionary<T, string> ReadSounds<T>(YamlValue yaml)
        where T : struct, Enum => yaml.Members.ToDictionary(KeyAs<T>, sound => sound.Text());

    /// <summary>
    /// Matching is case sensitive, and the error lists the names that would do.
    /// </summary>
    private static T KeyAs<T>(YamlValue member)
        where T : struct, Enum =>
        Enum.TryParse<T>(member.Key, out var key) ? key : throw member.Error($"Use one of {string.Join(", ", Enum.GetNames<T>())}.");
}
