namespace Kav.Framework.Components;

/// <summary>Whenever it is switched on, moves its object onto a socket of its parent, or frees it of what the parent passes on.</summary>
public sealed class TransformSetter : Component
{
    /// <summary>Whether the object stays with its parent. If not, it leaves it and stays where it is.</summary>
    public bool is_attach = true;

    /// <summary>The path from the parent to the socket.</summary>
    public string parent_name = "";

    /// <summary>Whether the object ends with its animation. Whoever plays the object reads this.</summary>
    public bool stop_when_anim_stop;

    public bool ignore_parent_rotate;
    public bool ignore_parent_scale;
    public bool ignore_parent_position;

    private Vector3 oriPos;
    private Quaternion oriRot;
    private Vector3 oriScale;

    public void SetOriginal(SceneObject transform) =>
        (oriPos, oriRot, oriScale) = (transform.LocalPosition, transform.LocalRotation, transform.LocalScale);

    protected override void OnCreated() => SetOriginal(Object);

    protected override void OnEnabled()
    {
        if (Object.Parent is not { } parent)
            return;

        if (parent_name != "" && parent.Find(parent_name) is { } socket)
        {
            Object.SetParent(socket);
            (Object.LocalPosition, Object.LocalRotation, Object.LocalScale) = (oriPos, oriRot, oriScale);
        }

        if (ignore_parent_position)
            Object.Position = oriPos;

        if (ignore_parent_rotate)
            Object.Rotation = oriRot;

        if (ignore_parent_scale)
            Object.Scale = oriScale;

        if (!is_attach)
            Object.SetParent(null, keepWorldPlacement: true);
    }
}
