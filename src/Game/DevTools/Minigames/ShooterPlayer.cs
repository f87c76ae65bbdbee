/*
 * Offers the arena shooter to the developer tools and plays it by steering the hero with the arrow
 * keys. Watch checks each frame that hero and mission object are inside the arena. At each glance
 * the direction chosen at the glance before goes to the keys, and Choose picks the next: Glance
 * first fills _threats, Goal names a place to head for, and the cheapest mix of Danger and
 * distance wins. Goal and Danger rely on the list that Glance has just sorted.
 */
using Kav.Minigames.Shooter;

namespace Kav.DevTools.Minigames;

internal sealed class ShooterEntry() : MiniGameEntry("shooter", index: 2)
{
    public override IEnumerable<(int Mode, int Zone)> Stages =>
        TTStageData.Load().StageDataList.SelectMany((list, mode) => list.stageData.Select((_, zone) => (mode, zone)));

    protected override SimplePlayer MakePlayer(PlayerSkill skill) => skill switch
    {
        PlayerSkill.Clumsy => new ShooterPlayer(reaction: 0.35f, watched: 3, slip: 0.45f),
        PlayerSkill.Decent => new ShooterPlayer(reaction: 0.27f, watched: 5, slip: 0.3f),
        _ => new ShooterPlayer(reaction: 0.2f, watched: 8, slip: 0.15f),
    };
}

/// <summary>
/// Plays the arena shooter with the eight directions of the keys. It knows only the screen and the arrow, and its hand is a glance late.
/// </summary>
/// <param name="reaction">Seconds from a glance to the keys, and to the next glance.</param>
/// <param name="watched">How many of the nearest monsters it keeps in mind.</param>
/// <param name="slip">By how many units it may misjudge a monster's place.</param>
internal sealed class ShooterPlayer(float reaction, int watched, float slip) : SimplePlayer
{
    private const float Foresight = 0.8f;
    private const int Looks = 8;
    private const float SafeDistance = 1.7f;

    private readonly List<(Vector3 Place, Vector3 Velocity, bool IsRocket, float Distance)> _threats = new(64);
    private CTTMain _game = null!;
    private double _nextGlance;
    private Vector3 _held;
    /// <summary>
    /// Waits here for one reaction time before it becomes _held and reaches the keys; this is what
    /// makes the hand late.
    /// </summary>
    private Vector3 _chosen;

    private CTTHero Hero => _game.heroMain;

    protected override void OnStarted() => _game = CTTMain.Instance;

    protected override void Play()
    {
        Watch();

        if (!_game.IsPlaying || Time.Scaled < _nextGlance)
            return;

        _held = _chosen;
        // A diagonal holds two keys. Each glance sets all four, so keys no longer wanted are
        // released.
        Hands.SetKey(Key.Right, _held.X > 0.1f);
        Hands.SetKey(Key.Left, _held.X < -0.1f);
        Hands.SetKey(Key.Up, _held.Z > 0.1f);
        Hands.SetKey(Key.Down, _held.Z < -0.1f);
        (_chosen, _nextGlance) = (Choose(), Time.Scaled + reaction);
    }

    private void Watch()
    {
        if (!IsInArena(Hero.Place))
            Complain($"The hero is outside the arena, at {Hero.Place}.");

        if (_game.itemSpawner.currentItem is { } mission && !IsInArena(mission.Object.Position))
            Complain($"The mission object is outside the arena, at {mission.Object.Position}.");
    }

    /// <summary>
    /// A place is inside if clamping it to the arena, which is centred on the origin, hardly moves
    /// it; 0.01 allows for rounding.
    /// </summary>
    private bool IsInArena(Vector3 place) => Vector3.Distance(place, KeptInArena(place)) < 0.01f;

    private Vector3 KeptInArena(Vector3 place) => Vector3.Clamp(place, -_game.Arena.Size / 2, _game.Arena.Size / 2);

