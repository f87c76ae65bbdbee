namespace Kav.Features.Adventure;

/// <summary>Lets the player drag a minimap that is larger than its frame, as far as its edges.</summary>
public sealed partial class CMinimapPosCtrl : MonoBase, ITouchTarget, IDragHandler
{
    /// <summary>The object that a drag moves; without one, the control's own.</summary>
    public SceneObject? targetObjTrans { get; set; }

    public bool TakesTouches => true;

    private UiRect Rect => Object.GetOrAdd<UiRect>();

    /// <summary>Half the room for movement in each axis.</summary>
    private Vector2 bound => Vector2.Max(Rect.Size * Object.LocalScale.X - Rect.Parent!.Size, Vector2.Zero) / 2;

    public bool TakesDrag(PointerEvent pointer) => true;

    public void OnDragBegin(PointerEvent pointer) => RefinePosition();

    public void OnDrag(PointerEvent pointer)
    {
        var frame = Rect.Parent!;

        (targetObjTrans ?? Object).LocalPosition +=
            new Vector3(frame.ToLocal(pointer.Position) - frame.ToLocal(pointer.Position - pointer.Delta), 0);
        RefinePosition();
    }

    public void OnDragEnd(PointerEvent pointer) => RefinePosition();

    public void RefinePosition()
    {
        if (bound is var room && room != Vector2.Zero)
            Rect.AnchoredPosition = Vector2.Clamp(Rect.AnchoredPosition, -room, room);
    }
}
