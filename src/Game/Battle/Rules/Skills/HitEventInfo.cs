using System.Text.Json;

namespace Kav.Battle.Rules;

public enum HitType { Direct, Shoot }

public enum DamageRangeType { None, Sector, Circle, Rectangle, Donut }

/// <summary>One blow of a skill: the area that it covers, or the shot that it looses.</summary>
public sealed record HitEventInfo
{
    private const float Centimetres = 100;

    public HitType hit;

    /// <summary>Which of the skill's hits this is.</summary>
    public int index = 1;

    public DamageRangeType drType;

    /// <summary>The centre of the area, as seen by the caster.</summary>
    public Vector3 pos;

    /// <summary>Sector: opening in degrees. Circle: radius. Rectangle: width. Donut: inner radius.</summary>
    public float radius1;

    /// <summary>Sector: reach. Rectangle: length. Donut: outer radius.</summary>
    public float radius2;

    public bool useBone;
    public string? boneName;
    public Vector3 scale = Vector3.One;
    public string strObj = "";
    public string hitEffStrObj = "";
    public string destroyEffStrObj = "";

    /// <summary>Heard only if somebody is struck.</summary>
    public string hitSound = "";

    /// <summary>Reads an area as the tables write it: JSON members without braces, lengths in centimetres.</summary>
    public static HitEventInfo CreateFromJson(SKILL_DATA_AREA_TYPE areaType, string text)
    {
        using var document = JsonDocument.Parse("{" + text + "}");
        var members = document.RootElement;
        var area = new HitEventInfo { drType = ShapeOf(areaType) };

        if (members.TryGetProperty("root", out var root))
            area.pos = new Vector3(root[0].GetSingle(), 0, root[1].GetSingle()) / Centimetres;

        area.radius1 = Length("min_radius") ?? Length("minRadius") ?? Length("radius") ?? 0;
        area.radius2 = Length("max_radius") ?? Length("maxRadius") ?? 0;

        if (Length("left") is { } left and not 0)
        {
            area.radius1 = left + (Length("right") ?? 0);
            area.radius2 = (Length("front") ?? 0) + (Length("back") ?? 0);
        }

        area.radius1 = Number("angle") ?? Length("width") ?? area.radius1;
        area.radius2 = Length("distance") ?? Length("height") ?? area.radius2;
        return area;

        float? Number(string key) => members.TryGetProperty(key, out var value) ? value.GetSingle() : null;

        float? Length(string key) => Number(key) / Centimetres;
    }

    private static DamageRangeType ShapeOf(SKILL_DATA_AREA_TYPE areaType) => areaType switch
    {
        SKILL_DATA_AREA_TYPE.circle => DamageRangeType.Circle,
        SKILL_DATA_AREA_TYPE.donut => DamageRangeType.Donut,
        SKILL_DATA_AREA_TYPE.rectangle => DamageRangeType.Rectangle,
        SKILL_DATA_AREA_TYPE.fan => DamageRangeType.Sector,
        _ => throw new NotSupportedException("Not supported type"),
    };
}
