namespace Kav.Minigames.Bricks;

// Columns and calls that serve whoever edits the sheets and scenes. Play has no use for them.
public sealed partial class MissionData
{
    public string BronzeItemName { get; set; } = "";

    public int BronzeItemIndex { get; set; }

    public string SilverItemName { get; set; } = "";

    public int SilverItemIndex { get; set; }

    public string GoldItemName { get; set; } = "";

    public int GoldItemIndex { get; set; }
}

public sealed partial class ItemDropData
{
    public int Mission => StageCode / 100;

    public int Stage => StageCode % 100;
}

public abstract partial class Sheet<TRow>
{
    public void InitDataList() => ClearDataList();
}

public sealed partial class Spawn
{
    private const float SelfDestroySeconds = 0.3f;

    /// <summary>Lets a brick go by itself after a moment.</summary>
    public async Task OnSelfDestroy(Block block)
    {
        await this.DelaySeconds(SelfDestroySeconds, Clock.Scaled);
        block.DestroySelf();
    }
}
