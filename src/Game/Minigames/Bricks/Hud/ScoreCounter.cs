namespace Kav.Minigames.Bricks;

/// <param name="Index">The kind of brick, or the boss, that gave them.</param>
public readonly record struct PointsData(int Points, int Index);

/// <summary>Counts points up on its label, one batch after the other.</summary>
public sealed class ScoreCounter : Component
{
    private const float BatchSeconds = 0.3f;
    private const float HurriedSeconds = 0.06f;

    private readonly Queue<PointsData> _queue = new(128);
    private int _from;
    private int _shown;
    private float _progress = 1;

    /// <summary>Tells the score as it is shown.</summary>
    public event Action<int>? OnUpdateMissionGaugeEvent;

    /// <summary>With the batch that is being counted, and without those that wait.</summary>
    public int Score { get; private set; }

    public bool IsWorking => IsUnitTasking || _queue.Count > 0;

    public bool IsUnitTasking => _progress < 1;

    /// <summary>Whether it counts up faster, as at the end of a round, when the player has nothing else to watch.</summary>
    public bool IsInAHurry { get; set; }

    public void AddScoreData(PointsData points) => _queue.Enqueue(points);

    public void ResetScore(int score = 0)
    {
        ResetCounter();
        Show(Score = score);
    }

    public void ResetCounter()
    {
        _queue.Clear();
        _progress = 1;
    }

    protected override void OnUpdate()
    {
        if (!IsUnitTasking)
        {
            if (!_queue.TryDequeue(out var next))
                return;

            (_from, _progress) = (Score, 0);
            Score += next.Points;
            this.PlayHit();
        }

        _progress += Time.Delta / (IsInAHurry ? HurriedSeconds : BatchSeconds);

        if ((int)MathF.Round(float.Lerp(_from, Score, Ease.OutQuad.At(_progress))) is var counted && counted != _shown)
            Show(counted);
    }

    private void Show(int score)
    {
        Object.Get<Label>()!.SetAmount(_shown = score);
        OnUpdateMissionGaugeEvent?.Invoke(score);
    }
}
