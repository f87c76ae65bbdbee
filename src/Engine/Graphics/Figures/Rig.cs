namespace Engine.Graphics;

/// <summary>A small tree of rigid bones, parents before their children.</summary>
public sealed class Rig(Bone[] bones)
{
    /// <summary>The most bones that a rig may have: the shaders have room for no more.</summary>
    public const int MostBones = 16;

    public Bone[] Bones => bones;

    public int IndexOf(string name) => Array.FindIndex(bones, bone => bone.Name == name);

    /// <summary>Turns one pose for each bone into one matrix from bone to world.</summary>
    public void Place(ReadOnlySpan<BonePose> poses, in Matrix4x4 root, Span<Matrix4x4> placed)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            var (bone, pose) = (bones[i], poses[i]);
            var local = Matrix4x4.CreateScale(pose.Scale) * Matrix4x4.CreateFromQuaternion(bone.Rotation * Angles.Euler(pose.Turn));
            local.Translation = bone.Position + pose.Shift;
            placed[i] = local * (bone.Parent < 0 ? root : placed[bone.Parent]);
        }
    }
}

/// <summary>A bone at rest, in its parent's space. The root's parent is -1.</summary>
public readonly record struct Bone(string Name, int Parent, Vector3 Position, Quaternion Rotation);

/// <summary>How far a bone is from rest. <paramref name="Turn"/> is in degrees; a positive x leans forward.</summary>
public readonly record struct BonePose(Vector3 Turn, Vector3 Shift, Vector3 Scale)
{
    public static readonly BonePose Rest = new(Vector3.Zero, Vector3.Zero, Vector3.One);

    public static BonePose operator +(BonePose a, BonePose b) => new(a.Turn + b.Turn, a.Shift + b.Shift, a.Scale + b.Scale);

    public static BonePose operator *(BonePose pose, float by) => new(pose.Turn * by, pose.Shift * by, pose.Scale * by);

    /// <summary>Turns the short way, so that a fade out of a full spin does not unwind it.</summary>
    public static BonePose Blend(BonePose from, BonePose to, float amount)
    {
        var laps = Vector3.Round((from.Turn - to.Turn) / 360);
        return new BonePose(from.Turn - laps * 360, from.Shift, from.Scale) * (1 - amount) + to * amount;
    }
}

/// <summary>A named point on a bone, where things are held, shot from or shown.</summary>
public readonly record struct Socket(string Name, int Bone, Vector3 Offset);
