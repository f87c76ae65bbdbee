namespace Kav.Minigames.Bricks;

// What comes onto the field beside the bricks: the items that they drop, and the boss with its bullets.
public sealed partial class Spawn
{
    private const float FallSeconds = 1;

    private ItemDropData _itemDropData = null!;
    private float[] _shares = [];

    public Flock<Item> Items { get; private set; } = null!;

    public Flock<Bullet> Bullets { get; private set; } = null!;

    public Boss? Boss { get; private set; }

    public bool IsBossAlive { get; private set; }

    public static Vector3 GetBossStartPosition() => new(1.7f, 3.71f, 0);

    public void SetItemDropData(ItemDropData itemDropData) => (_itemDropData, _shares) = (itemDropData, itemDropData.Shares());

    public bool CheckDropItem() => Roll() <= _itemDropData.DropProb;

    /// <summary>Draws the number of an item, from 1; 0 where the shares leave room for nothing.</summary>
    public int PickItemIndex()
    {
        var left = Roll();

        for (var index = 0; index < _shares.Length; index++)
        {
            if ((left -= _shares[index]) <= 0)
                return index + 1;
        }

        return 0;
    }

    public void CreateItem(Vector3 targetPosition, ItemInfo itemInfo)
    {
        if (CheckDropItem() && itemInfo.GetData(PickItemIndex(), isClone: false) is { } data)
            Items.Take(targetPosition).PlaySkill(data);
    }

    public void CreateBoss(BossData bossData, BossPatternInfo patternInfo)
    {
        var carrier = new SceneObject(nameof(Boss), game.Object) { Position = Object.ToWorld(GetBossStartPosition()) };

        (Boss, IsBossAlive) = (carrier.Add(new BossFactory(game).Get(bossData.Index, bossData)), true);
        Boss.MakePatterns(patternInfo);
        PrintScoreInfo(Boss.KillPoints, Boss.CollisionPoints * Boss.Hardness);
    }

    /// <param name="isAnim">Whether it is beaten and falls for a second first, or else just goes.</param>
    public void RemoveBoss(bool isAnim)
    {
        if (!IsBossAlive)
            return;

        IsBossAlive = false;

        if (isAnim)
        {
            CLogger.Log("Remove Boss Anim!");
            Boss!.PlayEmotion("fear");
            WaitForDestroy(FallSeconds).Forget();
            return;
        }

        CLogger.Log("Just Remove Boss");
        game.Effects.Dust(Boss!.Object.Position, count: 12, size: 3);
        DestroyBoss();
    }

    /// <summary>The round is decided: nothing falls any more, and the boss stops working.</summary>
    internal void StandDown()
    {
        foreach (var thing in Items.Live.Concat<FallingThing>(Bullets.Live))
            game.Effects.Dust(thing.Object.Position);

        Items.ReturnAll();
        Bullets.ReturnAll();
        Boss?.Enabled = false;
    }

    private void PrintScoreInfo(int killing, int hitting)
    {
        CLogger.Log("Killing score is {0:#,###}", killing);
        CLogger.Log("Hitting score is {0:#,###}", hitting);
        CLogger.Log("Total score is {0:#,###}", _totalScore += killing + hitting);
    }

    private static float Roll() => Dice.Rules.Range(1f, 100f);

    private async Task WaitForDestroy(float waitingTime)
    {
        await this.DelaySeconds(waitingTime, Clock.Scaled);
        DestroyBoss();
    }

    private void DestroyBoss()
    {
        Boss!.Object.Destroy();
        Boss = null;
    }
}
