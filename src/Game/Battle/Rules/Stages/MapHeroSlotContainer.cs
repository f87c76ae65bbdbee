using Kav.Framework.Json;

namespace Kav.Battle.Rules;

/// <summary>Where the heroes of a stage stand at its start, as the stage's row writes it.</summary>
public sealed partial class MapHeroSlotContainer
{
    public static Dictionary<int, Vector3> HeroSlotJsonToDic(string json) =>
        Read(json).ToDictionary(slot => slot.idx, slot => new Vector3(slot.x, 0, slot.z));

    public static string ToJson(IEnumerable<MapHeroSlotData> slots) => GameJson.Serialize(slots.ToList());

    /// <summary>Turns the older layout of ten slots, counted from 1, into ours: the even ones stay.</summary>
    public static string JsonConvertSlots(string json)
    {
        var slots = Read(json);

        for (var odd = 1; odd < Limits.SquadSize * 2; odd += 2)
            slots.Remove(slots.First(slot => slot.idx == odd));

        foreach (var slot in slots)
            slot.idx = slot.idx / 2 - 1;

        return ToJson(slots);
    }

    private static List<MapHeroSlotData> Read(string json) => TableReading.Of(
        () => "JsonConvert HeroSlotJson failed " + json,
        () => GameJson.Deserialize<List<MapHeroSlotData>>(json) ?? throw new InvalidDataException("The stage has no hero slots."));
}

public sealed class MapHeroSlotData
{
    public int idx;
    public float x;
    public float z;
    public float yRot;
}
