namespace Kav.Framework;

/// <summary>Marks an object as the pool's, and can hand it back by itself: after a time, or once its sparks have burnt out.</summary>
public sealed partial class PoolingObject : Component
{
    private const float AfterLastSpark = 0.1f;

    private float runningTime;

    public string address { get; init; } = "";

    public PoolingType poolingType { get; init; }

    /// <summary>Whether it returns itself after <see cref="Time"/> seconds of scaled time.</summary>
    public bool isAutoDestroy { get; set; }

    public float Time { get; set; } = 1000;

    /// <summary>Whether the steady streams of sparks below it burn out before it returns.</summary>
    public bool isSoftDestroy { get; set; }

    /// <summary>Whether it is on its way back, while the last sparks burn out.</summary>
    public bool isLateDestroy { get; private set; }

    /// <summary>Runs once, when the pool takes it back or destroys it.</summary>
    public Action<PoolingObject>? onDestroyOrReturnObject { get; set; }

    public void OnReturnObject()
    {
        if (!isSoftDestroy || !Object.ActiveInHierarchy)
            PoolingManager.Instance.ReturnObject(this);
        else if (!isLateDestroy)
            ReturnSoftly().Forget();
    }

    internal void NotifyGone()
    {
        var callback = onDestroyOrReturnObject;
        onDestroyOrReturnObject = null;
        callback?.Invoke(this);
    }

    protected override void OnEnabled() => (runningTime, isLateDestroy) = (0, false);

    protected override void OnUpdate()
    {
        if (isAutoDestroy && !isLateDestroy && (runningTime += Engine.Loop.Time.Delta) >= Time)
            OnReturnObject();
    }

    private async Task ReturnSoftly()
    {
        isLateDestroy = true;

        var streams = Object.AllInChildren<Burst>().Where(burst => burst.Loops).ToList();
        streams.ForEach(stream => stream.DieOut());
        await this.Until(() => !streams.Exists(stream => stream.IsPlaying));
        PoolingManager.Instance.ReturnObject(this, AfterLastSpark);
    }
}

/// <summary>The three kinds of unit have the numbers of their entity types.</summary>
public enum PoolingType
{
    None,
    Heroes,
    Personas,
    Monsters,
    Effects,
    OtherObject,
    UI,
    Max,
}
