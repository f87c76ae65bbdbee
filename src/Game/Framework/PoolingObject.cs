namespace Kav.Framework;

/// <summary>Marks an object as the pool's, and can hand it back by itself after a time.</summary>
public sealed class PoolingObject : Component
{
    private float runningTime;

    public string address { get; init; } = "";

    public PoolingType poolingType { get; init; }

    /// <summary>Whether it returns itself after <see cref="Time"/> seconds of scaled time.</summary>
    public bool isAutoDestroy { get; set; }

    public float Time { get; set; } = 1000;

    /// <summary>Runs once, when the pool takes it back or destroys it.</summary>
    public Action<PoolingObject>? onDestroyOrReturnObject { get; set; }

    public void OnReturnObject() => PoolingManager.Instance.ReturnObject(this);

    /// <summary>Has it return itself, as if it had been out for so many seconds already.</summary>
    public void ReserveDestory(float duration) => (runningTime, isAutoDestroy) = (duration, true);

    internal void NotifyGone()
    {
        var callback = onDestroyOrReturnObject;
        onDestroyOrReturnObject = null;
        callback?.Invoke(this);
    }

    protected override void OnEnabled() => runningTime = 0;

    protected override void OnUpdate()
    {
        if (isAutoDestroy && (runningTime += Engine.Loop.Time.Delta) >= Time)
            OnReturnObject();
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
