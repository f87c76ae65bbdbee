using System.Text.Json;
using Engine.Graphics;

namespace Kav.Battle.Scene.Acting;

/// <summary>Where an authored camera stands, in metres, and how it is turned and how wide it sees, in degrees.</summary>
public sealed record CutSceneCameraData(float posX, float posY, float posZ, float rotX, float rotY, float rotZ, float fov)
{
    /// <summary>A camera pose, whose angles run from 0 to below 360.</summary>
    public static CutSceneCameraData Of(Vector3 position, Quaternion rotation, float fieldOfView)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var (pitch, yaw) = (float.RadiansToDegrees(MathF.Asin(Math.Clamp(-forward.Y, -1, 1))), Angles.YawOf(forward));
        var right = Vector3.Transform(Vector3.UnitX, Quaternion.Inverse(Angles.Euler(pitch, yaw, 0)) * rotation);
        var roll = float.RadiansToDegrees(MathF.Atan2(right.Y, right.X));

        return new(position.X, position.Y, position.Z, Positive(pitch), Positive(yaw), Positive(roll), fieldOfView);

        static float Positive(float degrees) => (float)((Math.Round(degrees, 3) + 360) % 360);
    }
}

/// <summary>Reads and writes the file of an authored camera.</summary>
public static class CutSceneCamera
{
    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    public static string AddressOf(string name) => $"Assets/02.ProductData/CutEventCamera/{name}.txt";

    public static void Load(Camera camera, string json)
    {
        var shot = JsonSerializer.Deserialize<CutSceneCameraData>(json) ?? throw new JsonException("The camera file is empty.");

        camera.Object.Position = new Vector3(shot.posX, shot.posY, shot.posZ);
        camera.Object.Rotation = Angles.Euler(shot.rotX, shot.rotY, shot.rotZ);
        camera.FieldOfView = shot.fov;
    }

    public static string Save(Camera camera) =>
        Write(CutSceneCameraData.Of(camera.Object.Position, camera.Object.Rotation, camera.FieldOfView));

    public static string Write(CutSceneCameraData shot) => JsonSerializer.Serialize(shot, Indented);
}
