namespace Kav.Framework;

/// <summary>Keeps idle objects by their address, across scenes, so that they need not be built again.</summary>
public sealed partial class PoolingManager : CMonoSingleton<PoolingManager>
{
    private readonly Dictionary<string, ObjectPool<PoolingObject>> dicObjectPooling = new(StringComparer.OrdinalIgnoreCase);

    public bool HasPoolObject(string address) => dicObjectPooling.TryGetValue(address, out var pool) && pool.HasWaiting;

    /// <summary>An idle object of that address, or else a new one, under the parent at its origin and still inactive.</summary>
    /// <param name="build">Makes one, inactive. The first that is given for an address serves for all.</param>
    public PoolingObject Take(string address, PoolingType type, SceneObject? parent, Func<SceneObject> build)
    {
        if (!dicObjectPooling.TryGetValue(address, out var pool))
            dicObjectPooling[address] = pool = new(() => build().Add(new PoolingObject { address = address, poolingType = type }));

        var taken = pool.Take();
        taken.Object.MoveToScene(SceneManager.Current.Active);
        taken.Object.SetParent(parent);
        taken.Object.ResetPlacement();
        return taken;
    }

    /// <summary>A pooled copy of a template; null if there is no such template.</summary>
    public PoolingObject? LoadAssetObject(string address, SceneObject? parent, PoolingType eType, bool isActiveStart = true)
    {
        if (!Template.Exists(address))
        {
            Log.Error($"LoadAsset Error >> Address :{address}");
            return null;
        }

        var taken = Take(address, eType, parent, () => Template.Instantiate(address, active: false));
        taken.Object.SetActive(isActiveStart);
        return taken;
    }

    /// <summary>Like <see cref="LoadAssetObject"/>, for the caller to fill and activate.</summary>
    public PoolingObject? LoadUiObject(PoolingType eType, string address, SceneObject parent, Vector2? anchoredPos = null)
    {
        var taken = LoadAssetObject(address, parent, eType, isActiveStart: false);

        if (anchoredPos is { } place && taken?.Object.Get<UiRect>() is { } rect)
            rect.AnchoredPosition = place;

        return taken;
    }

    /// <param name="delay">Seconds of scaled time.</param>
    public void ReturnObject(PoolingObject? po, float delay = 0)
    {
        if (po == null)
            return;

        if (delay > 0)
        {
            ReturnLater(po, delay).Forget();
            return;
        }

        po.NotifyGone();
        ReturnObjectWithoutNotify(po);
    }

    public void ReturnObjectWithoutNotify(PoolingObject po)
    {
        // One that outlived its pool has nowhere to wait.
        if (!dicObjectPooling.TryGetValue(po.address, out var pool))
            po.Object.Destroy();
        else if (pool.Return(po))
            po.Object.SetParent(Object);
    }

    /// <summary>Destroys all that is idle.</summary>
    public void ClearPooling()
    {
        foreach (var pool in dicObjectPooling.Values)
            pool.Clear();

        dicObjectPooling.Clear();
    }

    private async Task ReturnLater(PoolingObject po, float delay)
    {
        await po.DelaySeconds(delay, Clock.Scaled);
        ReturnObject(po);
    }
}
