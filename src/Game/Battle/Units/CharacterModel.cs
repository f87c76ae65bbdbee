using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.Looks;
using Kav.Framework.Components;

namespace Kav.Battle.Units;

/// <summary>Puts together the object of a hero, persona or monster: figure, animator, attachment points and clip events.</summary>
public static class CharacterModel
{
    public const string RootBone = "root_dummy";
    public const string HeadBone = "head_dummy";
    public const string HitBone = "hit_dummy";
    public const string ShadowBone = "shadow_dummy";

    private const float ChestShare = 0.55f;
    private const float PersonaScale = 1.3f;

    /// <summary>A persona strikes from its hero's place, but is seen above it, so that neither hides the other.</summary>
    private static readonly Vector3 PersonaPerch = new(0, 1.3f, 0);

    /// <summary>The object comes inactive, and as yet without a controller.</summary>
    public static SceneObject Build(EntityType type, string key)
    {
        var model = AssetStore.Current.Load<FigureModel>($"figure/{key}");
        var root = new SceneObject(key, active: false);
        var body = new SceneObject("Model", root);
        var animator = body.Add(new Animator { Clock = Clock.Stepped, ResetOnDisable = true });

        if (type == EntityType.Persona)
            (body.LocalPosition, body.LocalScale) = (PersonaPerch, new Vector3(PersonaScale));

        // All on the upright axis: shots start and end at them, and must not mind how the figure is turned for the eye.
        var feet = new SceneObject(RootBone, body);
        AddBone(HeadBone, model.Height);
        AddBone(HitBone, model.Height * ChestShare);
        AddBone(ShadowBone, 0);

        root.Add(new UnitLook(body.Add(new Figure { Model = model })));
        root.Add<CharacterAI>();
        root.Add(new CharacterEventEmitter(root.Add(new CharacterEvent(AddressableKey.GetCharacterAddress(type, key), body)), animator));
        return root;

        void AddBone(string name, float height) => new SceneObject(name, feet).LocalPosition = Vector3.UnitY * height;
    }

    /// <summary>Makes a newly built model a unit, and gives it its number.</summary>
    public static CharacterEntity MakeFighter(PoolingObject model)
    {
        var (ai, animator) = (model.Object.Get<CharacterAI>()!, model.Object.InChildren<Animator>(includeInactive: true)!);
        var unit = CharacterEntityManager.Instance.CreateEntityComponent(model.Object);

        ai.InitRuntimeAI(unit, animator, "Hero");
        unit.Init(model, ai, animator, model.Object.Get<CharacterEvent>()!);
        return unit;
    }

    /// <summary>Lets a model's clips be played by hand, with their effects and sounds. Their hits do nothing.</summary>
    public static AnimClipPlayer MakeActor(SceneObject model)
    {
        var (figure, events) = (model.Get<UnitLook>()!.Figure, model.Get<CharacterEvent>()!);
        var player = model.Add<AnimClipPlayer>();

        player.Init(figure.Object, figure.Model!.Clips.Values.Distinct());
        player.onAnimationUpdateCallback = (clip, from, to) => events.GetAnimationClipInfo(clip)?.Update(events, to, from > 0 ? from : -1);
        return player;
    }

    public static RuntimePersona MakePersona(PoolingObject model)
    {
        var (ai, animator) = (model.Object.Get<CharacterAI>()!, model.Object.InChildren<Animator>(includeInactive: true)!);
        var persona = model.Object.Add<RuntimePersona>();

        ai.InitAIWithControllerName(animator, "Persona");
        persona.Init(model, ai, animator, model.Object.Get<CharacterEvent>()!);
        return persona;
    }
}
