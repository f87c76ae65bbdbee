namespace Kav.Minigames.Shooter;

/// <summary>Keeps one mission object in the arena, scores it when the hero gets there, and points the hero's arrow at it.</summary>
public sealed class CTTItemSpawner(CTTMain game) : Component
{
    private const int NearestPlace = 10;
    private const int FarthestPlace = 99;

    /// <summary>Most tries fall outside the arena, so a hundred would now and then all miss.</summary>
    private const int MostTries = 1000;

    private Flock<CTTItem> _treasures = null!;
    private Flock<CTTItemMovement> _rescueShips = null!;
    private Flock<CTTMonster> _evilShips = null!;
    private bool isGenerate;

    /// <summary>A <see cref="CTTItem"/>, a <see cref="CTTItemMovement"/> or a <see cref="CTTMonster"/>, by the mode.</summary>
    public Component? currentItem { get; private set; }

    private SceneObject directionArrow => game.heroMain.directionArrow;

    /// <summary>A random place in the arena, far enough from the hero; where there is none, the farthest corner.</summary>
    public static Vector3 FindPlace(Vector3 hero, Vector3 arenaSize, float heroDistance)
    {
        var half = arenaSize.Flat() / 2;

        for (var attempt = 0; attempt < MostTries; attempt++)
        {
            var (direction, distance) = (CTTItemMovement.GetRandomDirection(), Dice.Rules.Range(NearestPlace, FarthestPlace + 1));
            var place = hero + direction * distance;

            if (distance > heroDistance && Vector3.Clamp(place, -half, half) == place)
                return place;
        }

        Log.Error("Failed to generate");
        return Vector3.CopySign(half, -hero);
    }

    public void StartItemSpawner()
    {
        isGenerate = true;
        GenerateItem();
    }

    /// <summary>The ship dies like a shot monster. The next comes in the next step, so no second rocket scores on this one.</summary>
    public void SinkEvilShip(CTTMonster ship)
    {
        ship.Die(isAttack: true);
        _evilShips.Return(ship);
        currentItem = null;
    }

    public void Clear()
    {
        (isGenerate, currentItem) = (false, null);
        directionArrow.SetActive(false);
        _treasures.ReturnAll();
        _rescueShips.ReturnAll();
        _evilShips.ReturnAll();
    }

    protected override void OnCreated()
    {
        _treasures = new(game.itemParent, "Treasure", () => new CTTItem(game, _treasures));
        _rescueShips = new(game.itemParent, "RescueShip", () => new CTTItemMovement(game, _rescueShips));
        _evilShips = new(game.itemParent, "EvilShip", () => new CTTMonster(game, _evilShips));
    }

    protected override void OnFixedStep()
    {
        if (!isGenerate || game.isGameEnd)
            return;

        if (currentItem != null && Vector3.Distance(currentItem.Object.Position, game.heroMain.Place) < game.Values.Spawner.MinDistance)
            Reach();

        if (currentItem == null && !game.isGameEnd)
            GenerateItem();
    }

    protected override void OnLateUpdate() => UpdateArrowDirection();

    private void Reach()
    {
        if (currentItem is CTTItem treasure)
            treasure.StartMoveToHero();
        else if (currentItem is CTTItemMovement ship)
            ship.Rescue();
        else
            return;

        game.Effects.Point(currentItem.Object.Position);
        currentItem = null;
        game.AddScore(1);
    }

    private void GenerateItem()
    {
        var place = FindPlace(game.heroMain.Place, game.Arena.Size, game.Values.Spawner.HeroDistance);
        var templates = game.ttStageData.missionPrefab;

        switch (game.StageData.gameMode)
        {
            case TTGameMode.EVIL_SHIP:
                var evilShip = _evilShips.Take(place);

                (currentItem, evilShip.Object.Yaw) = (evilShip, Dice.Effects.Range(0f, 360f));
                evilShip.Init(templates.EvilShip, defaultHp: 1, MonsterKind.Normal);
                break;
            case TTGameMode.RESCUE_SHIP:
                var rescueShip = _rescueShips.Take(place);

                currentItem = rescueShip;
                rescueShip.StarMove(game.Arena);
                break;
            default:
                var treasure = _treasures.Take(place);

                currentItem = treasure;
                treasure.Init(TTItemType.Treasure, templates.Treasure);
                break;
        }
    }

    private void UpdateArrowDirection()
    {
        var way = currentItem != null && !game.isGameEnd ? currentItem.Object.Position - game.heroMain.Place : Vector3.Zero;

        directionArrow.SetActive(way.Length() > game.Values.Spawner.ItemHideDistance);
        directionArrow.Yaw = Angles.YawOf(way);
    }
}
