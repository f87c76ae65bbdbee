/*
 * Compares the sound sources with the names and ids that the game's enums and tables hold, and
 * reports each gap to the context instead of stopping at the first. Check goes through the mixer
 * file, then the sound table, then the cast. All three ask IsBaked whether a named clip is among
 * the assets, so the clips have to be in the context's assets before this check runs.
 */
using ContentBuilder.Data;
using Engine.Audio;
using Kav.Framework;
using Kav.Sound;
using Kav.Sound.Global;

namespace ContentBuilder.SoundTables;

/// <summary>The mixer has all that the game looks up by name, every place has its music, and everybody in the cast a voice.</summary>
public sealed class SoundTablesCheck : IContentCheck
{
    public void Check(CheckContext context)
    {
        CheckMixer(context, context.Content.File(SoundTablesStep.MixerFile).Yaml);
        CheckTable(context, context.Content.File(SoundTablesStep.TableFile));

        // Traps need no voice. An actor without a grade reads as an empty text and is checked.
        foreach (var actor in context.Content.Files("cast", "*.yaml").Where(file => file.Yaml["grade"].Text("") != "trap"))
        {
            // Without a voice entry the actor speaks under its own name.
            var speaker = actor.Yaml["voice"].Text(actor.Name);

            // An actor without a key is passed over. The skill cry stands for the whole voice; the
            // other cries are not looked up here.
            if (actor.Yaml.Has("key") && !IsBaked(context, $"voice.{speaker}.skill"))
                context.Report(actor, 0, $"There is no speaker '{speaker}' in content/sound/voices/cast.txt; 'voice:' borrows one.");
        }
    }

    private static void CheckMixer(CheckContext context, YamlValue mixer)
    {
        // The wanted names come from the enums themselves, so a new member there is reported until
        // the mixer file has an entry for it.
        Require(mixer["groups"], [.. Enum.GetNames<MixerGroup>(), nameof(AudioGroup.AFX)]);
        Require(mixer["snapshots"], [.. BgmSourceGroup.SnapshotNames, .. Enum.GetNames<AudioMixerSnapshotType>()]);
        Require(mixer["common_sounds"], Enum.GetNames<CommonAudioType>());

        foreach (var sound in mixer["common_sounds"].Members.Concat(mixer["default_sounds"].Members))
        {
            if (!IsBaked(context, sound.Text()))
                context.Report(sound, $"There is no sound '{sound.Text()}'.");
        }

        void Require(YamlValue map, string[] keys)
        {
            foreach (var key in keys.Where(key => !map.Has(key)))
                context.Report(map, $"'{key}' is missing.");
        }
    }

    private static void CheckTable(CheckContext context, SourceFile file)
    {
        var table = new SoundTable().ParseCSV(file.Text);

        // Arrays compare by reference, so the joined names serve as the key; rows that share the
        // same layers are then checked and reported once.
        foreach (var layers in table.Rows.Select(row => row.strLayer).DistinctBy(layers => string.Join(',', layers)))
        {
            // An empty layer name means no music in that layer and is not an error.
            foreach (var missing in layers.Where(layer => layer != "" && !IsBaked(context, layer)))
                context.Report(file, file.RowOf(missing), $"There is no music '{missing}'.");
        }

        var tables = TableSet.Build(context.Content);
        // Stages and battle maps both count as battles, so the ids of either table are looked up
        // among the battle rows.
        Require(ContentType.Battle, tables.Rows<CampaignStage13Data>().Select(row => row.stage_id));
        Require(ContentType.Battle, tables.Rows<CampaignStageBattleMap15Data>().Select(row => row.stage_id));
        Require(ContentType.Campaign, tables.Rows<CampaignSpace13Data>().Select(row => row.space_id));
        Require(ContentType.Scanner, tables.Rows<ScannerTableData>().Select(row => row.scan_id));

        void Require(ContentType content, IEnumerable<int> ids)
        {
            foreach (var id in ids.Where(id => table.Find(content, id) is null))
                context.Report(file, 0, $"{content} {id} has no row, so the music of the scene before would go on.");
        }
    }

    /// <summary>
    /// Assets are listed with the clip suffix, while the sources name sounds without it.
    /// </summary>
    private static bool IsBaked(CheckContext context, string name) => context.Assets.Has(name + AudioClip.Suffix);
}
