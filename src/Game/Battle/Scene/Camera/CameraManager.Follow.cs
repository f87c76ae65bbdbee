using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Battle.Scene;

// The camera comes as near as it can with the heroes, and those whom they fight, in the part of the picture that the HUD leaves free.
public sealed partial class CameraManager
{
    private const float ftdTransitionTime = 1;
    private const float Clearance = 13;
    private const float ClearanceOfWinners = 9;

    /// <summary>A foe further from the heroes than this only draws the view its way. A boss is shown from twice as far.</summary>
    private const float FoeReach = 4;

    /// <summary>Room above a fighter for the numbers over its head and a giant's raised arms.</summary>
    private const float Headroom = 1.3f;

    private const float PersonaTop = 4;

    /// <summary>The free part, where the whole picture runs from -1 to 1: above the cards and below the boss's bar.</summary>
    private static readonly Vector2 FreeFrom = new(-0.68f, -0.36f);

    private static readonly Vector2 FreeTo = new(0.68f, 0.72f);

    /// <summary>Before and after the fight, large words lie across the picture.</summary>
    private static readonly Vector2 BelowBanner = FreeTo with { Y = 0.38f };

    /// <summary>The cards are gone when the fight is won.</summary>
    private static readonly Vector2 WonFrom = new(-0.6f, -0.78f);

    private float ftdPassedTime;

    private static bool IsWon => BattleManager.Instance.State == BattleManager.GameState.Win;

    private CameraLerpData MainFraming =>
        mainMode == CameraMode.FrontToDiagonal && ftdPassedTime >= ftdTransitionTime ? CameraLerpData.Diagonal : CameraLerpData.FrontFacing;

    /// <summary>Takes the main mode's view at once, so that the first picture is not a flight.</summary>
    public void InitCamera()
    {
        var (root, ratio) = FrameFight() ?? (camRootTrans.Position, 0);
        MainFraming.Lerp(camRootTrans, camLocalTrans, root, ratio, step: 1);
    }

    private void FollowFight(float step)
    {
        if (FrameFight() is var (root, ratio))
            MainFraming.Lerp(camRootTrans, camLocalTrans, root, ratio, step);

        if (!IsWon)
            KeepClearOfCards(step);

        ftdPassedTime += currentMode == CameraMode.FrontToDiagonal ? step : 0;
    }

    private (Vector3 Root, float Ratio)? FrameFight()
    {
        var (turn, slopes, units) = (MainFraming.Turn, MainCamera.View.HalfSize, BattleManager.Instance.EntityList);
        var (from, to) = (IsWon ? WonFrom : FreeFrom, IsWon || currentMode == CameraMode.Invalid ? BelowBanner : FreeTo);
        var finder = new Viewfinder(turn, from * slopes, to * slopes);
        using var lease = ListPool<CharacterEntity>.Rent(out var heroes);

        foreach (var unit in units)
        {
            if (unit.IsAlive && unit.side != SideType.Enemy)
                heroes.Add(unit);
        }

        if (heroes.Count == 0)
            return null;

        foreach (var unit in units)
        {
            if (!unit.IsAlive || unit.Row.is_trap || heroes.FindNearest(unit.Position) is not { } hero)
                continue;

            var feet = hero.Position + (unit.Position - hero.Position).Limited(unit.isBoss ? 2 * FoeReach : FoeReach);
            var height = unit.Look.Figure.Model!.Height * unit.Row.Scale;
            finder.Include(feet);
            finder.Include(feet + Vector3.UnitY * (height + Headroom));

            if (unit.IsPersonaOnStage)
                finder.Include(unit.runtimePersona!.Object.Position + Vector3.UnitY * PersonaTop);
        }

        var (eye, sight) = (finder.Eye(IsWon ? ClearanceOfWinners : Clearance), Vector3.Transform(Vector3.UnitZ, turn));
        return (eye - sight * (eye.Y / sight.Y), MainFraming.RatioAt(eye.Y));
    }

    // The framing follows at leisure, which is too slow for a hero who runs towards the cards.
    private void KeepClearOfCards(float step)
    {
        const float Haste = 10;

        var view = MainCamera.View;
        var sight = view.Forward + view.Up * (FreeFrom.Y * view.HalfSize.Y);

        if (sight.Y >= 0)
            return;

        var eye = camLocalTrans.Position;
        var (cardsEdge, ahead, hidden) = (eye - sight * (eye.Y / sight.Y), sight.Flat().Normalized(), 0f);

        foreach (var hero in BattleManager.Instance.HeroBySlotList)
        {
            if (hero is { IsAlive: true })
                hidden = Math.Max(hidden, Vector3.Dot(cardsEdge - hero.Position, ahead));
        }

        camRootTrans.Position -= ahead * (hidden * Math.Min(step * Haste, 1));
    }
}
