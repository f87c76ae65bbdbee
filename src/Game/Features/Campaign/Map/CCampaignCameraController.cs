using Engine.Graphics;
using Kav.Framework.Components;

namespace Kav.Features.Campaign;

/// <summary>Pans and zooms an orthographic camera over a map in world space, and keeps its view inside that map.</summary>
public sealed partial class CCampaignCameraController : MonoBase
{
    private const float WorldUnitsPerSwipe = 0.03f;
    private const float GestureSeconds = 0.5f;

    public Vector2 m_MinMaxZoom = new(2, 7.5f);
    public float m_DefaultZoom = 4;

    /// <summary>Half the map's width and height, around the origin of the camera's parent.</summary>
    public Vector2 m_MapSize = new(16, 7.5f);

    /// <summary>Scales the camera's way from where it started.</summary>
    public Vector3 m_CameraMoveMultiple = new(1, 1, 2.9f);

    private Camera m_MainCameraRef = null!;
    private Tween? m_PanAndZoomSequence;
    private Vector3 m_PreviousPos;
    private Vector3 m_Pos;

    /// <summary>The logical x and y, with the orthographic size as z. Setting it keeps the size.</summary>
    public Vector3 Position { get => m_Pos; set => m_Pos = value with { Z = m_Pos.Z }; }

    /// <summary>While set, gestures are ignored; calls still move the camera.</summary>
    public bool HoldPanAndZoom { get; set; }

    public Vector2 MinMaxZoom => m_MinMaxZoom;

    public float DefaultZoom => m_DefaultZoom;

    public bool IsPlayingTween => m_PanAndZoomSequence is { IsPlaying: true };

    public CamRange GetCamRangeByOrthographicSize(float orthographicSize)
    {
        var room = m_MapSize - Canvas.Bounds.Size / Canvas.Core.Height * orthographicSize;
        return new CamRange(-room.X, room.X, -room.Y, room.Y);
    }

    public Vector3 GetPositionInsideRange(Vector3 position)
    {
        var range = GetCamRangeByOrthographicSize(position.Z);
        return position with { X = Clamp(position.X, range.MinX, range.MaxX), Y = Clamp(position.Y, range.MinY, range.MaxY) };
    }

    public void PanAt(Vector3 delta, float duration)
    {
        var target = GetPositionInsideRange((m_Pos + delta) with { Z = m_MainCameraRef.OrthographicSize });
        Replace(this.Tween(m_Pos, target, duration, Clock.Scaled, position => Position = position));
    }

    /// <param name="delta">Positive to zoom in.</param>
    public void ZoomAt(float delta, float duration)
    {
        var from = m_MainCameraRef.OrthographicSize;
        var target = Clamp(from - delta, m_MinMaxZoom.X, m_MinMaxZoom.Y);

        Replace(this.Tween(from, target, duration, Clock.Scaled, size => m_Pos = GetPositionInsideRange(m_Pos with { Z = size })));
    }

    protected override void OnCreated()
    {
        var gestures = Object.GetOrAdd<PanAndZoomObserver>();

        m_MainCameraRef = Object.GetOrAdd<Camera>();
        (m_PreviousPos, m_Pos.Z) = (Object.LocalPosition, m_MainCameraRef.OrthographicSize);

        gestures.OnSwipeAsObservable()
            .Where(swipe => !HoldPanAndZoom && swipe != Vector2.Zero && !CPopupModel.Current.IsExistOpenPopup)
            .Subscribe(swipe => PanAt(new Vector3(swipe * WorldUnitsPerSwipe, 0), GestureSeconds)).AddTo(this);
        gestures.OnPinchAsObservable().Where(_ => !HoldPanAndZoom).Subscribe(pinch => ZoomAt(pinch, GestureSeconds)).AddTo(this);
    }

    protected override void OnLateUpdate()
    {
        Object.LocalPosition = m_PreviousPos + (m_Pos - m_PreviousPos) * (m_CameraMoveMultiple with { Z = 0 });
        m_MainCameraRef.OrthographicSize = m_Pos.Z;
    }

    // Unlike Math.Clamp it takes a range that is inside out, as that of a view wider than the map is.
    private static float Clamp(float value, float min, float max) => value < min ? min : value > max ? max : value;

    private void Replace(Tween? next)
    {
        m_PanAndZoomSequence?.Kill();
        m_PanAndZoomSequence = next;
    }
}

/// <summary>Where the middle of a camera's view may lie.</summary>
public readonly record struct CamRange(float MinX, float MaxX, float MinY, float MaxY);
