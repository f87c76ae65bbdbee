using Engine.Animation;
using Engine.Assets.Pictures;
using Kav.Sound;

namespace Kav.Features.EventBoard;

// Building a wall with its tablet, and breaking its stones.
public sealed partial class ScannerEventGame
{
    private const float FoundScale = 0.35f;
    private const int EffectMilliseconds = 1000;

    private static readonly Vector2 blockSize = new(100);
    private static readonly Vector2 Downwards = new(1, -1);

    private readonly Dictionary<int, UiRect> _slots = [];

    private SceneObject board = null!;
    private SceneObject blockPrefab = null!;
    private SceneObject stm_Glint = null!;
    private SceneObject stm_Slot = null!;
    private Animator trs_Wall = null!;
    private UiRect sp_Aim = null!;
    private Image sp_Tablet = null!;
    private SceneObject trs_Found = null!;
    private Label txt_Board = null!;

    /// <summary>The middle of a cell, from the middle of the top left one.</summary>
    public Vector2 GetBlockPosition(int blockIndex) =>
        new Vector2(blockIndex % mapSize.Columns, blockIndex / mapSize.Columns) * blockSize * Downwards;

    public Vector2 GetJewelSize(int jewelIndex) => LookOfJewel(jewelIndex)?.Size ?? Vector2.Zero;

    public UiRect GetJewelDest(int collectPosition) => _slots[collectPosition];

    private static UiRect Put(SceneObject template, SceneObject parent, Vector2 place)
    {
        var rect = Template.Copy<UiRect>(template, parent);
        rect.AnchoredPosition = place;
        return rect;
    }

    private static void Scale(UiRect rect, float scale) => rect.Object.LocalScale = new Vector3(scale, scale, 1);

    private Picture? LookOfJewel(int kind) => gameData.jewelTexture.ElementAtOrDefault(kind - 1);

    private Vector2 MiddleOf(JewelPlacementData jewel) =>
        GetBlockPosition(jewel.blockIndex) + (GetJewelSize(jewel.jewelIndex) - blockSize) / 2 * Downwards;

    private void ShowWallNumber() => txt_Board.Text = Words.Of("EVENT_BOARD_NUMBER", stageNumber + 1);

    private void ClearBoard()
    {
        board.DestroyChildren();
        trs_Found.DestroyChildren();
        _slots.Clear();
    }

    // Blocks are made after the jewels, and so cover them.
    private void SetBoard()
    {
        CentreWall();
        SetStoneBoard();
        stageData.jewelPlacements.ForEach(CreateJewel);

        foreach (var (cell, state) in stageData.blockStates.Index().Where(cell => cell.Item >= StageData.FixedBlock))
        {
            var look = gameData.blockTexture.ElementAtOrDefault(state - 1);
            var block = CreatePiece($"Block_{cell}", look, GetBlockPosition(cell), blockSize);

            if (state == StageData.FixedBlock)
                continue;

            var stone = block.Object.Add<EventStone>();
            stone.IsBinding = true;
            (stone.Action, stone.Hovered) = (() => OnBlockClicked(block, cell).Forget(), isOver => Aim(block, isOver));
        }
    }

    // The grid has an odd number of columns, in whose middle no wall of an even width can stand by itself.
    private void CentreWall()
    {
        if (!Tables.ScannerEventStageTable.TryGetValue(out var wall, EventId, stageNumber + 1))
            return;

        var openCells = wall.block_location.Zip(wall.block).Where(cell => cell.Second == StageData.NoBlock).Select(cell => cell.First);
        var columns = Enumerable.Range(0, stageData.blockStates.Count).Except(openCells).Select(cell => cell % mapSize.Columns).ToList();

        board.Get<UiRect>()!.AnchoredPosition = new Vector2(mapSize.Columns - 1 - columns.Min() - columns.Max(), 0) / 2 * blockSize;
    }

    // The tablet's spots are named by the kind of their jewel. Events list the same jewels in different orders.
    private void SetStoneBoard()
    {
        sp_Tablet.Show($"dig/tablet/{stageNumber + 1}");
        var tablet = sp_Tablet.Picture!;
        var free = tablet.Spots.OrderBy(spot => spot.Key, StringComparer.Ordinal).ToList();

        foreach (var jewel in stageData.jewelPlacements)
        {
            var index = Math.Max(free.FindIndex(spot => spot.Key.TrimEnd('b') == $"{jewel.jewelIndex}"), 0);
            var place = free.Count > 0 ? (free[index].Value - tablet.Size / 2) * Downwards : Vector2.Zero;

            if (free.Count > 0)
                free.RemoveAt(index);

            _slots[jewel.collectPosition] = Put(stm_Slot, trs_Found, place / trs_Found.LocalScale.X);
        }
    }

    private void CreateJewel(JewelPlacementData jewel)
    {
        var kind = jewel.jewelIndex;
        var piece = CreatePiece($"Jewel_{kind}", LookOfJewel(kind), MiddleOf(jewel), GetJewelSize(kind));
        gameData.SetJewelObjectInstanced(stageNumber, jewel.blockIndex, piece);

        if (jewel.isCollected)
            SetInto(GetJewelDest(jewel.collectPosition), piece, FoundScale);
    }

    private UiRect CreatePiece(string name, Picture? look, Vector2 place, Vector2 size)
    {
        var piece = Put(blockPrefab, board, place);
        (piece.Object.Name, piece.Object.Get<Image>()!.Picture, piece.Size) = (name, look, size);
        return piece;
    }

    private static void SetInto(UiRect slot, UiRect jewel, float scale)
    {
        jewel.Object.SetParent(slot.Object);
        jewel.Object.SetAsFirstSibling();
        jewel.AnchoredPosition = Vector2.Zero;
        Scale(jewel, scale);
    }

    private void Aim(UiRect block, bool isOver)
    {
        sp_Aim.Object.SetActive(isOver && isBlockClickable && gameData.laserCount > 0);

        if (!sp_Aim.Object.ActiveSelf)
            return;

        Place(sp_Aim, block.CanvasBounds.Centre);
        trs_Laser.TurnTo(block.CanvasBounds.Centre);
    }

    private void Break(UiRect block)
    {
        ShowEffect(gameData.blockBreakEffectPrefab, block.AnchoredPosition).Forget();
        block.Object.Destroy();
    }

    private void GlintOverJewel(int cell)
    {
        var place = GetBlockPosition(cell);

        if (!stageData.jewelPlacements.Exists(jewel => Area.Around(MiddleOf(jewel), GetJewelSize(jewel.jewelIndex)).Contains(place)))
            return;

        ShowEffect(stm_Glint, place).Forget();
        trs_Laser.Cheer(isGreat: false);
        Sounds.Play("gem.match.1");
    }

    private async Task ShowEffect(SceneObject template, Vector2 place)
    {
        var effect = Put(template, board, place).Object;
        await effect.Delay(EffectMilliseconds, Clock.Unscaled);
        effect.Destroy();
    }

    private async Task DestroyRemainBlock()
    {
        foreach (var (order, stone) in board.AllInChildren<EventStone>().Index())
        {
            Break(stone.Rect);
            Sounds.PlayInRun("brick.break", order / 3);
            await this.Delay(100, Clock.Scaled);
        }
    }
}

/// <summary>A stone of the event's wall, which tells when the pointer comes and goes.</summary>
public sealed class EventStone : Button
{
    public Action<bool>? Hovered { get; set; }

    public override void OnHover(bool inside)
    {
        base.OnHover(inside);
        Hovered?.Invoke(inside);
    }
}
