namespace Engine.Ui;

/// <summary>What an object inherits from those above it: where it is on the canvas, what cuts it off and how it is shaded.</summary>
internal struct UiSpace
{
    public static readonly UiSpace Root = new()
    {
        Matrix = Matrix3x2.Identity, Clip = Area.Everything, Alpha = 1, Dim = 1, TakesTouches = true,
    };

    public Matrix3x2 Matrix;
    public Area Clip;
    public float Alpha;
    public float Grey;
    public float Dim;
    public bool TakesTouches;

    public static Matrix3x2 ToCanvas(SceneObject target) => Of(target).Matrix;

    /// <summary>The space that the children of an object start from.</summary>
    public static UiSpace Of(SceneObject? target)
    {
        if (target == null)
            return Root;

        var space = Of(target.Parent);
        space.Enter(target, out _, out var mask);
        space.CutTo(mask);
        return space;
    }

    /// <summary>Steps from the parent's space into the object's own.</summary>
    public void Enter(SceneObject target, out Canvas? canvas, out Mask? mask)
    {
        var pose = UiPose.Rest;
        var components = target.Components;
        (canvas, mask) = (null, null);

        for (var index = 0; index < components.Count; index++)
        {
            switch (components[index])
            {
                case UiRect rect:
                    pose = rect.Pose;
                    break;
                case Graphic or { Enabled: false }:
                    break;
                case UiGroup group:
                    (Alpha, Dim, Grey) = (Alpha * group.Alpha, Dim * group.Dim, Math.Max(Grey, group.Grey));
                    TakesTouches &= group.TakesTouches;
                    break;
                case Canvas own:
                    canvas = own;
                    break;
                case Mask own:
                    mask = own;
                    break;
            }
        }

        (Alpha, Dim, Grey) = (Alpha * pose.Alpha, Dim * pose.Dim, Math.Max(Grey, pose.Grey));
        Matrix = ToParent(target, pose) * Matrix;
    }

    public void CutTo(Mask? mask)
    {
        if (mask != null)
            Clip = Clip.Intersect(mask.Opening.Transform(Matrix));
    }

    private static Matrix3x2 ToParent(SceneObject target, in UiPose pose)
    {
        var matrix = Matrix3x2.CreateScale(target.LocalScale.AsVector2() * pose.Scale);

        if (pose.Turn != 0)
            matrix *= Matrix3x2.CreateRotation(float.DegreesToRadians(-pose.Turn));

        if (!target.LocalRotation.IsIdentity)
        {
            var turn = Matrix4x4.CreateFromQuaternion(target.LocalRotation);
            matrix *= new Matrix3x2(turn.M11, turn.M12, turn.M21, turn.M22, 0, 0);
        }

        matrix.Translation = target.LocalPosition.AsVector2() + pose.Offset;
        return matrix;
    }
}
