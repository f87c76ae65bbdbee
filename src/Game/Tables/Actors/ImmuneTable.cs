namespace Kav.Data;

/// <summary>The sets of effects that some fighters shrug off.</summary>
public sealed class ImmuneTable() : Table<int, ImmuneTableData>("ID");

/// <summary>One set of immunities.</summary>
public sealed class ImmuneTableData
{
    public int ID;
    public bool strengthen;
    public bool health;
    public bool focus;
    public bool mind;
    public bool weaken;
    public bool ageing;
    public bool indolence;
    public bool curse;
    public bool pain;
    public bool mesmerize;
    public bool blessing;

    /// <summary>The <see cref="SkillEffectBasicTableData.sub_buff"/> numbers that do not land.</summary>
    public HashSet<int> ToSubBuffHash()
    {
        (bool Immune, int SubBuff)[] kinds =
        [
            (strengthen, 1), (health, 2), (focus, 3), (mind, 4),
            (weaken, 10), (ageing, 11), (indolence, 12), (curse, 13),
            (pain, 20), (mesmerize, 30), (blessing, 40),
        ];

        return [.. kinds.Where(kind => kind.Immune).Select(kind => kind.SubBuff)];
    }
}
