using System.Runtime.InteropServices;

namespace Kav.Ui.Framework;

/// <summary>
/// Draws a shadow and an outline under a graphic, as shifted copies of it in one colour. A distance of nothing is no effect.
/// </summary>
public abstract class UIBaseMeshEffect : MeshEffect
{
    public const float kMaxEffectDistance = 600;

    public Vector2 m_ShadowDistance = new(3, -3);
    public bool m_ShadowUseAlpha;
    public Vector2 m_OutlineDistance = new(1, -1);
    public bool m_OutlineUseAlpha;

    public abstract Color color { get; }

    public static Vector2 ClampEffectDistance(Vector2 distance) =>
        Vector2.Clamp(distance, new(-kMaxEffectDistance), new(kMaxEffectDistance));

    /// <summary>Adds a copy of a range to the end of the list, then shifts and colours the range itself, which is drawn first.</summary>
    public static void ApplyShadow(List<UiVertex> vertices, Color color, int start, int end, Vector2 shift, bool useAlpha)
    {
        vertices.EnsureCapacity(vertices.Count + end - start);

        for (var index = start; index < end; index++)
            vertices.Add(vertices[index]);

        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[start..end])
            (vertex.Position, vertex.Color) = (vertex.Position + shift, useAlpha ? color.WithAlpha(color.A * vertex.Color.A) : color);
    }

    public override void Modify(UiMesh mesh)
    {
        var vertices = mesh.Vertices;

        if (m_ShadowDistance != Vector2.Zero)
            ApplyShadow(vertices, color, 0, vertices.Count, ClampEffectDistance(m_ShadowDistance), m_ShadowUseAlpha);

        if (m_OutlineDistance == Vector2.Zero)
            return;

        var (count, distance) = (vertices.Count, ClampEffectDistance(m_OutlineDistance));
        ReadOnlySpan<Vector2> corners = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

        for (var pass = 0; pass < corners.Length; pass++)
            ApplyShadow(vertices, color, pass * count, (pass + 1) * count, distance * corners[pass], m_OutlineUseAlpha);
    }
}

/// <summary>Shadow and outline in a colour of their own.</summary>
public class UIMeshEffect : UIBaseMeshEffect
{
    public Color m_EffectColor = new(0, 0, 0, 0.5f);
    public ColorSetData? m_ColorSetData;

    public override Color color => m_ColorSetData?.normalColor ?? m_EffectColor;
}

public sealed class UIShadow : UIMeshEffect
{
    public UIShadow() => (m_OutlineDistance, m_ShadowUseAlpha) = (Vector2.Zero, true);
}

public sealed class UIOutline : UIMeshEffect
{
    public UIOutline() => (m_ShadowDistance, m_OutlineUseAlpha) = (Vector2.Zero, true);
}

/// <summary>Notes in each corner where it stands, for effects after it that move the corner.</summary>
public sealed class UIPositionAsUV1 : MeshEffect
{
    public override void Modify(UiMesh mesh)
    {
        foreach (ref var vertex in CollectionsMarshal.AsSpan(mesh.Vertices))
            vertex.Uv1 = vertex.Position;
    }
}

/// <summary>Shadow and outline in the colour of the state of the control above; without a control or colours, none.</summary>
public sealed class UISelectionStateMeshEffect : UIBaseMeshEffect, ISelectionState
{
    public ColorSetData? m_ColorSetData;

    private ISelectionStateGroup? m_SelectionStateGroup;

    public override Color color =>
        m_SelectionStateGroup is { } group && m_ColorSetData is { } colors ? colors[group.currentSelectionState] : Color.White;

    public void DoStateTransition(SelectionStateType state, bool instant) => MarkMeshDirty();

    public void InstantClearState() => MarkMeshDirty();

    public override void Modify(UiMesh mesh)
    {
        if (m_SelectionStateGroup is not null && m_ColorSetData is not null)
            base.Modify(mesh);
    }

    protected override void OnCreated() => OnParentChanged();

    protected override void OnParentChanged() =>
        SelectionStateCache.Move(this, ref m_SelectionStateGroup, Object.InParents<ISelectionStateGroup>());

    protected override void OnDestroyed() => m_SelectionStateGroup?.UnregisterSelectionState(this);
}
