namespace Kav.Minigames.Shooter;

/// <summary>Something that floats until the hero takes it: a monster's drop, which has its effect at once, or a treasure.</summary>
public sealed class CTTItem(CTTMain game, Flock<CTTItem> flock) : Component
{
    private FloatLook itemIdle = null!;

    public TTItemType itemType { get; private set; }

    /// <summary>Whether it has been taken.</summary>
    public bool isMove { get; private set; }

    public void Init(TTItemType type, FloatTemplate template)
    {
        (itemType, isMove) = (type, false);
        itemIdle.Show(template);
    }

    /// <summary>Takes it. A second call does nothing.</summary>
    public void StartMoveToHero()
    {
        if (isMove)
            return;

        isMove = true;
        itemIdle.FlyToHero();
        CheckItem();
    }

    protected override void OnCreated() => itemIdle = Object.Add(new FloatLook(game) { Arrived = () => flock.Return(this) });

    // A treasure's point comes from the spawner.
    private void CheckItem()
    {
        if (itemType == TTItemType.Bomb)
            game.UseBomb();
        else if (itemType == TTItemType.Shield)
            game.GetShield();
        else if (itemType == TTItemType.SpeedUp)
            game.GetSpeedUp();
    }
}
