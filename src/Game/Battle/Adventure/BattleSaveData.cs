using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Adventure;

/// <summary>The squad of a running adventure between two of its battles, as it is saved.</summary>
public sealed class BattleSaveData
{
    public const string Key = "battleSaveData";

    public List<BattleSaveData_Hero> heroList = [];
    public HashSet<int> usedHeroHash = [];
    public Dictionary<int, HeroHealDmgSumInfo> dmgHealStatisticDic = [];
    public List<(int, float)> stageBuffList = [];
    public float strategyBtnCooltime;
}

/// <summary>One occupied slot of a saved squad.</summary>
public sealed class BattleSaveData_Hero
{
    public int slotIdx;
    public int heroID;
    public int heroLv;
    public int heroZodiac;
    public int currentHP;
    public int personaID;
    public int personaLv;
    public int personaSkillLevel;
    public int personaZodiac;
    public int combatPower;
    public float personaCooltime;
    public float[] synergyFactorArr = [];

    /// <summary>The effects that outlast a battle. None does, so every save says null.</summary>
    public (int, float)[]? preservedEffList;

    public Dictionary<FunctionFactorType, float> itemFFactorDic = [];
}
