namespace Kav.Minigames.Shooter;

/// <summary>Sends the present wave's monsters at the hero in batches, and lets each of them look for contact in every step.</summary>
public sealed class CTTMonsterManager(CTTMain game) : Component
{
    private const float WaveDelay = 0.1f;
    private const float NearestStart = 10;
    private const float FarthestStart = 13;

    private readonly Batch[] _batches = new Batch[MonsterKind.Count];
    private Flock<CTTMonster> _monsters = null!;

    /// <summary>The monsters in the order in which they came, with those that have died in the last seconds.</summary>
    public IReadOnlyList<CTTMonster> monsterList => _monsters.Live;

    /// <summary>How far the nearest living monster was from the hero in the last step.</summary>
    public float NearestDistance { get; private set; } = float.PositiveInfinity;

    public void Init() => OnWaveChanged();

    /// <summary>The wave before sends no more; those of its monsters that are out stay.</summary>
    public void OnWaveChanged() => Array.Fill(_batches, new Batch { Due = Moment.In(WaveDelay), IsFirst = true });

    /// <summary>Kills all monsters, without drops and without points.</summary>
    public void KillAllMonster()
    {
        for (var index = 0; index < monsterList.Count; index++)
            monsterList[index].Die(isAttack: false);
    }

    /// <summary>Puts one monster of the present wave on the sea. A rocket follows the hero; the others swim through the goal.</summary>
    public CTTMonster CreateMonster(int monsterIndex, Vector3 place, Vector3 goal)
    {
        var (monster, wave, template) = (_monsters.Take(place), game.WaveData, game.ttStageData.monsterPrefab[monsterIndex]);
        var speed = wave.monsterSpeed[monsterIndex];

        monster.Init(template, wave.monsterHp[monsterIndex], monsterIndex);

        if (template.Rocket is { } rocket)
        {
            game.PlaySound("snd_rocket_launch", place);
            monster.Rocket.Init(game.heroMain.Object, wave.destroyTime, rocket.Speed * speed, rocket.RotateSpeed);
        }
        else
        {
            monster.Velocity = (goal - place).Normalized() * CTTMain.SpeedAfterPush(speed * Dice.Rules.Range(0.9f, 1.1f), template.Mass);
        }

        return monster;
    }

    /// <summary>All monsters dive, and are gone.</summary>
    public void Clear()
    {
        for (var index = monsterList.Count - 1; index >= 0; index--)
            monsterList[index].Dive();

        NearestDistance = float.PositiveInfinity;
    }

    protected override void OnCreated() => _monsters = new(game.monsterParent, "Monster", () => new CTTMonster(game, _monsters));

    protected override void OnUpdate()
    {
        if (!game.IsPlaying || Time.Delta == 0)
            return;

        for (var kind = 0; kind < _batches.Length; kind++)
            SpawnMonsters(kind, ref _batches[kind]);
    }

    protected override void OnFixedStep()
    {
        if (game.isGameEnd)
        {
            Clear();
            return;
        }

        var hero = game.heroMain.Place;

        NearestDistance = float.PositiveInfinity;

        for (var index = monsterList.Count - 1; index >= 0 && !game.isGameEnd; index--)
            NearestDistance = Math.Min(NearestDistance, monsterList[index].CheckCollide(hero));
    }

    /// <summary>Sends one monster a frame while a batch lasts, on a ring around where the hero was when the batch began.</summary>
    private void SpawnMonsters(int kind, ref Batch batch)
    {
        if (batch.Left == 0)
        {
            if (!batch.Due.HasHappened || batch.Due.Age < 0)
                return;

            var (startCount, cooltime, amounts) = game.WaveData.BatchesOf(kind);
            var count = batch.IsFirst ? startCount : amounts;

            batch = new Batch { Left = count, Middle = game.heroMain.Place, Pause = amounts > 0 ? cooltime : 0 };
        }

        if (batch.Left > 0)
        {
            var way = Angles.Direction(Dice.Rules.Range(0f, 360f)) * Dice.Rules.Range(NearestStart, FarthestStart);

            CreateMonster(kind, batch.Middle + way, batch.Middle);
            batch.Left--;
        }

        if (batch is { Left: 0, Pause: > 0 })
            batch.Due = Moment.In(batch.Pause);
    }

    /// <summary>Where one kind stands in its wave: waiting for a batch that is due, in the middle of one, or done.</summary>
    private struct Batch
    {
        public Moment Due;
        public bool IsFirst;
        public int Left;
        public Vector3 Middle;
        public float Pause;
    }
}
