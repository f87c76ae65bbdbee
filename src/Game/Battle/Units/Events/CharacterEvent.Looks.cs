using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units.Events;

public sealed partial class CharacterEvent
{
    /// <summary>An overlay whose address holds this is the cut-in with the names of the persona and its skill.</summary>
    public const string PersonaCutIn = "PersonaSkillCamera";

    private readonly Routine?[] _returns = new Routine?[Enum.GetValues<UnactiveTargetType>().Length];

    /// <summary>The kept effects that this model has made, as JSON, so that none is made twice.</summary>
    private readonly HashSet<string> dicStaticEffects = [];

    /// <summary>Makes a model that has faded whole again.</summary>
    public void ResetDissolve() => Object.Get<UnitLook>()!.Presence.Set(1);

    public void RenderUpdate(bool render) => Object.Get<UnitLook>()!.Figure.Visible = render;

    protected override void OnDisabled()
    {
        if (dicStaticEffects.Count > 0 && Scene.BattleService<BattleEffects>.Instance != null)
            DestroyCreatedEffects();
    }

    private void EVFX(EffectEventInfo effect, float time)
    {
        if (effect.ecT.eTT == EEffectTransformType.UI_CANVAS)
        {
            ShowOnScreen(effect);
            return;
        }

        var isKept = time == 0 && effect.fLife <= 0;
        var life = isKept ? float.PositiveInfinity : effect.fLife;

        if (isKept && !dicStaticEffects.Add(EventFile.ToJson(effect)))
            return;

        if (effect.ecT is not { eAT: EEffectAttachType.BONE, bones.Length: > 0 })
        {
            Spawn(effect, effect.ecT.eAT == EEffectAttachType.CENTER ? Bone(CharacterModel.HitBone) : Object, life);
            return;
        }

        foreach (var name in effect.ecT.bones)
        {
            if (FindBone(name) is { } bone)
                Spawn(effect, bone, life);
        }
    }

    private void ShowOnScreen(EffectEventInfo effect)
    {
        if (!effect.strObj.Contains(PersonaCutIn, StringComparison.OrdinalIgnoreCase))
            BattleScreen.Current?.ShowOverlay(effect.strObj, effect.fLife);
        else
            BattleScreen.Current?.ShowPersonaCutIn(ownerEntity, Name, effect.fLife);
    }

    private void Spawn(EffectEventInfo effect, SceneObject attachPoint, float life)
    {
        for (var copy = 0; copy < effect.count; copy++)
        {
            if (copy == 0 || effect.interval <= 0)
                SpawnCopy(effect, attachPoint, copy, life);
            else
                SpawnCopyLater(effect, attachPoint, copy, life);
        }
    }

    private void SpawnCopyLater(EffectEventInfo effect, SceneObject attachPoint, int copy, float life) => this.StartRoutine(async routine =>
    {
        await routine.DelaySeconds(copy * effect.interval, Clock.Scaled);
        SpawnCopy(effect, attachPoint, copy, life);
    });

    private void SpawnCopy(EffectEventInfo effect, SceneObject attachPoint, int copy, float life)
    {
        var offset = effect.ecR?.Draw(copy) ?? effect.ecT.vT;
        var turn = Angles.Euler(effect.ecRR?.Draw(copy) ?? effect.ecT.vR);
        var place = attachPoint.Position + Vector3.Transform(offset, attachPoint.Rotation);

        if (BattleEffects.Current.Play(effect.strObj, place) is not { } shown)
            return;

        shown.Owner = this;
        shown.Tint = effect.tinted ? Object.Get<UnitLook>()!.ElementColor : null;
        shown.Object.Rotation = Object.Rotation * turn;
        shown.Object.LocalScale = effect.ecSR?.Draw(copy) ?? effect.ecT.vS;
        shown.Life = shown.Loops ? life : Math.Min(shown.Life, life);

        if (effect.ecT.eTT != EEffectTransformType.LOCAL_STATIC)
            shown.Follow(attachPoint, offset, turn, spins: effect.ecT.eTT != EEffectTransformType.FOLLOW_TRANSFORM);
    }

    private void EUA(UnactiveEventInfo hiding, float now)
    {
        _returns[(int)hiding.type]?.Stop();
        SetShown(hiding, false);

        if (hiding.endTime < 0)
            return;

        _returns[(int)hiding.type] = this.StartRoutine(async routine =>
        {
            await routine.DelaySeconds(hiding.endTime - now, Clock.Scaled);
            SetShown(hiding, true);
        });
    }

    private void SetShown(UnactiveEventInfo hiding, bool shown)
    {
        var look = Object.Get<UnitLook>()!;

        if (hiding.type == UnactiveTargetType.ObjectSelf)
            RenderUpdate(shown);
        else if (hiding.type == UnactiveTargetType.Dissolve)
            look.Presence.Run(look.Presence.Value, shown ? 1 : 0, hiding.duration);
        else
            BattleScreen.Current?.SetHudVisible(shown);
    }
}
