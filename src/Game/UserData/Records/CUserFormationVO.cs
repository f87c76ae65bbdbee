namespace Kav.UserData;

/// <summary>A squad: its heroes in slot order, 0 for an empty slot.</summary>
public sealed class CUserFormationVO
{
    public long FormationIdx;
    public long[] HeroesIdx = [];
    public int[] HeroesId = [];
    public long SskillIdx;

    /// <summary>Fills the slots from the first on; those beyond keep their heroes.</summary>
    internal void SetHeroes(long[] heroesIdx) => HeroesIdx = [.. heroesIdx, .. HeroesIdx.Skip(heroesIdx.Length)];
}
