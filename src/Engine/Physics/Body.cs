namespace Engine.Physics;

/// <summary>
/// Moves its object by a velocity in each step of the physics. The whole way is swept, so it stops at the thinnest solid collider,
/// and it is put out of one that it has got into. Bodies do not push each other.
/// </summary>
public sealed class Body : Component
{
    private const int MostContactsInStep = 6;

    /// <summary>The gap that it keeps to solids, as a share of its own thickness, so that it slides over the seams between them.</summary>
    private const float SkinShare = 1e-3f;

    private readonly List<Collider> _touching = [];
    private Collider? _collider;

    public Vector3 Velocity { get; set; }

    /// <summary>Added to the velocity in every second.</summary>
    public Vector3 Gravity { get; set; }

    /// <summary>The share of its speed against a solid with which it comes back: at 0 it slides along, at 1 it is reflected.</summary>
    public float Bounce { get; set; }

    /// <summary>
    /// The layers whose colliders stop it. It needs a collider of its own for that, which may be disabled; while that is a trigger,
    /// nothing stops it.
    /// </summary>
    public int SolidLayers { get; set; }

    /// <summary>Stands still and keeps its velocity.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>Moves on during <see cref="Time.BattlePause"/>, for an owner that decides by itself when it stands.</summary>
    public bool IgnoresPause { get; set; }

    /// <summary>The solids that it rests on or leans against.</summary>
    public ReadOnlyList<Collider> Touching => new(_touching);

    /// <summary>
    /// It has met a solid, whose surface there faces along the normal. The velocity is already turned; a handler may set another,
    /// with which the rest of the step is gone. Resting on a solid is told once.
    /// </summary>
    public event Action<Collider, Vector3>? Collided;

    /// <summary>Raised when the body no longer touches a solid.</summary>
    public event Action<Collider>? Separated;

    private bool Moves => IsActiveAndEnabled && !IsFrozen;

    internal void Step(PhysicsWorld world, float seconds)
    {
        if (!Moves || (!IgnoresPause && Time.BattlePause.IsPaused))
            return;

        Velocity += Gravity * seconds;

        if (SolidLayers == 0 || (_collider == null && (_collider = Object.Get<Collider>()) == null) || _collider.IsTrigger)
        {
            Object.Position += Velocity * seconds;
            LetGo(all: true);
            return;
        }

        for (var round = 0; round < MostContactsInStep && Moves && Advance(world, ref seconds); round++)
        {
        }

        _collider.ForgetBounds();
        LetGo(all: false);
    }

    protected override void OnEnabled() => PhysicsWorld.Current.Bodies.Add(this);

    protected override void OnDisabled()
    {
        PhysicsWorld.Current.Bodies.Remove(this);
        _touching.Clear();
    }

    private static float SkinOf(in Shape own) => (own.Radius + Math.Min(own.HalfSize.X, own.HalfSize.Y)) * SkinShare;

    /// <summary>Goes as far as the next contact, and answers whether there was one.</summary>
    private bool Advance(PhysicsWorld world, ref float seconds)
    {
        var own = _collider!.Shape;
        var way = world.ToPlane(Velocity) * seconds;

        if (FirstContact(world, own, way) is not var (solid, share, normal, depth))
        {
            Object.Position += Velocity * seconds;
            return false;
        }

        var outwards = world.ToSpace(normal);
        var approach = Math.Min(Vector3.Dot(Velocity, outwards), 0);

        Object.Position += Velocity * (seconds * share) + outwards * (depth + SkinOf(own));
        Velocity -= outwards * (approach * (1 + Bounce));
        seconds *= 1 - share;

        var isNew = !_touching.Contains(solid);

        if (isNew)
            _touching.Add(solid);

        if (isNew || (Bounce > 0 && approach < 0))
            Announce(solid, outwards);

        return true;
    }

    /// <summary>The solid that it is deepest in, or else the first on its way, with the share of the way that is free.</summary>
    private (Collider Solid, float Share, Vector2 Normal, float Depth)? FirstContact(PhysicsWorld world, in Shape own, Vector2 way)
    {
        var (length, direction) = (way.Length(), Vector2.Normalize(way));
        var (middle, reach) = (own.Centre + way / 2, own.Extents + Vector2.Abs(way) / 2);
        (Collider Solid, float Share, Vector2 Normal, float Depth)? first = null;

        foreach (var solid in world.Colliders)
        {
            if (!PhysicsWorld.Counts(solid, SolidLayers, triggers: false) || !solid.IsNear(middle, reach) || solid.Object == Object)
                continue;

            var target = solid.Shape;
            var depth = -own.GapTo(target, out var normal);
            var share = 0f;

            if (depth < 0)
            {
                share = length > 0 ? own.TravelTo(target, direction) / length : float.PositiveInfinity;

                if (share > 1)
                    continue;

                (own with { Centre = own.Centre + way * share }).GapTo(target, out normal);
                depth = 0;

                // Grazed in passing.
                if (Vector2.Dot(direction, normal) >= 0)
                    continue;
            }

            if (solid.HoldsOnlyFromAbove && (normal.Y < 0.5f || way.Y > 0 || depth > SkinOf(own)))
                continue;

            if (first is not { } best || share < best.Share || (share == best.Share && depth > best.Depth))
                first = (solid, share, normal, depth);
        }

        return first;
    }

    private void Announce(Collider solid, Vector3 normal)
    {
        try
        {
            Collided?.Invoke(solid, normal);
            solid.AnnounceHit(_collider!, normal);
        }
        catch (Exception fault)
        {
            Log.Fault(fault, this);
        }
    }

    private void LetGo(bool all)
    {
        const float Skins = 4;

        for (var index = _touching.Count - 1; index >= 0 && index < _touching.Count; index--)
        {
            var solid = _touching[index];

            if (!all && solid is { IsActiveAndEnabled: true, IsTrigger: false } && _collider!.Shape is var own
                && own.GapTo(solid.Shape, out _) <= SkinOf(own) * Skins)
                continue;

            _touching.RemoveAt(index);
            Separated?.Invoke(solid);
        }
    }
}
