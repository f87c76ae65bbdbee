namespace Kav.Framework;

/// <summary>Waits of some seconds. They make no garbage, so there is nothing to keep between calls.</summary>
public static class YieldCache
{
    public static Wait Get(ILifetime owner, float seconds) => EngineYield.Seconds(owner, seconds);

    public static Wait GetR(ILifetime owner, float seconds) => EngineYield.RealSeconds(owner, seconds);
}
