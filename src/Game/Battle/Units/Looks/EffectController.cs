using Engine.Graphics;

namespace Kav.Battle.Units.Looks;

/// <summary>One effect of the battle's stock: it stays on what it is attached to, and goes back when its time is over.</summary>
public sealed class EffectController : Component
{
    private const float AfterglowSeconds = 0.25f;

    private Effect _effect = null!;
    private bool _isDyingAway;
    private SceneObject? trsAttachBase;
    private Vector3 offsetPos;
    private Quaternion? offsetRot;
    private bool _spins;

    /// <summary>The effect's duration in seconds, from its start.</summary>
    public float Life { get; set; }

    /// <summary>The model whose clip has started it.</summary>
    public Component? Owner { get; set; }

    public bool Loops => _effect.Loop;

    public Color? Tint
    {
        get => _effect.Tint;
        set => _effect.Tint = value;
    }

    public bool Visible
    {
        get => _effect.Visible;
        set => _effect.Visible = value;
    }

    /// <summary>Lets go of a held effect: a loop dies away where it is, any other plays to its end.</summary>
    public static void Release(ref EffectController? held)
    {
        if (held != null)
        {
            held.trsAttachBase = null;
            held._isDyingAway = held.Loops;
            held.Life = held.Loops ? held._effect.Age + AfterglowSeconds : held._effect.Model!.Length;
        }

        held = null;
    }

    /// <param name="turn">Its rotation relative to the object. Without one it keeps its own, and its offset does not turn.</param>
    /// <param name="spins">It does not turn with the object, but by that rotation again in each step.</param>
    public void Follow(SceneObject attachPoint, Vector3 offset, Quaternion? turn, bool spins = false)
    {
        (trsAttachBase, offsetPos, offsetRot, _spins) = (attachPoint, offset, turn, spins);
        KeepUp();
    }

    public void Stop() => Spare<EffectController>.Current.Return(this);

    internal void Begin(EffectModel model)
    {
        _effect = Object.GetOrAdd<Effect>();
        (_effect.Model, Visible, Life) = (model, true, model.Length);
        (Tint, Owner, trsAttachBase, _isDyingAway, _effect.Alpha) = (null, null, null, false, 1);

        // Light is never dimmed: a skill shines brightest against the dark layer.
        Object.Layer = Layers.TransparentFX;
        Object.SetActive(true);
    }

    protected override void OnLateStep() => KeepUp();

    protected override void OnLateUpdate()
    {
        if (_effect.Age >= Life)
            Stop();
        else if (_isDyingAway)
            _effect.Alpha = (Life - _effect.Age) / AfterglowSeconds;
    }

    private void KeepUp()
    {
        if (trsAttachBase == null)
            return;

        if (offsetRot is { } turn)
        {
            var facing = trsAttachBase.Rotation;
            Object.Position = trsAttachBase.Position + Vector3.Transform(offsetPos, facing);
            Object.Rotation = (_spins ? Object.Rotation : facing) * turn;
        }
        else
        {
            Object.Position = trsAttachBase.Position + offsetPos;
        }
    }
}
