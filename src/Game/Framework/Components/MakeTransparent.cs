using Engine.Graphics;
using Engine.Physics;

namespace Kav.Framework.Components;

/// <summary>On a camera, hides whatever has a collider and stands between it and the player.</summary>
public sealed class MakeTransparent : Component
{
    /// <summary>How far to each side of the line of sight is cleared, in metres.</summary>
    private const float Clearance = 2;

    private const int MostBlockers = 64;

    public SceneObject? player;

    private readonly CastHit[] _hits = new CastHit[MostBlockers];
    private readonly List<Visual> blockObject = [];
    private readonly List<Visual> hiddenObject = [];

    protected override void OnUpdate()
    {
        FindBlockers();

        // What somebody else has hidden is theirs to show again.
        foreach (var blocker in blockObject)
        {
            if (blocker.Visible)
                hiddenObject.Add(blocker);

            blocker.Visible = false;
        }

        ShowAllButBlockers();
    }

    protected override void OnDisabled()
    {
        blockObject.Clear();
        ShowAllButBlockers();
    }

    // Physics is flat, so heights play no part; and a cast also finds what it starts in, so one way is enough.
    private void FindBlockers()
    {
        blockObject.Clear();

        if (player == null)
            return;

        var way = (player.Position - Object.Position).Flat();

        foreach (var hit in _hits.AsSpan(0, PhysicsWorld.Current.CircleCast(Object.Position, Clearance, way, way.Length(), _hits)))
        {
            if (hit.Collider.Object != player && hit.Collider.Object.Get<Visual>() is { } visual)
                blockObject.Add(visual);
        }
    }

    private void ShowAllButBlockers()
    {
        for (var index = hiddenObject.Count - 1; index >= 0; index--)
        {
            if (blockObject.Contains(hiddenObject[index]))
                continue;

            hiddenObject[index].Visible = true;
            hiddenObject.RemoveAt(index);
        }
    }
}
