namespace Kav.Minigames.Match3;

// One turn, from the swap through its cascade to the board at rest; and the hint or the reshuffle that follows.
public sealed partial class LevelManager
{
    public const float SwapSeconds = 0.14f;

    /// <summary>From the word that announces a reshuffle to the new colours.</summary>
    public const float RummageSeconds = 1.5f;

    /// <summary>Seconds at rest before the search for a move.</summary>
    private const float SearchAfter = 1;
    private const int MatchesForPraise = 3;
    private const int LastMovesCounted = 3;

    private static readonly string[] PraiseSounds = ["snd_text_yeah", "snd_text_good", "snd_text_great", "snd_text_fantastic"];
    private static readonly string[] MatchSounds = ["snd_match_1", "snd_match_2", "snd_match_3", "snd_match_4"];

    private Step _step;
    private Moment _stepped;
    private Move _move;
    private int combo;
    private int destLoopIterations;
    private bool gotTip;
    private bool _isRefused;

    private enum Step
    {
        Rest,
        Swapping,
        SwappingBack,
        Destroying,
        Falling,
        Collecting,
    }

    /// <summary>Whether a turn is running. It follows from the turn's step, so it cannot be left set.</summary>
    public bool DragBlocked => _step != Step.Rest;

    /// <summary>The move that the hint shows.</summary>
    public Move? Tip { get; private set; }

    /// <summary>Seconds since the board came to rest.</summary>
    public float IdleSeconds => DragBlocked ? 0 : _stepped.Age;

    /// <summary>Starts a cascade, unless one is running.</summary>
    public void FindMatches()
    {
        if (!DragBlocked)
            FallingDown(move: null);
    }

    /// <summary>Clears the resting board of its plain pieces, and lets new ones fall.</summary>
    /// <param name="withoutEffects">Whether they go unseen and unscored.</param>
    public void DestroyItems(bool withoutEffects)
    {
        if (DragBlocked)
            return;

        field.DestroyItems(withoutEffects);
        FindMatches();
    }

    /// <summary>Reshuffles the board. One that may not be gives way to the next, or ends a level that only moves could end.</summary>
    public void NoMatches()
    {
        if (GameStatus != GameState.Playing || DragBlocked)
            return;

        if (field.fieldData.switchSublevelNoMatch && CurrentSubLevel < GetLastSubLevel())
            gameStatus = GameState.ChangeSubLevel;
        else if (!field.fieldData.noRegenLevel)
            NoMatchesCor();
        else if (levelData.limitType == LIMIT.MOVES)
            EndWithEarnedMedal();
    }

    private void NoMatchesCor()
    {
        (Chosen, Tip, gameStatus) = (null, null, GameState.RegenLevel);
        Sounds.PlaySoundByName("snd_no_match");
        Looks.Words.ShowNoMoreMatches();
    }

    private void Switching(Move move)
    {
        if (DragBlocked && move.From.Item is { } piece)
            (_kept, Chosen, mousePos) = ((piece, piece.Life, move.To.Place - move.From.Place), null, null);

        if (DragBlocked || !move.IsPossible)
            return;

        (_move, _isRefused, Chosen, mousePos) = (move, !move.Stands, null, null);
        Sounds.PlaySoundByName("snd_swap");
        Exchange(move);
        GoTo(Step.Swapping);
    }

    private void Exchange(Move move)
    {
        move.Exchange();
        Looks.Board.ShowSwap(move);
    }

    private void GoTo(Step step) => (_step, _stepped) = (step, Moment.Now);

    private void RunTurn(float seconds)
    {
        switch (_step)
        {
            case Step.Swapping when _stepped.Age >= SwapSeconds: JudgeSwap(); break;
            case Step.SwappingBack when _stepped.Age >= SwapSeconds: GoTo(Step.Rest); break;
            case Step.Destroying: RunPipeline(seconds); break;
            case Step.Falling when !field.Fall(seconds): StartPass(move: null); break;
        }

        if (_step == Step.Collecting && Looks.animateItems == 0)
            EndTurn();
    }

    private void JudgeSwap()
    {
        if (_isRefused)
        {
            Sounds.PlaySoundByName("snd_wrong_match");
            Exchange(_move.Reversed);
            Looks.Board.Rattle(_move.From, after: SwapSeconds);
            Looks.Board.Rattle(_move.To, after: SwapSeconds);
            GoTo(Step.SwappingBack);
            return;
        }

        if (GameStatus == GameState.Tutorial)
            gameStatus = GameState.Playing;

        SpendMove();
        FallingDown(_move);
    }

    private void SpendMove()
    {
        if (levelData.limitType != LIMIT.MOVES || levelData.limit < 1)
            return;

        Hud.SetMoves(--levelData.limit);

        if (levelData.limit is > 0 and <= LastMovesCounted)
            Sounds.PlaySoundByName("snd_countdown_1");
    }

    private void FallingDown(Move? move)
    {
        (combo, destLoopIterations, Tip) = (0, 0, null);
        StartPass(move);
    }

    private void StartPass(Move? move)
    {
        var matches = field.StartPass(move);

        combo += matches;

        if (matches > 0)
            Sounds.PlaySoundByName(MatchSounds[Math.Min(destLoopIterations++, MatchSounds.Length - 1)]);

        GoTo(field.Pipeline.IsBusy ? Step.Destroying : Step.Collecting);

        if (_step == Step.Destroying)
            RunPipeline(0);
        else if (combo >= MatchesForPraise && GameStatus == GameState.Playing)
            Praise();
    }

    private void RunPipeline(float seconds)
    {
        field.Pipeline.Advance(seconds);

        if (field.Pipeline.IsBusy)
            return;

        field.StartFalling();
        GoTo(Step.Falling);
    }

    private void Praise()
    {
        var word = Dice.Effects.Range(0, PraiseSounds.Length);

        Sounds.PlaySoundByName(PraiseSounds[word]);
        Looks.Words.ShowPraise(word);
        OnCombo?.Invoke();
    }

    private void EndTurn()
    {
        GoTo(Step.Rest);

        if (GameStatus != GameState.Playing)
            return;

        CheckPossibleCombines();
        field.EndTurn();
        OnTurnEnd?.Invoke();
        CheckWinLose();
    }

    private void CheckPossibleCombines()
    {
        (gotTip, Tip) = (false, null);

        if (!DragBlocked)
            GoTo(Step.Rest);
    }

    // The clock is asked only at rest, so that a cascade that began in time still counts.
    private void AwaitMove()
    {
        if (IsOutOfPlay)
        {
            CheckWinLose();
        }
        else if (!MakeKeptSwap() && !gotTip && IdleSeconds >= SearchAfter)
        {
            (gotTip, Tip) = (true, AI.FindMove(field));

            if (Tip is null)
                NoMatches();
            else if (DebugSettings.AI)
                Switching(Tip.Value);
        }
    }

    private void ReGenLevel()
    {
        var hasMove = field.RegenItems();

        Looks.Board.GrowBack();
        OnLevelLoaded?.Invoke();
        gameStatus = GameState.Playing;

        // Gloam can leave too few pieces for any deal.
        if (!hasMove)
            EndWithEarnedMedal();
    }
}
