using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units.Events;

public sealed partial class CharacterEvent
{
    /// <summary>An overlay whose address holds this is the cut-in with the names of the persona and its skill.</summary>
    public const string PersonaCutIn = "PersonaSkillCamera";

    private readonly Routine?[] _returns = new Routine?[Enum.GetValues<UnactiveTargetType>().Length];

    private void EVFX(EffectEventInfo effect)
    {
        if (effect.ecT.eTT == EEffectTransformType.UI_CANVAS)
        {
            if (effect.strObj.Contains(PersonaCutIn, StringComparison.OrdinalIgnoreCase) && ownerEntity != null)
                BattleScreen.Current?.ShowPersonaCutIn(ownerEntity);
        }
        else if (effect.ecT is { eAT: EEffectAttachType.BONE, bones.Length: > 0 })
        {
            foreach (var bone in effect.ecT.bones)
                Spawn(effect, Bone(bone));
        }
        else
        {
            Spawn(effect, effect.ecT.eAT == EEffectAttachType.CENTER ? Bone(CharacterModel.HitBone) : Object);
        }
    }

    private void Spawn(EffectEventInfo effect, SceneObject attachPoint)
    {
        for (var copy = 0; copy < effect.count; copy++)
        {
            if (copy == 0 || effect.interval <= 0)
                SpawnCopy(effect, attachPoint, copy);
            else
                SpawnCopyLater(effect, attachPoint, copy);
        }
    }

    private void SpawnCopyLater(EffectEventInfo effect, SceneObject attachPoint, int copy) => this.StartRoutine(async routine =>
    {
        await routine.DelaySeconds(copy * effect.interval, Clock.Scaled);
        SpawnCopy(effect, attachPoint, copy);
    });

    private void SpawnCopy(EffectEventInfo effect, SceneObject attachPoint, int copy)
    {
        var offset = effect.ecR?.Draw(copy) ?? effect.ecT.vT;
        var turn = Angles.Euler(effect.ecRR?.Draw(copy) ?? effect.ecT.vR);
        var turnedOffset = Vector3.Transform(offset, Object.Rotation);

        if (BattleEffects.Current.Play(effect.strObj, attachPoint.Position + turnedOffset) is not { } shown)
            return;

        shown.Owner = this;
        shown.Tint = effect.tinted ? Object.Get<UnitLook>()!.ElementColor : null;
        shown.Object.Rotation = Object.Rotation * turn;
        shown.Object.LocalScale = effect.ecSR?.Draw(copy) ?? effect.ecT.vS;

        if (shown.Loops)
            shown.Life = effect.fLife;

        if (effect.ecT.eTT == EEffectTransformType.FOLLOW_TRANSFORM)
            shown.Follow(attachPoint, offset, turn);
        else if (effect.ecT.eTT != EEffectTransformType.LOCAL_STATIC)
            shown.Follow(attachPoint, turnedOffset, turn: null);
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
            look.Figure.Visible = shown;
        else if (hiding.type == UnactiveTargetType.Dissolve)
            look.Presence.Run(look.Presence.Value, shown ? 1 : 0, hiding.duration);
        else
            BattleScreen.Current?.SetHudVisible(shown);
    }
}
