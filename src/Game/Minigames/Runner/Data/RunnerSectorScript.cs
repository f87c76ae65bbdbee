using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>
/// Turns one written sector, such as "shards 6 arc, gap 16 2 leap timer", into placed elements. Coins are laid on the true path of a
/// jump at the speed at which that sector is run. The words are explained at the head of runner_stages.yaml.
/// </summary>
/// <param name="heroX">The world x at which the character runs, and at which the boss's attacks meet it.</param>
public sealed class RunnerSectorScript(RunnerSetup setup, RunnerCommonData common, int phase, float heroX)
{
    private const float CoinHeight = 90;
    private const float DeadlineDepth = 2000;
    private const int CoinsAtDanger = 5;

    private readonly List<RunnerElementData> _elements = [];
    private readonly List<RunnerTrail> _trails = [];
    private readonly HashSet<int> _gaps = [];
    private Queue<string> _words = [];
    private int _length = 24;
    private int _links;

    /// <summary>How fast the runner is in this sector, in world units a second.</summary>
    private float Speed => common.runSpeed * common.phaseRunSpeedMultiple[phase] * UnitSize;

    /// <summary>How far before a trigger the character stands when it touches it.</summary>
    private float Reach => setup.Hero.Body.Width / 2;

    /// <exception cref="FormatException">A word is unknown, missing or left over.</exception>
    public RunnerSectorData Read(string line, string roadKind)
    {
        foreach (var entry in line.Split(',', StringSplitOptions.TrimEntries))
        {
            _words = new(entry.Split(' '));
            ReadEntry(Word());

            if (_words.Count > 0)
                throw new FormatException($"'{_words.Peek()}' makes no sense in '{entry}'.");
        }

        LayTiles(roadKind, from: 0, _length, height: 0, hasRoad: tile => !_gaps.Contains(tile));

        // Under the whole sector, since a jump out of a gap can carry the character far along beneath the road.
        _elements.Add(new(RunnerMapDeadline.Template, E_MapElementType.Deadline, new Vector3(0, setup.Road.Deadline, 0))
        {
            offset = new Vector2(_length * UnitSize / 2, -DeadlineDepth / 2),
            size = new Vector2(_length * UnitSize, DeadlineDepth),
        });

        return new RunnerSectorData(_elements, _length) { Trails = _trails };
    }

    private void ReadEntry(string word)
    {
        var tile = Number() ?? throw new FormatException($"'{word}' needs a tile.");
        var x = tile * UnitSize;

        if (word == "long")
            _length = (int)tile;
        else if (word == "gap")
            ReadGap((int)tile, Count());
        else if (word == "ledge")
            ReadLedge((int)tile, Count(), Height());
        else if (word == "lamp")
            ReadMilestone(x, Word());
        else if (word == "row")
            LayRow(x, Count(), Height());
        else if (word is "arc" or "leap")
            LayJump(x, Height(), isDouble: word == "leap");
        else if (setup.Obstacles.TryGetValue(word, out var obstacle))
            ReadObstacle(obstacle, x);
        else if (Enum.TryParse<E_BossSkillType>(word, ignoreCase: true, out var attack))
            ReadAttack(attack, x);
        else
            LayFind(word, new Vector2(x, Height()));
    }

    private void ReadGap(int from, int tiles)
    {
        _gaps.UnionWith(Enumerable.Range(from, tiles));
        ReadTrail((from + tiles / 2f) * UnitSize);
    }

    private void ReadLedge(int from, int tiles, float height) =>
        LayTiles("ledge", from, tiles, height, hasRoad: tile => tile >= from && tile < from + tiles);

    private void ReadMilestone(float x, string name) => _elements.Add(new(
        setup.Milestones.Contains(name) ? name : throw new FormatException($"There is no milestone {name}."),
        E_MapElementType.Trigger, new Vector3(x, 0, 0)));

    private void ReadObstacle(RunnerMapObstacleData obstacle, float x)
    {
        var (link, lead) = (obstacle.Lead > 0 ? ++_links : 0, obstacle.Lead * UnitSize);
        var rolls = obstacle.isRush || obstacle.IsMover ? obstacle.speed * UnitSize : 0;

        _elements.Add(
            new(obstacle.Name, E_MapElementType.Obstacle, new(x, Number() * UnitSize ?? obstacle.From, 0)) { connectIndex = link });

        if (link > 0)
            _elements.Add(new(RunnerMapTrigger.Template, E_MapElementType.Trigger, new Vector3(x - lead, 0, 0)) { connectIndex = link });

        ReadTrail(x - rolls * (lead + Reach - Speed * obstacle.delay) / (Speed + rolls));
    }

