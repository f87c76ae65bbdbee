using System.Runtime.InteropServices;

namespace Engine.Ui;

/// <summary>Something drawn in a rectangle. Its mesh is built when it has changed, not in every frame.</summary>
public abstract class Graphic : UiComponent, ITouchTarget
{
    private readonly UiMesh _mesh = new();
    private int _builtFor = -1;
    private (Color From, Color To, float Seconds, float Start) _fade = (Color.White, Color.White, 0, 0);

    public virtual Color Color { get; set => ChangeLook(ref field, value); } = Color.White;

    /// <summary>When set, the colour runs to this one from top to bottom, and <see cref="Alpha"/> changes both.</summary>
    public Color? BottomColor { get; set => ChangeLook(ref field, value); }

    public float Alpha
    {
        get => Color.A;
        set => (Color, BottomColor) = (Color with { A = value }, BottomColor is { } bottom ? bottom with { A = value } : null);
    }

    /// <summary>Multiplied onto the colour when it is drawn, so that a state can shade a graphic without knowing its colour.</summary>
    public Color Tint
    {
        get => _fade.Seconds <= 0 ? _fade.To : Color.Lerp(_fade.From, _fade.To, Math.Min(1, (Now - _fade.Start) / _fade.Seconds));
        set => FadeTint(value, 0);
    }

    /// <summary>How it is laid on, from 0, which covers what is behind, to 1, which only adds light.</summary>
    public float Additive { get; set; }

    /// <summary>Whether it catches the touches in its rectangle, for its object or the nearest one above that handles them.</summary>
    public bool TakesTouches { get; set; }

    /// <summary>Drawn before the other graphics of its object, and no part of its content size.</summary>
    public bool IsBackground { get; set; }

    /// <summary>Drawn only outside the mask above it, instead of only inside.</summary>
    public bool InvertsMask { get; set; }

    /// <summary>The quads as they are drawn, effects included.</summary>
    public UiMesh Mesh
    {
        get
        {
            if (_builtFor != Rect.Version)
                Rebuild();

            return _mesh;
        }
    }

    /// <summary>The box around <see cref="Mesh"/>.</summary>
    internal Area Extent { get; private set; }

    private static float Now => (float)Time.Unscaled;

    /// <summary>Changes the tint over unscaled time.</summary>
    public void FadeTint(Color tint, float seconds) => _fade = (Tint, tint, seconds, seconds > 0 ? Now : 0);

    public void MarkMeshDirty() => _builtFor = -1;

    /// <summary>Fills the empty mesh, and names its texture.</summary>
    protected abstract void Build(UiMesh mesh, Area bounds);

    /// <summary>The colour at a height, from 0 at the bottom to 1 at the top.</summary>
    protected Color ColorAt(float height) => BottomColor is { } bottom ? Color.Lerp(bottom, Color, Math.Clamp(height, 0, 1)) : Color;

    /// <summary>Stores a value that the mesh depends on, and answers whether it differed.</summary>
    protected bool ChangeLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;

        field = value;
        MarkMeshDirty();
        return true;
    }

    /// <summary>Stores a value that both the mesh and the content size depend on.</summary>
    protected void ChangeShape<T>(ref T field, T value)
    {
        if (ChangeLook(ref field, value))
            MarkShapeDirty();
    }

    protected void MarkShapeDirty()
    {
        MarkMeshDirty();

        if (!Rect.HasFixedSize)
            Rect.MarkDirty();
    }

    private void Rebuild()
    {
        _builtFor = Rect.Version;
        _mesh.Clear();
        Build(_mesh, Rect.Placed);
        var components = Object.Components;

        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is MeshEffect { Enabled: true } effect && effect.Graphic == this)
                effect.Modify(_mesh);
        }

        var (min, max) = (Area.Everything.Max, Area.Everything.Min);

        for (var mesh = _mesh; mesh is not null; mesh = mesh.Next)
        {
            foreach (ref var vertex in CollectionsMarshal.AsSpan(mesh.Vertices))
                (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        }

        Extent = new Area(min, max);
    }
}

/// <summary>Rewrites the mesh of the graphic on its object whenever that is built.</summary>
public abstract class MeshEffect : UiComponent
{
    public Graphic? Graphic => Object.Get<Graphic>();

    public abstract void Modify(UiMesh mesh);

    protected override void OnEnabled() => MarkMeshDirty();

    protected override void OnDisabled() => MarkMeshDirty();

    protected void MarkMeshDirty()
    {
        if (Graphic is { } graphic)
            graphic.MarkMeshDirty();
    }
}
