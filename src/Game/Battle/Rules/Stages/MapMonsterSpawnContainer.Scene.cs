namespace Kav.Battle.Rules;

// The monsters as objects of a map scene: a child "wav:N" for each wave, and below it a child "id:N" for each row.
public sealed partial class MapMonsterSpawnContainer : Component
{
    /// <summary>Whether a developer's view marks the places.</summary>
    public bool printGizmos;

    /// <summary>The only wave that is marked and previewed; 0 for all.</summary>
    public int printWaveID;

    /// <summary>Whether the monsters stand in their places while the map is only looked at.</summary>
    public bool printPreview;

    public int spawngroupID;

    public IEnumerable<MapMonsterSpawnUnit> UnitsToPrint =>
        Object.AllInChildren<MapMonsterSpawnUnit>().Where(unit => printWaveID == 0 || unit.Wave == printWaveID);

    /// <summary>The text of all units that are switched on.</summary>
    public string ToCSV() => ToCSV(Object.AllInChildren<MapMonsterSpawnUnit>().Select(unit => unit.ToRow(spawngroupID)));

    /// <summary>Replaces the children by the rows of the text. A text that cannot be read changes nothing.</summary>
    public void ToSceneObjects(string text) => Build(CSVToSpawnData(text, out var group), group);

    public void ToSceneObjectsFromTableID(int spawnGroupID) =>
        Build(Tables.CampaignMonsterSpawnTable.FindByGroup(spawnGroupID), spawnGroupID);

    private void Build(IEnumerable<CampaignMonsterSpawnData> rows, int group)
    {
        MapPlacement.Empty(Object);
        spawngroupID = group;

        foreach (var wave in rows.GroupBy(row => row.wave))
        {
            var holder = new SceneObject($"wav:{wave.Key}", Object).Add<MapMonsterSpawnWave>().Object;

            foreach (var row in wave)
                MapPlacement.Place($"id:{row.spawn_id}", holder, row.pos_x, row.pos_z, row.rotate_y).Add(MapMonsterSpawnUnit.Of(row));
        }
    }
}

/// <summary>Marks the object of one wave in a map scene.</summary>
public sealed class MapMonsterSpawnWave : Component
{
    public int Number => Name.Split(':') is [_, var text, ..] && int.TryParse(text, out var number)
        ? number
        : throw new FormatException($"A wave is named like wav:1, not '{Name}'.");
}

/// <summary>One spawn row in a map scene. Its place and facing are its object's, and its wave is the one above it.</summary>
public sealed class MapMonsterSpawnUnit : Component
{
    public int spawnID;
    public int teamID;
    public int monsterID;
    public int monsterLv;
    public float delay;

    /// <summary>1 for a monster that stands on the map before its wave begins.</summary>
    public int alreadySpawn;

    public int bossSpawn;
    public RepeatType repeatType;
    public int repeatPeriod;
    public int repeatCount;

    public int Wave => Object.InParents<MapMonsterSpawnWave>()?.Number ?? throw new InvalidDataException($"{Object.Path} is in no wave.");

    internal static MapMonsterSpawnUnit Of(CampaignMonsterSpawnData row) => new()
    {
        spawnID = row.spawn_id,
        teamID = row.team_id,
        monsterID = row.monster_id,
        monsterLv = row.monster_lv,
        delay = row.delay,
        alreadySpawn = row.already_spawn ? 1 : 0,
        bossSpawn = row.boss_spawn ? 1 : 0,
        repeatType = row.repeat_type,
        repeatPeriod = row.repeat_period,
        repeatCount = row.repeat_count,
    };

    internal CampaignMonsterSpawnData ToRow(int group) => new()
    {
        spawn_id = spawnID,
        spawn_group_id = group,
        wave = Wave,
        team_id = teamID,
        monster_id = monsterID,
        monster_lv = monsterLv,
        pos_x = Object.Position.X,
        pos_z = Object.Position.Z,
        rotate_y = MapPlacement.FacingOf(Object),
        delay = delay,
        already_spawn = alreadySpawn == 1,
        boss_spawn = bossSpawn == 1,
        repeat_type = repeatType,
        repeat_period = repeatPeriod,
        repeat_count = repeatCount,
    };
}
