using System.Text;
using Engine.Animation;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.EventBoard;

/// <summary>The board of the scanner event: each shot breaks a stone, freed jewels fill a tablet, and a full tablet pays fuel.</summary>
public sealed partial class ScannerEventGame : UiComponent
{
    public readonly (int Columns, int Rows) mapSize = (7, 6);

    public ScannerEventGameData gameData = new();

    private Label laserCountText = null!;
    private SceneObject allClearText = null!;
    private Animator stoneMachine = null!;
    private EventLaser trs_Laser = null!;
    private Label txt_Time = null!;

    private int stageNumber;
    private bool isBlockClickable;
    private bool isAllClear;
    private bool _isOver;

    private static UiManager Ui => UiManager.Instance;

    private int EventId => gameData.isTest ? Tables.ScannerEventTable.Keys.First() : CUserInfo.Instance.scannerEventId;

    private StageData stageData => gameData.stageDataList[stageNumber];

    private Panel_MainHud? Hud => gameData.isTest ? null : Ui?.GetMainHud();

    /// <summary>Shows the walls as the server has them. False if it did not answer; the player has then been told.</summary>
    public async Task<bool> GetGameInfoAndInitBoard()
    {
        if (await this.Send(new CLoginEventGameProtocolParameter { event_id = EventId }) is not { } reply)
            return false;

        (gameData.stageDataList, gameData.laserCount) = ([.. reply.boards.Take(boxList.Count).Select(StageData.From)], reply.remain_point);
        InitBoard();
        return true;
    }

    public void InitBoard()
    {
        Ui.TouchEffectVisible(false);
        stageNumber = gameData.isTest ? gameData.stage - 1 : gameData.GetStage();
        isAllClear = stageNumber < 0;
        ClearBoard();

        if (isAllClear)
        {
            stageNumber = boxList.Count - 1;
            stoneMachine.Play("empty");
        }
        else
        {
            SetBoard();
        }

        ShowWallNumber();
        UpdataLaserCount();
        InitBoxes();
    }

    public void StartGame() => isBlockClickable = true;

    public void UpdataLaserCount()
    {
        laserCountText.SetNumber(gameData.laserCount);
        trs_Laser.IsCharged = gameData.laserCount > 0;
    }

    /// <summary>Shows the time that is left, and says so when it is up. The board stays open, so no shot or box is lost to it.</summary>
    public async Task CountDownTo(DateTimeOffset end)
    {
        txt_Time.Object.SetActive(true);
        var words = CompositeFormat.Parse(Words.Of("SCAN_EVENT_ENDS_IN"));

        while (end - Time.UtcNow is { Ticks: > 0 } left)
        {
            ShowTimeLeft(words, left);
            await this.DelaySeconds(1, Clock.Unscaled);
        }

        _isOver = true;
        (txt_Time.Text, txt_Time.Color) = (Words.Of("EVENT_BOARD_OVER"), Theme.Current.Color("warn"));
        await UntilUndisturbed();

        if (!isAllClear && gameData.laserCount > 0)
            Ui.DisplayDialog(txt_Time.Text, Words.Of("EVENT_BOARD_OVER_TEXT"), MessageBoxInfo.UsualSize, Words.Of("COMMON_OK_TEXT"));
    }

    /// <summary>One shot with all that follows from it. Input is locked until the next one can be fired.</summary>
    public async Task OnBlockClicked(UiRect block, int blockIndex)
    {
        if (gameData.laserCount < 1)
        {
            trs_Laser.Refuse();
            Ui.ToastMessageOnceInDuration(Words.Of(_isOver ? "EVENT_BOARD_OVER_EMPTY" : "SYSMSG_EVENT_NO_ENERGY"));
            return;
        }

        if (!isBlockClickable)
            return;

        using var busy = EventSystemScope.Lock();
        isBlockClickable = false;

        try
        {
            Shoot(block);
            await Uncover(blockIndex);
        }
        finally
        {
            isBlockClickable = true;
            Hud?.EnableButton(true);
        }
    }

    public bool CheckAllJewelsCollected() => stageData.jewelPlacements.TrueForAll(jewel => jewel.isCollected);

    // When the game quits, the UI manager may have gone first.
    protected override void OnDestroyed() => Ui?.TouchEffectVisible(true);

    private Wait UntilUndisturbed() => this.Until(() => !EventSystemManager.IsLock && !Ui.HasOpenPopups);

    private void ShowTimeLeft(CompositeFormat words, TimeSpan left)
    {
        Span<char> text = stackalloc char[64];
        text.TryWrite(null, words, out var length, (int)left.TotalHours, left.Minutes, left.Seconds);
        txt_Time.SetText(text[..length]);
    }

    private void Shoot(UiRect block)
    {
        gameData.laserCount--;
        UpdataLaserCount();
        trs_Laser.Fire(block.CanvasBounds.Centre);
        trs_Wall.Play("hit", 0);
        sp_Aim.Object.SetActive(false);
        Sounds.Play("brick.break");
        Break(block);
    }

    private async Task Uncover(int blockIndex)
    {
        if ((gameData.isTest ? MarkWithoutServer(blockIndex) : await SendMark(blockIndex)) is not { } slot)
        {
            // Nobody knows whether the shot has counted, so the wall is built anew from the server's.
            if (CGameNetwork.Instance.IsEndingSession || await GetGameInfoAndInitBoard())
                return;

            ScannerEventScene.GoBack();
            return;
        }

        gameData.ClearBlock(stageNumber, blockIndex);

        if (gameData.FindJewelPlacementByCollectPosition(stageNumber, slot) is not { collectPosition: >= 0, isCollected: false } jewel)
        {
            GlintOverJewel(blockIndex);
            return;
        }

        jewel.isCollected = true;
        Hud?.EnableButton(false);
        await FlyToSlot(jewel.jewelObjectInstanced!, GetJewelDest(slot));

        if (CheckAllJewelsCollected())
            await SetNextStage();
    }

    /// <summary>The slot of the jewel that the shot has freed, -1 for none, and null if the server did not take the shot.</summary>
    private async Task<int?> SendMark(int blockIndex)
    {
        if (await this.Send(new CMarkEventGameProtocolParameter { board_id = stageNumber + 1, position = blockIndex }) is not { } reply
            || reply.blocks.Length != stageData.blockStates.Count)
            return null;

        (stageData.blockStates, stageData.isCompleted) = ([.. reply.blocks], reply.is_completed);
        return reply.collected_idx - 1;
    }

    private int MarkWithoutServer(int blockIndex) =>
        gameData.FindJewelPlacementByBlockIndexList(stageNumber, blockIndex) is { } jewel
        && jewel.blockIndexList.TrueForAll(cell => cell == blockIndex || stageData.blockStates[cell] == StageData.NoBlock)
            ? jewel.collectPosition
            : JewelPlacementData.NoSlot;
}
