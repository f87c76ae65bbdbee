namespace Kav.Framework;

/// <summary>Waits of some seconds. They make no garbage, so there is nothing to keep between calls.</summary>
public static partial class YieldCache
{
    public static Wait Get(ILifetime owner, float seconds) => EngineYield.Seconds(owner, seconds);
}
