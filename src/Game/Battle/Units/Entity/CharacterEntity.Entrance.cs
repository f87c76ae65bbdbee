using Kav.Battle.Units.Events;

namespace Kav.Battle.Units;

// A boss's entrance. The battle stands still for it, so its clip is played by hand.
public sealed partial class CharacterEntity
{
    public void BeginEntrance()
    {
        SetAlreadySpawned();
        Look.Figure.Play(CharacterEvent.EntranceClip);
        Look.Figure.Queue("idle");
        ce.Cue(CharacterEvent.EntranceClip);
        ShowOthers(false);
    }

    public void EndEntrance()
    {
        Look.Figure.Stop();
        SetAIBool(UnitParameters.DoneEntrance, true);
        ShowBottomIndicator();
        ShowOthers(true);
    }

    /// <summary>Hides or shows all that is seen of a unit while a boss enters.</summary>
    internal void ShowBesideEntrance(bool visible)
    {
        ShowBody(visible);
        SetSkillIndicatorVisible(visible);
        SetOwnedProjectileVisible(visible);
    }

    /// <summary>Hides or shows the figure with all that it wears, but not what its skills have put on the field.</summary>
    internal void ShowBody(bool visible)
    {
        Look.Figure.Visible = _ring.Visible = _bar.Visible = visible;
        runtimePersona?.Look.Figure.Visible = visible;
        ShowBuffVisuals(visible);
    }

    // The camera comes in low, and would end up inside whoever stands before the boss.
    private void ShowOthers(bool visible)
    {
        foreach (var unit in Battle.EntityList)
        {
            if (unit != this)
                unit.ShowBesideEntrance(visible);
        }
    }
}
