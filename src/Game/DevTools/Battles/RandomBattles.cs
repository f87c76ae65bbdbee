using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.DevTools.Battles;

/// <summary>Battles that nobody has balanced, and what must hold in them all the same.</summary>
public static class RandomBattles
{
    /// <summary>
    /// Any stage or adventure node, against one to five of any heroes with any personas, a little under or over its level.
    /// </summary>
    public static CBattleSceneConfig Make(ExpectedSquads squads, int seed)
    {
        var dice = new Dice(seed);
        var stageId = dice.Pick([.. Tables.CampaignStageBattleMapTable15.Keys]);
        var (heroes, personas) = (Shuffled(Tables.HeroBasicTable.Keys), Shuffled(Tables.PersonaBasicTable.Keys));
        var slots = Shuffled(Enumerable.Range(0, Limits.SquadSize)).Take(dice.Range(1, Limits.SquadSize + 1));
        var level = squads.For(stageId).Max(hero => hero?.heroLevel) + dice.Range(-4, 9);
        var members = slots.Select(slot => new ExpectedSquads.Member(heroes[slot], personas[slot], slot));

        return new CBattleSceneConfig { StageId = stageId, heroesInfoArr = squads.For(stageId, members, level), Seed = seed };

        List<int> Shuffled(IEnumerable<int> ids)
        {
            var list = ids.ToList();
            dice.Shuffle(list);
            return list;
        }
    }

    /// <summary>Fights the battle of that seed with random tactics, and checks its units after every frame.</summary>
    public static BattleOutcome Fight(ExpectedSquads squads, int seed)
    {
        var battle = new BareBattle(Make(squads, seed));

        RandomTactics.Join(seed);
        return battle.Finish(afterFrame: CheckUnits);
    }

    /// <summary>Throws if a unit is off the field or neither dead nor alive.</summary>
    public static void CheckUnits(BattleManager battle)
    {
        if (battle.State == BattleManager.GameState.NotStarted)
            return;

        foreach (var unit in battle.EntityList)
        {
            if (!(Vector3.Distance(BattleAreaRestriction.Instance.GetAdjustedInsideRect(unit.Position), unit.Position) < 0.01f))
                throw new InvalidOperationException($"{unit.Name} has left the field, to {unit.Position}.");

            if (unit.deathChk != CharacterEntity.DeathState.KnockbackDeath && unit.IsAlive == unit.animator.GetBool(UnitParameters.Death))
                throw new InvalidOperationException($"{unit.Name} has {unit.CurrentHP} health in state {unit.animator.Current?.Name}.");
        }
    }
}
