using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Cast;

/// <summary>The ground that a skill covers, in the two columns that the tables have for it.</summary>
/// <param name="Size">Radius or length in metres.</param>
/// <param name="IsSpot">It lies where the target stands, not where the user does.</param>
internal sealed record Area(SKILL_DATA_AREA_TYPE Shape, string Scale, double Size, bool IsSpot = false)
{
    public static Area? Read(YamlValue source, YamlValue shapes)
    {
        if (!source.Exists)
            return null;

        var phrase = new Phrase(source);
        var metres = phrase.Number(1);
        var size = Centimetres(metres);
        var side = Centimetres(shapes["line_width"].Double() / 2);
        var hole = Centimetres(shapes["ring_hole"].Double());

        return phrase.Verb switch
        {
            "around" => Circle(metres),
            "spot" => Circle(metres) with { IsSpot = true },
            "ahead" => new(SKILL_DATA_AREA_TYPE.circle, $"{Root(size)},\"radius\":{size}", metres),
            "fan" => new(SKILL_DATA_AREA_TYPE.fan, $"{Root(0)},\"angle\":{shapes["fan_angle"].Int()},\"distance\":{size}", metres),
            "ring" => new(SKILL_DATA_AREA_TYPE.donut, $"{Root(0)},\"min_radius\":{hole},\"max_radius\":{size}", metres),
            "line" => new(
                SKILL_DATA_AREA_TYPE.rectangle,
                $"{Root(size / 2)},\"left\":{side},\"right\":{side},\"front\":{size / 2},\"back\":{size / 2}",
                metres),
            _ => throw phrase.Unknown("around, spot, ahead, fan, ring, line"),
        };
    }

    public static Area Circle(double metres) => new(SKILL_DATA_AREA_TYPE.circle, $"{Root(0)},\"radius\":{Centimetres(metres)}", metres);

    private static string Root(int ahead) => $"\"root\":[0,{ahead}]";
}
