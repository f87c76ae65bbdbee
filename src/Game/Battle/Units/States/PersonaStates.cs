using Kav.Battle.Scene;

namespace Kav.Battle.Units.States;

/// <summary>One step of a persona's appearance. It is seen through even if its hero falls meanwhile.</summary>
public abstract class PersonaState : CharacterEntityStateMachineBehaviour
{
    protected const float StepAsideSeconds = 0.2f;

    protected sealed override bool NeedsLife => false;

    protected RuntimePersona Persona => entity.runtimePersona!;

    protected static void LiftDarkness()
    {
        CameraManager.Instance.PlayBlackLayerFadeOut();
        CameraManager.Instance.StopObjectAboveDarkScreen();
    }

    /// <summary>Brings everybody back and lets the battle go on. Each use of a skill comes here exactly once.</summary>
    protected void GiveBackTheField()
    {
        BattleScreen.Current?.HideExceptHeroCellRecover();
        CameraManager.Instance.ReturnToMainMode();
        CustomTimeManager.Instance.Resume();

        foreach (var unit in entity.Battle.EntityList)
        {
            unit.SetOwnedProjectileVisible(true);
            unit.SetSkillIndicatorVisible(true);
            unit.Look.Figure.Visible = true;
            unit.runtimePersona?.Look.Figure.Visible = true;

            if (!unit.IsAlive)
                continue;

            unit.PlayUnDissolve(StepAsideSeconds);
            unit.TurnOnBuffVisual();

            if (unit.IsHero)
                unit.ShowBottomIndicator();
            else
                unit.HideBottomIndicator();
        }

        entity.Battle.DoneUsingPersonaSkill();
    }
}

/// <summary>The cut scene: the persona has the field to itself.</summary>
public sealed class State_Persona_DirectingSpawn : PersonaState
{
    protected override void OnInit()
    {
        CustomTimeManager.Instance.PauseExcept(Persona);

        // The camera cuts to it, and must not find an empty sky.
        Persona.ce.ResetDissolve();
        CameraManager.Instance.FramePersona(Persona.Look.Figure.Object);
        LiftDarkness();
        BattleManager.ClearTexts();

        foreach (var unit in entity.Battle.EntityList)
        {
            unit.ce.DestroyCreatedEffects();

            // The camera comes in low, and a boss that only begins to fade would fill the picture.
            unit.Look.Figure.Visible = false;

            if (unit != entity && unit.runtimePersona is { } earlier)
            {
                earlier.ce.DestroyCreatedEffects();
                earlier.Look.Figure.Visible = false;
            }

            if (!unit.IsAlive)
                continue;

            unit.PlayDissolve(StepAsideSeconds);
            unit.HideHPBar();
            unit.HideBottomIndicator();
            unit.TurnOffBuffVisual();
        }
    }

    protected override void OnExit() => GiveBackTheField();
}

/// <summary>A persona appears without its cut scene, and the fight goes on meanwhile.</summary>
public sealed class State_Persona_Spawn : PersonaState
{
    protected override void OnInit()
    {
        LiftDarkness();
        GiveBackTheField();
    }
}

/// <summary>The battle's HUD is away for as long as the state plays.</summary>
public sealed class State_Persona_BattleHudOnOffer : PersonaState
{
    protected override void OnInit() => BattleScreen.Current?.SetHudVisible(false);

    protected override void OnExit() => BattleScreen.Current?.SetHudVisible(true);
}

/// <summary>The persona fades in.</summary>
public sealed class State_Persona_DissolveAppear : PersonaState
{
    private const float Seconds = 1;

    protected override void OnInit() => Persona.PlayDissolveAppear(delay: 0, Seconds);
}

/// <summary>The persona fades out in the last second of the state.</summary>
public sealed class State_Persona_DissolveDisappear : PersonaState
{
    private const float Seconds = 0.8f;

    protected override void OnInit() => Persona.PlayDissolveDisappear(delay: MathF.Max(Length - 1, 0), Seconds);
}

/// <summary>Sums up the damage and healing of the state's hits for the HUD.</summary>
public sealed class State_Persona_MeasureDamage : PersonaState
{
    private bool _measures;

    protected override void OnInit()
    {
        entity.StartMeasurePersonaHitFactorSum();
        _measures = true;
    }

    protected override void OnExit()
    {
        if (_measures)
            entity.EndMeasurePersonaHitFactorSum();

        _measures = false;
    }
}

/// <summary>The persona leaves the field.</summary>
public sealed class State_Persona_End : PersonaState
{
    protected override void OnExit() => entity.HidePersona();
}

/// <summary>The hero turns to its target and stands, while its persona's state plays.</summary>
public sealed class State_Persona_HeroTimeOverride : PersonaState
{
    protected override bool SyncsRoot => true;

    protected override void OnInit()
    {
        entity.SyncRotation();
        entity.boid.Hold();
    }
}

/// <summary>Marks a state in which the persona waits in a loop; it does nothing.</summary>
public sealed class State_Persona_Loop : PersonaState;

/// <summary>Marks a state in which no second call is taken; the battle's queue is what refuses it.</summary>
public sealed class State_Persona_DuplicateUseRestriction : PersonaState;
