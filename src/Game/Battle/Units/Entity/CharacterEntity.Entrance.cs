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

    // The camera comes in low, and would end up inside whoever stands before the boss.
    private void ShowOthers(bool visible)
    {
        foreach (var unit in Battle.EntityList)
        {
            if (unit == this)
                continue;

            unit.Look.Figure.Visible = unit._ring.Visible = unit._bar.Visible = visible;
            unit.runtimePersona?.Look.Figure.Visible = visible;
            unit.ShowBuffVisuals(visible);
            unit.SetSkillIndicatorVisible(visible);
            unit.SetOwnedProjectileVisible(visible);
        }
    }
}
