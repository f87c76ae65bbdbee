using Kav.Features.Campaign;

namespace Game.Tests.Journey;

/// <summary>Where the traveller stands at some moment.</summary>
/// <param name="HeroLevel">The squad's median, which a recruit of level 1 leaves alone.</param>
/// <param name="Stage">The furthest stage won, special ones aside.</param>
/// <param name="Games">The different minigames met.</param>
/// <param name="Growth">Stages won and levels of heroes and personas, added up.</param>
internal sealed record Standing(
    int HeroLevel, string Stage, int CaptainLevel, int ScannerLevel, int Stars, long FuelBurned, int Games, int Growth);

// The calendar: five hours on the first day, then three short visits a day.
internal sealed partial class Traveller
{
    private const int RoundsPerRestart = 8;

    private static readonly int[] VisitHours = [8, 13, 19];
    private static readonly TimeSpan FirstVisit = TimeSpan.FromHours(5);
    private static readonly TimeSpan LaterVisit = TimeSpan.FromMinutes(25);
    private static readonly TimeSpan Pause = TimeSpan.FromMinutes(10);

    private readonly DateTimeOffset _began;
    private readonly Queue<int> _minutesToMark = new([10, 20, 45, 60, 120, 180, 300]);
    private TimeSpan _away;
    private DateTimeOffset _leavesAt;
    private Func<bool> _hasArrived = () => false;

    /// <summary>Hears how things stand after so many minutes of the first day.</summary>
    public Action<int, Standing>? MinutePassed { get; init; }

    /// <summary>Hears how things stand at the end of each day, and of the journey.</summary>
    public Action<int, Standing>? DayPassed { get; init; }

    public int Day => (Now.Date - _began.Date).Days + 1;

    public TimeSpan Played => TimeSpan.FromSeconds((long)(Now - _began - _away).TotalSeconds);

    public Standing Standing => new(
        Squad.Select(hero => hero.Level).Order().ElementAt(Squad.Count() / 2),
        Tables.CampaignStageTable13.Values
            .LastOrDefault(stage => User.HasUserClearedStage(stage.stage_id) && stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE)
            ?.title3 ?? "",
        User.Level.CurrentValue,
        User.LeaderLevel,
        Tables.CampaignStageTable13.Keys.Where(id => !CCampaignUtils.IsAdventure(id)).Sum(CCampaignUtils.GradeOf),
        _fuelBurned,
        _rounds.Count,
        User.UserClearedStages.Count + User.UserHeroes.Sum(hero => hero.Level) + User.UserPersonas.Sum(persona => persona.Level));

    private DateTimeOffset Now => _game.Calendar.GetUtcNow();

    private bool HasTime => Now < _leavesAt && !_hasArrived();

    /// <summary>Plays from the very first start until the goal is reached, and answers whether that was by the last day.</summary>
    public bool Travel(Func<bool> goal, int lastDay)
    {
        _hasArrived = goal;
        Live(Arrive);
        Did("tutorial");
        Visit(until: _began + FirstVisit);
        DayPassed?.Invoke(Day, Standing);

        while (!goal() && Day < lastDay)
        {
            var midnight = new DateTimeOffset(Now.Date.AddDays(1), TimeSpan.Zero);

            foreach (var hour in VisitHours.TakeWhile(_ => !goal()))
            {
                StayAway(midnight.AddHours(hour) - Now);
                Visit(until: Now + LaterVisit);
            }

            DayPassed?.Invoke(Day, Standing);
        }

        return goal();
    }

    /// <summary>Sometimes the game is closed meanwhile, and sometimes it is left standing in the lobby.</summary>
    private void StayAway(TimeSpan time)
    {
        var closes = _dice.Next(3) > 0;

        if (closes)
            _game.Quit();

        _game.Calendar.Advance(time);
        _away += time;
        Live(closes ? Arrive : () => Settle());
    }

    private void Visit(DateTimeOffset until)
    {
        Action[] errands = [ReadMail, VisitScanner, OpenBoxes, Draw, BreakDownGear, Shop, Grow, Fight];

        for (_leavesAt = until; HasTime;)
        {
            var done = Deeds.Values.Sum();

            foreach (var errand in errands.TakeWhile(_ => HasTime))
                Live(errand);

            if (Deeds.Values.Sum() == done)
                Live(Idle);
            else if (_dice.Next(RoundsPerRestart) == 0)
                Live(Restart);
        }

        Live(Restart);
    }

    private void Idle()
    {
        GoHome();
        _game.Calendar.Advance(Pause);
        Pilot.Run(2);
    }

    private void MarkTime()
    {
        while (_minutesToMark.TryPeek(out var minutes) && Played.TotalMinutes >= minutes && Squad.Any())
        {
            _minutesToMark.Dequeue();
            MinutePassed?.Invoke(minutes, Standing);
        }
    }
}
