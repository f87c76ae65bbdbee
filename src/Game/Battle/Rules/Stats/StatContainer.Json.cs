/*
 * Carries the stat maps and lasting factors through JSON as pairs of lists. OnSerializing fills
 * the lists from the live data just before writing, and OnDeserialized rebuilds the data from them
 * after reading. Between these calls the lists do not follow changes.
 */
using System.Text.Json.Serialization;

namespace Kav.Battle.Rules;

// In JSON each map is a list of keys beside one of values. Factors that last for one operation are not kept.
public sealed partial class StatContainer : IJsonOnSerializing, IJsonOnDeserialized
{
    public List<StatType> basicStatKeyList = [];
    public List<float> basicStatValueList = [];
    public List<StatType> subStatKeyList = [];
    public List<float> subStatValueList = [];
    public List<FunctionFactorType> factorKeyList = [];
    public List<float> factorValueList = [];

    /// <summary>
    /// Keys and factor values line up because the enum counts from 0 without gaps and _permanent
    /// has one place for each member.
    /// </summary>
    void IJsonOnSerializing.OnSerializing()
    {
        (basicStatKeyList, basicStatValueList) = ListsOf(basicStat);
        (subStatKeyList, subStatValueList) = ListsOf(subStat);
        (factorKeyList, factorValueList) = ([.. Enum.GetValues<FunctionFactorType>()], [.. _permanent]);
    }

    void IJsonOnDeserialized.OnDeserialized()
    {
        basicStat = MapOf(basicStatKeyList, basicStatValueList);
        // An empty key list is how a missing persona is written, so it becomes null again, not a
        // map of zeros.
        subStat = subStatKeyList.Count > 0 ? MapOf(subStatKeyList, subStatValueList) : null;

        foreach (var (type, value) in factorKeyList.Zip(factorValueList))
            _permanent[(int)type] = value;
    }

    private static (List<StatType>, List<float>) ListsOf(StatMap? stats)
    {
        // For null the key list is empty, so the conversion below never reads stats.
        List<StatType> keys = stats is null ? [] : [.. Enum.GetValues<StatType>()];
        return (keys, keys.ConvertAll(stat => stats![stat]));
    }

    private static StatMap MapOf(List<StatType> keys, List<float> values)
    {
        var stats = new StatMap();

        foreach (var (stat, value) in keys.Zip(values))
            stats[stat] = value;

        return stats;
    }
}
