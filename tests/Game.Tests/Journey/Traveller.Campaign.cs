using Engine.Hosting;
using Game.Tests.Tutorial;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Features.Adventure;
using Kav.Features.Bridge;
using Kav.Features.Campaign;
using Kav.Ui.Hud;

namespace Game.Tests.Journey;

// The campaign: which stage is worth a try, the way there, and the fight.
internal sealed partial class Traveller
{
    /// <summary>How much stronger the squad must have become before a lost stage is tried again.</summary>
    private const float GrowthAfterDefeat = 1.02f;

    /// <summary>The same for a stage that was won without all its marks.</summary>
    private const float GrowthForMarks = 1.2f;

    private const int FightsInARow = 2;

    /// <summary>How many looks at a battle pass, on average, before its squad is given an order.</summary>
    private const int LooksPerOrder = 600;

    /// <summary>How many looks somebody takes to understand a warning and find the tactics.</summary>
    private const int LooksToReact = 5;

    private const string RedLine = "\"A red line! Tactics, and everybody step aside!\"";

    private readonly Dictionary<int, (long Power, int Count)> _tries = [];
    private int _looksAtLine;

    private static CampaignStageModel Planet => CModelManager.Instance.Get<CampaignStageModel>();

    private static bool IsLineOnTheRight => BattleManager.Instance.EntityList.Exists(unit => unit.isBoss && unit.Object.Forward.X > 0);

    private static long Power => Squad.Sum(hero => (long)hero.GetPower());

    /// <summary>How many fights were won and lost, by the difficulty that the bridge had named.</summary>
    public SortedDictionary<string, (int Won, int Lost)> Foretold { get; } = [];

    private void Fight()
    {
        for (var fights = 0; fights < FightsInARow && HasTime && NextStage() is { } stage; fights++)
        {
            _tries[stage.stage_id] = (Power, _tries.GetValueOrDefault(stage.stage_id).Count + 1);
            OpenBridge(stage);
            Tap("btn_Change", "btn_Auto");

            if (IsOpen(CONTENT_OPEN_TYPE.LAB) && fights % 2 == Day % 2)
                LookIntoLab();

            var difficulty = Sight.Find("txt_Difficulty") is { } word ? Sight.TextsOf(word)[0] : "none";
            Tap("btn_Battle");
            Agree();
            var (won, lost) = Foretold.GetValueOrDefault(difficulty);
            Foretold[difficulty] = SeeThrough(stage) ? (won + 1, lost) : (won, lost + 1);
        }
    }

    /// <summary>From the bridge to the lab and back, which must leave the squad as it is.</summary>
    private void LookIntoLab()
    {
        var squad = OnScreen<Panel_Bridge>()[0].Board.HeroIndexes;

        Pilot.Strike(Key.Escape);
        Tap("btn_Lab");
        Await(() => Sees("panel_lab_main"), "the lab");
        Settle();
        Tap("btn_Back");
        Await(() => CanTap("btn_Battle"), "the bridge");
        Did("look into the lab");

        if (!OnScreen<Panel_Bridge>()[0].Board.HeroIndexes.SequenceEqual(squad))
            throw Fault("the way to the lab has changed the squad");
    }

    /// <summary>Goes on with an adventure that was cut short.</summary>
    private void Rejoin()
    {
        if (!User.HasBattlePlayData)
            return;

        OpenMap();
        Press("popup_messagebox/btn_Comp#1");
        Await(() => CanTap("panel_minimapselect/btn_Main"), "the next way", move: () => { });
        Did("rejoined adventure");
        SeeThrough(Tables.CampaignStageTable13.Require(AdventureStageModel.Current!.MainStageId));
    }

    /// <summary>Plays until the way out of the battle, and answers whether it was won.</summary>
    private bool SeeThrough(CampaignStage13Data stage)
    {
        var way = _tries[stage.stage_id].Count - 1;

        Await(() => Sees("battle_result"), "the result", seconds: 900, () => Command(way));

        var isWon = BattleManager.Instance.State != BattleManager.GameState.Lose;

        Await(() => Scene != SceneType.Battle, "the way out of the battle", move: LeaveResult);
        Settle();
        Did(
            !isWon ? "defeat" : CCampaignUtils.IsAdventure(stage.stage_id) ? "adventure" : "win",
            $"{stage.title3}, grade {CCampaignUtils.GradeOf(stage.stage_id)}, power {Power} for {stage.demand_bp}");
        return isWon;
    }

    /// <summary>New stages come first, then those that still have marks to give. Without a lab, only trying again helps.</summary>
    private CampaignStage13Data? NextStage() => Tables.CampaignStageTable13.Values
        .Where(stage => User.Ge.CurrentValue >= Tables.CampaignSpaceTable13.Require(stage.space_id).demand_ge)
        .Where(stage => CampaignStageModel.GetStageState(stage.stage_id) != CampaignStageInfo.BlockState.HIDE)
        .Where(stage => CCampaignUtils.GradeOf(stage.stage_id) < Limits.MostStars)
        .Where(stage => !IsOpen(CONTENT_OPEN_TYPE.LAB) || Power >= _tries.GetValueOrDefault(stage.stage_id).Power
            * (User.HasUserClearedStage(stage.stage_id) ? GrowthForMarks : GrowthAfterDefeat))
        .MinBy(stage => User.HasUserClearedStage(stage.stage_id));

