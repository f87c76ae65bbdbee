using Engine.Assets;
using Engine.Graphics;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Looks;

/// <summary>Shows the sparks, slashes and glows of a battle without making garbage. An empty address shows nothing.</summary>
public sealed class BattleEffects : Component
{
    public const string TacticsMarker = "fx/buff";

    private readonly Dictionary<string, EffectModel?> _models = [];

    public static BattleEffects Current => BattleService<BattleEffects>.Instance ??= new SceneObject("EffRoot").Add<BattleEffects>();

    /// <summary>Plays an effect once. It goes back to the stock by itself, so the answer is good for this step only.</summary>
    public EffectController? Play(string address, Vector3 position, float yaw = 0, float size = 1)
    {
        if (ModelAt(address) is not { } model)
            return null;

        var effect = Spare<EffectController>.Current.Take();
        effect.Object.Position = position;
        effect.Object.Rotation = Angles.FromYaw(yaw);
        effect.Object.LocalScale = new Vector3(size);
        effect.Begin(model);
        return effect;
    }

    /// <summary>Keeps an effect on an object until it is given to <see cref="EffectController.Release"/>.</summary>
    public EffectController? Hold(string address, SceneObject on, Vector3 offset = default, float size = 1, bool turnsAlong = false)
    {
        if (Play(address, on.Position + offset, size: size) is not { } effect)
            return null;

        effect.Life = float.PositiveInfinity;
        effect.Follow(on, offset, turnsAlong ? Quaternion.Identity : null);
        return effect;
    }

    /// <summary>Ends all effects that a model's clips have started.</summary>
    public void StopAllOf(Component owner) => Spare<EffectController>.Current.ForEachInUse(
        owner,
        static (effect, owner) =>
        {
            if (effect.Owner == owner)
                effect.Stop();
        });

    private EffectModel? ModelAt(string address)
    {
        if (_models.TryGetValue(address, out var known) || address == "")
            return known;

        var model = _models[address] = AssetStore.Current.TryLoad<EffectModel>(address);

        if (model is null)
            Log.Warning($"There is no effect {address}.");

        return model;
    }
}
