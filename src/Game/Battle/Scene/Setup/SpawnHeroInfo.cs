using Kav.Battle.Rules;

namespace Kav.Battle.Scene;

/// <summary>One hero slot of a battle: who stands there, with which persona, and how far both have grown.</summary>
public sealed class SpawnHeroInfo
{
    private const float SmallestFactor = 0.01f;

    public int heroId;
    public int heroLevel;
    public int heroZodiac = 1;
    public int personaId;
    public int personaLevel;
    public int personaSkillLevel = 1;
    public int personaZodiac = 1;
    public int combatPower;
    public float[] synergyFactorArr = [1, 1, 1, 1, 1, 1];

    /// <summary>What the gear adds, summed by factor.</summary>
    public Dictionary<FunctionFactorType, float> itemFFactorDic = [];

    public void AddFFactor(FunctionFactorType type, float value)
    {
        var sum = itemFFactorDic.GetValueOrDefault(type) + value;

        if (sum < SmallestFactor)
            itemFFactorDic.Remove(type);
        else
            itemFFactorDic[type] = sum;
    }
}

/// <summary>What a hero takes from one stage of an adventure into the next.</summary>
public sealed class HeroRetainedInfo
{
    /// <summary>The health of a hero who arrives with all of it, however much that is.</summary>
    public const int Unhurt = int.MaxValue;

    public int id;

    /// <summary>The health that the hero arrives with; below 1 it arrives dead.</summary>
    public int hp;

    /// <summary>The seconds that the persona skill still has to cool down.</summary>
    public float gage;
}

/// <summary>What one hero has done and suffered so far.</summary>
public sealed class HeroHealDmgSumInfo
{
    public int heroId;
    public int heroLv;
    public int heroZodiac;
    public int personaId;
    public int personaLv;
    public int personaZodiac;
    public int combatValue;
    public int givDmgSum;
    public int gotDmgSum;
    public int givHealSum;
}
