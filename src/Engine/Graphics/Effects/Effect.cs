using Engine.Assets;

namespace Engine.Graphics;

/// <summary>Plays an effect at its object, turned and scaled with it. A projectile is a looping effect on an object that moves.</summary>
public sealed class Effect : AgingVisual
{
    private bool? _loop;

    public EffectModel? Model { get; set; }

    /// <summary>Takes the place of the effect's own hue; white cores and dark smoke stay as they are.</summary>
    public Color? Tint { get; set; }

    public float Alpha { get; set; } = 1;

    /// <summary>Unless it is set, as the model says.</summary>
    public bool Loop
    {
        get => _loop ?? Model?.Loops ?? false;
        set => _loop = value;
    }

    public int Seed { get; set; }

    public override bool Finished => !Loop && Age >= (Model?.Length ?? 0);

    /// <summary>Plays an effect on an object of its own, which goes when it is over.</summary>
    public static Effect Play(string address, Vector3 position, float yaw = 0, SceneObject? parent = null)
    {
        var model = AssetStore.Current.Load<EffectModel>(address);
        var carrier = new SceneObject(model.Name, parent) { Position = position, Yaw = yaw };
        return carrier.Add(new Effect { Model = model, DestroyWhenFinished = true });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Seed = unchecked((int)Time.Frame * 486_187_739 + IndexInWorld * 16_777_619);
    }
}
