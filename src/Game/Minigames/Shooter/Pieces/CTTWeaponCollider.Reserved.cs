namespace Kav.Minigames.Shooter;

// For a shot with a life of its own. The hero's gun fires none.
public sealed partial class CTTWeaponCollider
{
    /// <summary>The hits that it was meant to last for. It always ends with its first.</summary>
    public int destroyHitCount { get; private set; }

    /// <param name="power">Of no effect: a hit is a hit.</param>
    /// <param name="destroyTime">Seconds from its launch to its end; 0 leaves them as they are.</param>
    public void SetData(float power, int destroyHitCount, float destroyTime)
    {
        this.destroyHitCount = destroyHitCount;

        if (destroyTime > 0)
            this.destroyTime = destroyTime;
    }
}
