using System.Text.RegularExpressions;
using Kav.Framework.Json;
using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Campaign;

/// <summary>The battle of a stage or an adventure's node: its arena, its goal and its waves.</summary>
internal sealed partial class BattleRows(TableSet set, string spawnFile, string arena)
{
    private const int NarrowField = 1;
    private const int DiagonalCamera = 1;
    private const int WideField = 2;
    private const float FacingTheHeroes = 180;

    private readonly YamlValue _common = set.Source("stages");

    public static int MonsterId(TableSet set, string key, YamlValue where) =>
        set.Rows<ActorBasicTableData>("monster_basic").FirstOrDefault(row => row.repository == key)?.actor_id
        ?? throw where.Error($"There is no monster '{key}'.");

    /// <summary>A node may name an arena of its own; else it is fought where its stage lies.</summary>
    /// <param name="buff">The id of the effect that the heroes gain on this stage, or 0.</param>
    public void Add(YamlValue battle, int buff = 0)
    {
        var id = battle["id"].Int();
        var place = battle["arena"].Text(arena);
        var slots = _common["hero_slots"].Items.Select((slot, idx) => new { idx, x = slot.Vector2().X, z = slot.Vector2().Y, yRot = 0 });
        var row = new CampaignStageBattleMap15Data
        {
            stage_id = id,
            skill_eff_id = buff,
            map_id = place,
            map_collider = _common["wide_arenas"].Texts().Contains(place) ? WideField : NarrowField,
            stage_battle_camera = DiagonalCamera,
            spawn_group_id = id,
            hero_slot_data = GameJson.Serialize(slots.ToList()),
        };

        (row.stage_victory_condition, row.stage_victory_value1, row.stage_victory_value2) = Goal(battle["goal"]);
        set.Add(battle, row);

        foreach (var (index, spawn) in Spawns(battle).Index())
        {
            spawn.spawn_id = id * 100 + index;
            spawn.spawn_group_id = id;
            set.Add(battle["waves"], spawn, spawnFile);
        }
    }

    [GeneratedRegex(
        @"^(?<monster>\d+)\*(?<count>\d+)((?<repeat>[rt])(?<period>\d+(\.\d+)?))?" +
        @"(@(?<delay>\d+(\.\d+)?))?(?<boss>!)?(?<ally>a)?(?<levels>[+-]\d+)?$")]
    private static partial Regex MonsterGroup { get; }

    private (VictoryCondition, int, int) Goal(YamlValue source) => new Phrase(source) switch
    {
        { Verb: "" } => (VictoryCondition.Extermination, 0, 0),
        { Verb: "story" } => (VictoryCondition.CutEvent, 0, 0),
        { Verb: "hold" } goal => (VictoryCondition.TimeElapse, Milliseconds(goal.Number(1)), 0),
        { Verb: "defeat", Length: 2 } goal => (VictoryCondition.MonsterCount, goal.Int(1), 0),
        { Verb: "defeat" } goal => (VictoryCondition.MonsterIdCount, MonsterId(set, goal.Word(2), source), goal.Int(1)),
        var goal => throw goal.Unknown("hold, defeat, story"),
    };

    private IEnumerable<CampaignMonsterSpawnData> Spawns(YamlValue battle)
    {
        foreach (var (waveIndex, wave) in battle["waves"].Text("").Split('/').Index())
        {
            foreach (var (groupIndex, text) in wave.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
            {
                if (MonsterGroup.Match(text) is not { Success: true, Groups: var group })
                    throw battle["waves"].Error($"'{text}' is no group of monsters; {_common.File} shows how to write one.");

                // A group that repeats is one row; any other is a row for each monster.
                for (var member = 0; member < (group["repeat"].Success ? 1 : Number(group["count"])); member++)
                {
                    var spawn = Spawn(group, waveIndex + 1, battle["monsters"].Int());

                    Place(spawn, groupIndex, member);
                    yield return spawn;
                }
            }
        }
    }

    private static double Number(Group digits) => digits.Success ? double.Parse(digits.Value) : 0;

    private static CampaignMonsterSpawnData Spawn(GroupCollection group, int wave, int level) => new()
    {
        wave = wave,
        team_id = group["ally"].Success ? Ids.AllyTeam : 0,
        monster_id = Ids.Monster((int)Number(group["monster"])),
        monster_lv = level + (int)Number(group["levels"]),
        rotate_y = group["ally"].Success ? 0 : FacingTheHeroes,
        delay = (float)Number(group["delay"]),
        boss_spawn = group["boss"].Success,
        repeat_type = group["repeat"].Value switch { "r" => RepeatType.Death, "t" => RepeatType.NoDeath, _ => RepeatType.None },
        repeat_period = Milliseconds(Number(group["period"])),
        repeat_count = group["repeat"].Success ? (int)Number(group["count"]) : 0,
    };

    private void Place(CampaignMonsterSpawnData spawn, int group, int member)
    {
        var places = _common["places"];
        var columns = places["columns"].Int();
        var isTrap = set.Rows<ActorBasicTableData>("monster_basic").Any(row => row.actor_id == spawn.monster_id && row.is_trap);

        // Steps that share no factor with the grid scatter a wave evenly, and alike in every build.
        var column = (member * 7 + group * 5 + spawn.wave * 3) % columns - columns / 2;
        var row = (member * 5 + group * 3) % places["rows"].Int();

        var place = spawn.boss_spawn ? places["boss"].Vector2()
            : spawn.team_id == Ids.AllyTeam ? places["ally"].Vector2()
            : isTrap ? places["trap"].Vector2() * new Vector2(member % 2 == 0 ? -1 : 1, 1)
            : new Vector2(column, places["front"].Float() + row * places["row_gap"].Float());

        (spawn.pos_x, spawn.pos_z) = (place.X, place.Y);
        spawn.already_spawn = isTrap && spawn.wave == 1;
    }
}
