using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>Turns its object as the main camera is turned, and draws it a little towards that.</summary>
public sealed class Billboard : Component
{
    /// <summary>Keeps the object upright.</summary>
    public bool freezeXZAxis;

    /// <summary>How far the object is drawn towards the camera, in metres.</summary>
    public float towardCamValue;

    private Vector3 originPos;

    protected override void OnStarted() => originPos = Object.LocalPosition;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { Object: var camera })
            return;

        Object.LocalPosition = originPos + (camera.Position - Object.Position).Normalized() * towardCamValue;
        Object.Rotation = freezeXZAxis ? Angles.FromYaw(camera.Yaw) : camera.Rotation;
    }
}

/// <summary>Keeps its object just in front of a camera, facing the same way.</summary>
public sealed class CFollowCamera : MonoBase
{
    /// <summary>Unless it is set, the main camera.</summary>
    public Camera? m_CameraRef;

    /// <summary>How far the object stands before the camera, in metres.</summary>
    public float m_ForwardOffset = 0.1f;

    protected override void OnLateUpdate()
    {
        if ((m_CameraRef ??= Camera.Main) is { IsAlive: true, Object: var camera })
            (Object.Position, Object.Rotation) = (camera.GetForwardPosition(m_ForwardOffset), camera.Rotation);
    }
}
