namespace Kav.Battle.Scene;

/// <summary>Holds a pooled template on the field, and hands it back to the pool when its battle time is over or it is disposed.</summary>
public sealed class DisposablePO : CustomTimedBehaviour, IDisposable
{
    private PoolingObject? targetPO;
    private float destroyAfterTime;
    private float currentTime;

    /// <param name="resPath">The template's address. Without such a template the holder is empty.</param>
    /// <param name="poolingType">The kind of thing that it is.</param>
    /// <param name="destroyAfterTime">In seconds; 0 leaves the end to <see cref="Dispose"/>.</param>
    public static DisposablePO Create(string resPath, PoolingType poolingType, float destroyAfterTime)
    {
        var holder = new SceneObject("TMP").Add(new DisposablePO { destroyAfterTime = destroyAfterTime });
        holder.targetPO = PoolingManager.Instance.LoadAssetObject(resPath, holder.Object, poolingType);
        return holder;
    }

    public void Dispose()
    {
        PoolingManager.Instance.ReturnObject(targetPO);
        Object.Destroy();
    }

    protected override void OnTimeUpdate()
    {
        if (destroyAfterTime > 0 && (currentTime += Time.Delta) >= destroyAfterTime)
            Dispose();
    }
}
