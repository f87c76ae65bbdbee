using ContentBuilder.Figures.Scripts;
using Engine.Graphics;

namespace ContentBuilder.Arenas;

/// <summary>Reads the light, floor, sky and grade of an arena's file.</summary>
internal sealed class ThemeReader(Scope scope)
{
    public StageTheme Read(YamlValue arena) => new(Light(arena["light"]), Floor(arena["floor"]), Sky(arena["sky"]), Grade(arena["grade"]));

    private StageLight Light(YamlValue light) => new(
        Vector3.Normalize(light.Only("towards", "sun", "sky", "ground", "rim", "fog")["towards"].Vector3()),
        Color(light["sun"]),
        Color(light["sky"]),
        Color(light["ground"]),
        Color(light["rim"]),
        ColorAndAmount(light["fog"]));

    private StageFloor Floor(YamlValue floor) => new(
        floor.Only("pattern", "tile", "margin", "dark", "light", "drift", "inlay")["pattern"].Enum<FloorPattern>(),
        floor["tile"].Float(),
        Color(floor["dark"]),
        Color(floor["light"]),
        ColorAndAmount(floor["drift"]),
        ColorAndAmount(floor["inlay"]));

    private StageSky Sky(YamlValue sky) => new(
        Color(sky.Only("top", "horizon", "low", "clouds", "stars", "planet", "moon", "sea")["top"]),
        Color(sky["horizon"]),
        Color(sky["low"]),
        Color(sky["clouds"]),
        sky["stars"].Float(),
        Disc(sky["planet"]),
        Color(sky["planet"]["colour"]),
        sky["planet"]["ring"].Float(0),
        Disc(sky["moon"]),
        Color(sky["moon"]["colour"]),
        ColorAndAmount(sky["sea"]));

    private static StageGrade Grade(YamlValue grade) =>
        new(grade["glow"].Float(), grade["vignette"].Float(), grade["saturation"].Float(), grade["contrast"].Float());

    private static Vector4 Disc(YamlValue body) => body.Exists ? new(body["towards"].Vector3(), body["radius"].Float()) : default;

    private Vector3 Color(YamlValue value) => Parts.Value(value, value.Text("0").Split(' ')[0], scope);

    private Vector4 ColorAndAmount(YamlValue value) =>
        value.Exists ? new Vector4(Color(value), Parts.Numbers(value, scope, skip: 1).FirstOrDefault()) : Vector4.Zero;
}
