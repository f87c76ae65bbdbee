/*
 * Writes spawn rows as tab-separated text and reads them back. ToCSV fixes the column order and
 * Read takes the columns by the same positions, so a column moved in one has to move in the other.
 * CSVToSpawnData splits the text, has Read build a row from each line that is not empty, and
 * reports the group. A number that does not parse throws, so a caller gets all rows or none.
 */
namespace Kav.Battle.Rules;

/// <summary>The monsters of a stage as text: one row a line, fifteen columns between tabs.</summary>
public sealed partial class MapMonsterSpawnContainer
{
    public static string ToCSV(IEnumerable<CampaignMonsterSpawnData> rows) => string.Concat(rows.Select(row => string.Join(
        '\t', row.spawn_id, row.spawn_group_id, row.wave, row.team_id, row.monster_id, row.monster_lv, row.pos_x, row.pos_z, row.rotate_y,
        row.delay, row.already_spawn ? 1 : 0, row.boss_spawn ? 1 : 0, $"{(int)row.repeat_type}: {row.repeat_type}", row.repeat_period,
        row.repeat_count) + '\n'));

    /// <summary>The group is that of the first row, or -1 when there is none.</summary>
    public static List<CampaignMonsterSpawnData> CSVToSpawnData(string text, out int spawnGroupID)
    {
        // Lines are numbered before the empty ones are dropped, so the row in an error counts from
        // 0 and includes empty lines. The line break that ToCSV puts last leaves an empty piece,
        // which the filter removes.
        var rows = text.Split('\n').Index().Where(line => line.Item.Length > 0).Select(line => Read(line.Item, line.Index)).ToList();
        spawnGroupID = rows.Count > 0 ? rows[0].spawn_group_id : -1;

        // With no rows the condition is not run, so rows[0] is not touched. Mixed groups only
        // warn, and each row keeps its own.
        if (rows.Exists(row => row.spawn_group_id != rows[0].spawn_group_id))
            Log.Warning("There is more than one spawnGroupID");

        return rows;
    }

    private static CampaignMonsterSpawnData Read(string line, int number)
    {
        var columns = line.Split('\t');

        // ToCSV writes the repeat type as number, colon and name; just the number before the colon
        // is read back.
        return new CampaignMonsterSpawnData
        {
            spawn_id = Int(0, "spawnID"),
            spawn_group_id = Int(1, "spawnGroupID"),
            wave = Int(2, "waveIdx"),
            team_id = Int(3, "teamID"),
            monster_id = Int(4, "monsterID"),
            monster_lv = Int(5, "monsterLv"),
            pos_x = Float(6, "posX"),
            pos_z = Float(7, "posZ"),
            rotate_y = Float(8, "yRot"),
            delay = Float(9, "delay"),
            already_spawn = Int(10, "alreadySpawn") == 1,
            boss_spawn = Int(11, "bossSpawn") == 1,
            repeat_type = int.TryParse(columns[12].Split(':')[0], out var repeat)
                ? (RepeatType)repeat
                : throw Unreadable(12, "repeatType", "int"),
            repeat_period = Int(13, "repeatPeriod"),
            repeat_count = Int(14, "repeatCount"),
        };

        int Int(int column, string name) => int.TryParse(columns[column], out var value) ? value : throw Unreadable(column, name, "int");

        float Float(int column, string name) =>
            float.TryParse(columns[column], out var value) ? value : throw Unreadable(column, name, "float");

        FormatException Unreadable(int column, string name, string type) => new($"row:{number} {name} is not {type} : {columns[column]}");
    }
}