    private void OpenBridge(CampaignStage13Data stage)
    {
        if (Scene != SceneType.Campaign)
            OpenMap();

        WatchMap();

        if (Planet.SpaceId != stage.space_id)
            Warp(stage.space_id);
        else if (Sees("panel_warp"))
            Press("btn_Back");

        var place = Planet.CampaignStages.IndexOf(stage.stage_id) + 1;
        var button = $"trs_stage_{place}/btn_Stage";

        Repeat(() =>
        {
            var isAhead = OnScreen<UiRect>().Find(rect => rect.Name == $"trs_stage_{place}")!.CanvasBounds.Centre.X > 0;

            Pilot.Drag(new Vector2(0, 200), new Vector2(isAhead ? -400 : 400, 200));
        }, () => CanTap(button), $"stage {stage.title3}");

        Tap(button);
    }

    private void OpenMap()
    {
        // The plus beside the fabricator's Stars leads there, too.
        if (IsOpen(CONTENT_OPEN_TYPE.FABRICATOR) && Deeds.Values.Sum() % 3 == 0)
        {
            Enter(ContentType.Capsule, "panel_fabricator");
            Await(() => CanTap("touch_Lever"), "the lever", move: PassShow);
            Press($"grp_Resources@{(int)HUD_RESOURCE_TYPE.Stars}/btn_Plus");
            Agree();
            Did("trip for stars");
        }
        else
        {
            GoHome();
            Tap("btn_Continue");
        }

        Await(() => Scene == SceneType.Campaign, "the map", move: () => { });
    }

    private void WatchMap()
    {
        // The pin comes last of all that the map has to show, though perhaps beyond the screen's edge.
        Await(() => OnScreen<UiRect>().Exists(rect => rect.Name == "pin") && Pupil.IsFree, "the captain's pin");
        Settle();
    }

    private void Warp(int spaceId)
    {
        var title = Tables.CampaignSpaceTable13.Require(spaceId).title;

        // The map offers the next planet by itself when that is where the card led.
        if (!CanTap("trs_Warp/btn_Warp"))
            Tap("btn_warp");

        Await(() => CanTap("trs_Warp/btn_Warp"), "the planets");
        Settle();

        Repeat(() =>
        {
            var shown = Tables.CampaignSpaceTable13.Keys
                .First(id => Sees($"panel_warp/txt_TitleOn/\"{Tables.CampaignSpaceTable13.Require(id).title}\""));

            Pilot.TurnWheel("trs_planetScroll", Math.Sign(shown - spaceId));
            Pilot.Run(1);
        }, () => Sees($"txt_TitleOn/\"{title}\""), title);

        Tap("trs_Warp/btn_Warp");
        Await(() => Planet?.SpaceId == spaceId, title);
        WatchMap();
        Did("warp", title);
    }

    /// <summary>One move in a battle: persona skills by hand until they can be left to themselves, and an adventure's next way.</summary>
    private void Command(int way)
    {
        if (UiManager.Instance.GetPanel<Panel_MinimapSelect>() != null && !UiManager.Instance.HasOpenPopups)
        {
            if (AdventureStageModel.Current is { EndPlaySeq: true } && CanTap("panel_minimapselect/btn_Main"))
            {
                Press($"panel_minimapselect/btn_Main#{1 + way % Sight.All("panel_minimapselect/btn_Main").Count}");
                Agree();
            }
        }
        else if (!Pupil.IsFighting || Sees("trs_aim"))
        {
            _pupil.Follow();
        }
        else if (CanTap("\"Regroup\""))
        {
            Press(_looksAtLine < LooksToReact ? "\"Regroup\"" : IsLineOnTheRight ? "\"Left flank\"" : "\"Right flank\"");
            Press("btn_Confirm");
            Did("order");
        }
        else if ((MustStepAside(way) || _dice.Next(LooksPerOrder) == 0) && CanTap("btn_strategy"))
        {
            Press("btn_strategy");
        }
        else if (IsOpen(CONTENT_OPEN_TYPE.BATTLE_MODE))
        {
            if (!User.PrefBattleEnableAutoPersonaSkill && CanTap("tgl_auto"))
                Press("tgl_auto");
        }
        else if (Pupil.Reachable("trs_heroesDeck/trs_skill") is { } card)
        {
            Pilot.TapAt(card);
        }
    }

    /// <summary>Whoever has lost a stage once begins to heed what is called out there.</summary>
    private bool MustStepAside(int way)
    {
        _looksAtLine = way > 0 && Sees(RedLine) ? _looksAtLine + 1 : 0;
        return _looksAtLine >= LooksToReact;
    }

    private void LeaveResult()
    {
        if (!UiManager.Instance.HasOpenPopups && CanTap("trs_ExitBtn"))
            Press("trs_ExitBtn");
        else
            _pupil.Follow();
    }
}
