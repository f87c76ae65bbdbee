/*
 * Moves a rescue ship through the arena until it is taken. StarMove readies the pooled object with
 * its box, course and look, and OnUpdate then drifts it each frame. Rescue ends the drift, and the
 * look's Arrived callback hands the ship back to its flock.
 */
using Engine.Physics;

namespace Kav.Minigames.Shooter;

/// <summary>The ship to be rescued. It drifts straight on, slowly spinning, and takes a new course at the arena's edge.</summary>
public sealed class CTTItemMovement(CTTMain game, Flock<CTTItemMovement> flock) : Component
{
    private BoxCollider boxCollider = null!;
    private FloatLook body = null!;
    private Vector3 moveDirection;
    private bool isDestroyed;

    /// <summary>Units a second.</summary>
    public Vector3 Velocity => moveDirection * Template.Speed;

    private RescueShipTemplate Template => game.ttStageData.missionPrefab.RescueShip;

    public static Vector3 GetRandomDirection() => Angles.Direction(Dice.Rules.Range(0f, 360f));

    public void StarMove(BoxCollider box)
    {
        (boxCollider, moveDirection, isDestroyed, Object.Yaw) = (box, GetRandomDirection(), false, Dice.Effects.Range(0f, 360f));
        body.Show(Template.Look);
    }

    public void Rescue()
    {
        // Stops OnUpdate from moving the object further while its look flies to the hero.
        isDestroyed = true;
        body.FlyToHero();
    }

    protected override void OnCreated() => body = Object.Add(new FloatLook(game) { Arrived = () => flock.Return(this) });

    protected override void OnUpdate()
    {
        if (isDestroyed)
            return;

        var wanted = Object.Position + Velocity * Time.Delta;
        var allowed = boxCollider.ClosestPoint(wanted);

        (Object.Position, Object.Yaw) = (allowed, Object.Yaw + Template.RotateSpeed * Time.Delta);

        // A difference means the step left the box. The new course is random and may point
        // outwards again, in which case the next frame clamps and draws once more.
        if (allowed != wanted)
            moveDirection = GetRandomDirection();
    }
}
