using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.DevTools.Battles;

/// <summary>
/// Five heroes and a crowd of monsters, none of whom can fall: the busiest battle, for as long as anybody cares to measure it.
/// </summary>
public static class Brawl
{
    private const int Stage = 18100009;
    private const int Level = 30;
    private const int Abreast = 8;
    private const float Endless = 1e8f;

    /// <summary>Runs the loop until all are on the field.</summary>
    public static void Start(int monsters)
    {
        Tables.LoadPackaged();
        var kinds = Tables.MonsterBasicTable.Values.Where(monster => !monster.is_trap).ToList();
        var config = new CBattleSceneConfig { StageId = Stage, heroesInfoArr = ExpectedSquads.Load().For(Stage, level: Level), Seed = 1 };
        var battle = new BareBattle(config).Field.Battle;

        battle.SetupTime(Endless, Endless);
        battle.SetupWaveData([.. Enumerable.Range(0, monsters).Select(index => new CampaignMonsterSpawnData
        {
            monster_id = kinds[index % kinds.Count].actor_id,
            monster_lv = Level,
            pos_x = (index % Abreast - Abreast / 2) * 2,
            pos_z = 20 + index / Abreast * 2,
            rotate_y = 180,
        })]);

        while (battle.State == BattleManager.GameState.NotStarted)
            GameLoop.Current.Tick(Time.StepSeconds);

        foreach (var unit in battle.EntityList)
        {
            unit.statContainer.AddPermanentFFactorValue(FunctionFactorType.max_hp_int, Endless);
            unit.ResetStat();
        }
    }
}