    private void ReadAttack(E_BossSkillType type, float x)
    {
        var attack = setup.Smother.Attacks[type];
        var y = Word() switch { "low" => attack.Low, "high" => attack.High, _ => throw new FormatException("An attack is low or high.") };
        var skill = new RunnerBossSkillData(type, Number() ?? 0, attack.Duration, new(attack.From, y, 0), new(attack.To, y, 0));
        var trigger = _elements.Find(entry => entry.type == E_MapElementType.TriggerBoss && entry.position.X == x);
        var flight = type == E_BossSkillType.Laser
            ? attack.Duration / 2 : attack.Duration * (attack.From - heroX) / (attack.From - attack.To);

        if (trigger is null)
            _elements.Add(trigger = new(RunnerMapTriggerBoss.Template, E_MapElementType.TriggerBoss, new Vector3(x, 0, 0)));

        trigger.bossSkillData.Add(skill);
        ReadTrail(x - Reach + Speed * (skill.delay + attack.WindUp + flight));
    }

    /// <summary>Reads the coins, if any, that show the way past a danger which is met there.</summary>
    private void ReadTrail(float x)
    {
        if (!_words.TryPeek(out var word) || word is not ("row" or "arc" or "leap"))
            return;

        if (Word() != "row")
        {
            LayJump(x, height: 0, isDouble: word == "leap");
            return;
        }

        _trails.Add(new RunnerTrail(RunnerMove.Slide, x));
        LayRow(x - CoinsAtDanger / 2 * UnitSize / 2, CoinsAtDanger, height: 0);
    }

    private void LayRow(float x, int count, float height) => LayCoins(count, coin => new Vector2(x + coin * UnitSize / 2, height));

    private void LayJump(float top, float height, bool isDouble)
    {
        var (count, first, apart) = isDouble ? (7, -0.52f, 0.13f) : (5, -0.24f, 0.12f);
        var second = isDouble ? RunnerTrail.SecondJumpSeconds : 0;

        _trails.Add(new RunnerTrail(isDouble ? RunnerMove.DoubleJump : RunnerMove.Jump, top));
        LayCoins(count, coin =>
        {
            var fromTop = first + coin * apart;
            var time = second + common.RiseSeconds + fromTop;

            return new Vector2(
                top + fromTop * Speed, height + common.JumpHeight(Math.Min(time, second)) + common.JumpHeight(Math.Max(time - second, 0)));
        });
    }

    /// <param name="feetAt">Where the character's feet are at each coin.</param>
    private void LayCoins(int count, Func<int, Vector2> feetAt)
    {
        var middle = _words.Count > 0 ? Word() : "coin";

        for (var coin = 0; coin < count; coin++)
            LayFind(coin == count / 2 ? middle : "coin", feetAt(coin) + new Vector2(0, CoinHeight));
    }

    private void LayFind(string word, Vector2 place)
    {
        var find = setup.Finds.GetValueOrDefault(word) ?? throw new FormatException($"A sector knows no word '{word}'.");

        _elements.Add(new(find.Name, find.coinValue > 0 ? E_MapElementType.Coin : E_MapElementType.Item, new Vector3(place, 0)));
    }

    private void LayTiles(string kind, int from, int tiles, float height, Func<int, bool> hasRoad)
    {
        foreach (var tile in Enumerable.Range(from, tiles).Where(hasRoad))
            _elements.Add(RunnerMapRoad.EntryOf(kind, !hasRoad(tile - 1) ? 1 : !hasRoad(tile + 1) ? 6 : 2 + tile % 4, tile, height));
    }

    private string Word() => _words.TryDequeue(out var word) ? word : throw new FormatException("An entry of a sector ends too early.");

    private float? Number() => _words.TryPeek(out var word) && float.TryParse(word, out _) ? float.Parse(Word()) : null;

    private int Count() => int.Parse(Word());

    private float Height() => Number() * UnitSize ?? 0;
}
