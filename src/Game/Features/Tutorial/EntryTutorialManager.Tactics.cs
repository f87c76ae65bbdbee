using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Ui.Battle;
using static Kav.Ui.Battle.Battle_Strategy;

namespace Kav.Features.Tutorial;

// The tactics lesson of the third battle: each hero is sent to a marked place.
public sealed partial class EntryTutorialManager
{
    private const int MillisecondsBeforeTactics = 3000;
    private const float TacticsButtonHole = 400;
    private const float TacticsHole = 200;

    /// <summary>The share of its light that the icon of a hero keeps while another is asked for.</summary>
    private const float LightAside = 0.35f;

    /// <summary>The cross at the end of a hero's way, which no panel may hide.</summary>
    private const float MarkerSize = 80;

    /// <summary>The comics that ask for a slot's hero and for its place, and the way from the one to the other.</summary>
    /// <remarks>The ways lead apart and back from the enemies: for the next seconds these find only gaps, as Dwindle promises.</remarks>
    private static readonly (int HeroCut, int GroundCut, Vector2 Way)[] Orders =
    [
        (913205, 913206, new(-350, 160)),
        (913207, 913208, new(-250, -60)),
        (913209, 913210, new(-250, 20)),
    ];

    /// <summary>The part of the screen that the overlay's own controls leave free, in canvas units.</summary>
    private static readonly Area OpenGround = new(new Vector2(-480, -280), new Vector2(600, 280));

    private async Task _OnStage1_3Started()
    {
        var (lesson, hud) = (Lesson, Battle_Main.Instance!);

        EndLessonWithBattle();
        await lesson.Delay(MillisecondsBeforeTactics, Clock.Scaled);

        // The tactics do not open while a persona is aimed or has the stage, and in a pause it would keep it.
        await lesson.Until(() => !Time.BattlePause.IsPaused && !Battle.IsPersonaSkillProcessing && !Battle.HasQueuedPersonaSkillUse());
        PauseBattle();
        HoldHands();

        await ProcessCutScene(913201);
        await ProcessCutScene(913202);
        await ProcessCutScene(913203, shouldDestroy: false);
        hud.UnlockStrategyBtn();
        Spotlight(Spot.Circle(hud.sp_strategyGauge.Rect, TacticsButtonHole));
        Invite();
        await lesson.Until(() => Battle_Strategy.Instance is { Object.ActiveSelf: true });
        PutAway();

        await TeachOrders(Battle_Strategy.Instance!);
        entryStep = EntryTutorialStep.STEP_10;
    }

    private async Task TeachOrders(Battle_Strategy tactics)
    {
        var lesson = Lesson;
        var squad = Battle.HeroBySlotList.OfType<CharacterEntity>().Where(hero => hero.IsAlive).ToList();
        var taken = new List<Vector2>();

        // With no hero selected, that is nothing at all: no key may close the overlay under Dwindle's first words.
        (tactics.isTutorialBlockTime, tactics.tutorialState) = (true, TutorialState.AcceptOnlyGroundSelection);
        lesson.Hold(() => tactics.tutorialState = TutorialState.None);
        await ProcessCutScene(913204);

        foreach (var hero in squad)
            taken.Add((await lesson.AtRest(tactics.IconOf(hero))).CanvasBounds.Centre);

        foreach (var (hero, (heroCut, groundCut, way)) in squad.Zip(Orders))
        {
            var icon = tactics.IconOf(hero);

            // They stand in a heap, and so do their icons. The one that is meant lies on top, and no other shines or wears the ring.
            icon.Object.SetAsLastSibling();
            squad.ForEach(each => tactics.IconOf(each).Object.GetOrAdd<UiGroup>().Dim = each == hero ? 1 : LightAside);
            tactics.OnHeroSelected(index: -1, moveCameraToEntity: false);
            (tactics.tutorialState, tactics.tutorialSelectHeroIdx) = (TutorialState.AcceptOnlyHeroSelection, hero.heroIdx);

            // Heard from here on: the number of the hero's card counts while Dwindle is still asking.
            var chosen = lesson.Next(tactics.OnHeroIconClickedObservable);

            await AskFor(Spot.Box(icon, TacticsHole), heroCut);
            await chosen;
            PutAway();

            taken.Add(FreeGround(icon.CanvasBounds.Centre + way, taken));
            tactics.tutorialState = TutorialState.AcceptOnlyGroundSelection;
            await AskFor(Spot.Circle(taken[^1], TacticsHole), groundCut);
            await lesson.Next(tactics.OnGroundSelectedObservable);
            PutAway();
            _keptClear.Add(Area.Around(taken[^1], new Vector2(MarkerSize)));
        }

        squad.ForEach(each => tactics.IconOf(each).Object.Get<UiGroup>()!.Dim = 1);
        await AskFor(Spot.Box(await lesson.AtRest(tactics.btn_Confirm.Rect)), 913211);

        // Only now: a key struck again right after the last order would confirm before anybody waits for it.
        tactics.tutorialState = TutorialState.AcceptOnlyExecutionBtn;
        await lesson.Next(tactics.btn_Confirm.Clicked);
    }

    /// <summary>The point nearest to the wanted one that lies well inside the arena and clear of heroes and markers.</summary>
    private static Vector2 FreeGround(Vector2 wanted, List<Vector2> taken)
    {
        const int Steps = 40;
        const float Reach = TacticsHole / 2;

        var grid = from column in Enumerable.Range(0, Steps + 1)
                   from row in Enumerable.Range(0, Steps + 1)
                   select OpenGround.At(new Vector2(column, row) / Steps);

        return grid.OrderBy(point => Vector2.Distance(point, wanted)).First(point =>
            taken.TrueForAll(other => Vector2.Distance(point, other) >= TacticsHole)
            && Array.TrueForAll(Mirrors, corner => IsInArena(point + Vector2.Normalize(corner) * Reach)));

        static bool IsInArena(Vector2 point) => BattleAreaRestriction.Instance.IsInsideArea(GetWorldPosFromScreenPos(point));
    }
}
