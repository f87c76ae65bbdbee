using System.Runtime.InteropServices;

namespace Kav.Framework.Components;

/// <summary>Lets the text beside it climb to the right while its letters stay upright.</summary>
public sealed partial class TextDiagonalScaler : MeshEffect
{
    public float _DiagonalScale;

    public float DiagonalScaleY => Object.LocalScale.X + Object.LocalScale.Y is not 0 and var sum ? _DiagonalScale / (sum / 2) : 0;

    public override void Modify(UiMesh mesh)
    {
        foreach (ref var vertex in CollectionsMarshal.AsSpan(mesh.Vertices))
            vertex.Position.Y += (vertex.Position.X - Rect.Bounds.Centre.X) * DiagonalScaleY;
    }
}