    private Vector3 Choose()
    {
        Glance();

        // The new choice takes effect only at the next glance, so it is judged from where the held
        // direction will have brought the hero by then.
        var start = KeptInArena(Hero.Place + _held * (Hero.moveSpeed * reaction));
        var (goal, eagerness) = Goal();
        var best = (Cost: float.PositiveInfinity, Direction: Vector3.Zero);

        // Options 0 to 7 are directions 45 degrees apart, and 8 is standing still. As only a lower
        // cost replaces the best, standing still must beat the others outright.
        for (var option = 0; option <= 8; option++)
        {
            var direction = option == 8 ? Vector3.Zero : Angles.Direction(option * 45);
            var next = KeptInArena(start + direction * (Hero.moveSpeed * reaction));
            // Dividing by reaction offsets the length of the step: a full step straight to the
            // goal saves eagerness * moveSpeed, however quick the player is.
            var cost = Danger(start, direction) + eagerness * Vector3.Distance(next, goal) / reaction;

            if (cost < best.Cost)
                best = (cost, direction);
        }

        return best.Direction;
    }

    private void Glance()
    {
        var monsters = _game.monsterManager.monsterList;

        _threats.Clear();

        for (var index = 0; index < monsters.Count; index++)
        {
            var monster = monsters[index];

            if (monster.isDie || !_game.Camera.Sees(monster.Place))
                continue;

            var miss = Luck.InsideCircle() * slip;
            // The ranking looks one reaction ahead, so a fast monster can push a nearer but slower
            // one out of the few that are kept.
            var soon = Vector3.Distance(monster.Place + monster.Velocity * reaction, Hero.Place);

            _threats.Add((monster.Place + new Vector3(miss.X, 0, miss.Y), monster.Velocity, monster.isHomingRocket, soon));
        }

        _threats.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));

        if (_threats.Count > watched)
            _threats.RemoveRange(watched, _threats.Count - watched);
    }

    private (Vector3 Place, float Eagerness) Goal()
    {
        var items = _game.nomalItemList.Live;

        for (var index = 0; index < items.Count; index++)
        {
            var place = items[index].Object.Position;
            var isWanted = items[index].itemType != TTItemType.Shield || !Hero.shield.ActiveSelf;

            // The first item that fits is taken, not the nearest. A mission object halves the
            // detour allowed, from 6 units to 3.
            if (isWanted && IsInArena(place) && Vector3.Distance(place, Hero.Place) < (_game.itemSpawner.currentItem == null ? 6 : 3))
                return (place, 0.1f);
        }

        // The order of the arms matters: a boat out of the camera's view falls through to the
        // general case and is approached without leading its movement.
        return _game.itemSpawner.currentItem switch
        {
            CTTMonster hulk => (Behind(hulk.Place), 0.3f),
            CTTItemMovement boat when _game.Camera.Sees(boat.Object.Position) => (boat.Object.Position + boat.Velocity * 0.6f, 0.2f),
            { } other => (other.Object.Position, 0.2f),
            null => (Vector3.Zero, 0.02f),
        };
    }

    /// <summary>The place from which the hulk stands in the way of the nearest rocket.</summary>
    private Vector3 Behind(Vector3 hulk)
    {
        // The list is sorted by distance, so the first rocket is the nearest. With it at X 0 and
        // the hulk at X 3, the hero should stand at X 4.6.
        foreach (var threat in _threats)
        {
            if (threat.IsRocket)
                return hulk + (hulk - threat.Place).Normalized() * 1.6f;
        }

        return hulk;
    }

    /// <summary>
    /// Follows hero and threats over the next 0.8 s in eight steps. Each threat adds only its worst
    /// moment, so one that lingers does not outweigh several others.
    /// </summary>
    private float Danger(Vector3 start, Vector3 direction)
    {
        var danger = 0f;

        foreach (var threat in _threats)
        {
            var worst = 0f;

            for (var look = 1; look <= Looks; look++)
            {
                var seconds = Foresight * look / Looks;
                var own = KeptInArena(start + direction * (Hero.moveSpeed * seconds));
                // The threats are moved on by reaction as well, because start already lies that
                // far ahead.
                var depth = Math.Max(SafeDistance - Vector3.Distance(own, threat.Place + threat.Velocity * (reaction + seconds)), 0);

                // A gap of 0.7 has depth 1: after 0.1 s it costs 1 / 0.4 = 2.5, after 0.8 s only
                // about 0.9. From 1.7 units on, a threat costs nothing.
                worst = Math.Max(worst, depth * depth * depth / (0.3f + seconds));
            }

            danger += worst;
        }

        return danger;
    }
}
