using Engine.Animation;
using Kav.Features.Lobby;
using Kav.Features.Scanner.Effects;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.EventBoard;

// The end of a wall: the press turns the full tablet into a box, the box pays its fuel, and the next wall is built.
public sealed partial class ScannerEventGame
{
    private const float NewBoxScale = 2.5f;
    private const float JumpSeconds = 0.7f;
    private const int FuelCounter = (int)HUD_RESOURCE_TYPE.FuelsWithTimer;

    private List<EventBox> boxList = null!;
    private Image fillImage = null!;
    private UiRect fuelIcon = null!;
    private UiRect fuelIconTestDest = null!;
    private Animator machineBox = null!;
    private Image sp_NewBox = null!;

    private float targetFillAmount => Math.Min((float)stageNumber / (boxList.Count - 1), 1);

    private void InitBoxes()
    {
        var row = Tables.ScannerEventTable[EventId];

        foreach (var (index, box) in boxList.Index())
        {
            box.ShowReward(row?.reward_qty[index + 1]);
            box.Play(index < stageNumber ? "open" : "close");
        }

        allClearText.SetActive(isAllClear);
        fillImage.Amount = targetFillAmount;
        SetBoxActive();
    }

    private void SetBoxActive() => boxList.ElementAtOrDefault(stageNumber)?.Play("close_shake");

    private async Task SetNextStage()
    {
        await this.DelaySeconds(1, Clock.Scaled);
        var breaking = DestroyRemainBlock();
        await this.DelaySeconds(1, Clock.Scaled);
        stoneMachine.Play("disappear");

        using (Sounds.Loop("fab.machine"))
            await this.DelaySeconds(0.8, Clock.Scaled);

        await this.DelaySeconds(0.2, Clock.Scaled);
        await MakeBox(boxList[stageNumber]);
        await SetNextBoard(breaking);
    }

    private async Task MakeBox(EventBox home)
    {
        var box = sp_NewBox.Rect;

        sp_NewBox.Picture = home.ClosedLook;
        box.Object.SetActive(true);
        Scale(box, NewBoxScale);
        Place(box, machineBox.Object.Get<UiRect>()!.CanvasBounds.Centre);
        machineBox.Object.SetActive(true);
        machineBox.Play("appear", 0);
        Sounds.Play("fab.steam");
        await this.DelaySeconds(1, Clock.Scaled);

        var (from, to) = (box.AnchoredPosition, box.PlaceOf(home.Rect.CanvasBounds.Centre));
        _ = Resize(box, 1, JumpSeconds);
        await this.Tween(0, 1, JumpSeconds, Clock.Scaled, Jump, Ease.OutQuint);

        box.Object.SetActive(false);
        machineBox.Object.SetActive(false);

        void Jump(float way) => box.AnchoredPosition = Vector2.Lerp(from, to, way) + new Vector2(0, ScanFlight.Unit * float.SinPi(way));
    }

    private async Task SetNextBoard(Task breaking)
    {
        var opened = boxList[stageNumber++];

        isAllClear = stageNumber >= gameData.stageDataList.Count;
        UpdateBox(opened).Forget();

        if (!await PayOut(opened) || isAllClear)
            return;

        await this.DelaySeconds(1, Clock.Scaled);
        await breaking;

        ClearBoard();
        SetBoard();
        ShowWallNumber();
        trs_Wall.Play("appear");
        stoneMachine.Play("appear");
        Sounds.Play("fab.drop");
    }

    private async Task UpdateBox(EventBox opened)
    {
        opened.Play("hit");
        allClearText.SetActive(isAllClear);
        Sounds.Play("fab.open");

        if (isAllClear)
        {
            trs_Laser.Cheer(isGreat: true);
            Sounds.Play("lamp.great");
            txt_Time.Object.SetActive(false);
        }

        await this.DelaySeconds(2, Clock.Scaled);
        await this.Tween(fillImage.Amount, targetFillAmount, 1, Clock.Scaled, amount => fillImage.Amount = amount);
        SetBoxActive();
    }

    /// <summary>
    /// Hands over the wall's reward. False if the server has not paid: then no further wall opens, and the lobby offers the fuel again.
    /// </summary>
    private async Task<bool> PayOut(EventBox box)
    {
        await this.Delay(500, Clock.Scaled);
        fuelIcon.Object.SetActive(true);
        Place(fuelIcon, box.Rect.CanvasBounds.Centre);
        await this.FlyTo(fuelIcon, Hud?.GetIconPosition(FuelCounter) ?? fuelIconTestDest.CanvasBounds.Centre);
        fuelIcon.Object.SetActive(false);

        if (gameData.isTest)
            return true;

        if (await this.Send(new CGetEventGameRewardProtocolParameter { event_id = EventId }) is not { } reply)
        {
            if (!CGameNetwork.Instance.IsEndingSession)
                LeaveForLobby().Forget();

            return false;
        }

        Sounds.Play("reward.fuel");
        await Hud!.PlayChangeResource(FuelCounter, reply.changed_resource?.resource_quantity ?? 0).For(this);
        return true;
    }

    private async Task LeaveForLobby()
    {
        // The lobby offers nothing while a dialog is open, such as the one that tells of the refusal.
        await UntilUndisturbed();

        CSceneModel.Current.SetNextScene(
            SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lobby, entryContent = ContentType.Scanner });

        await CSceneModel.Current.Switching;
        Ui.ToastMessage(Words.Of("EVENT_BOARD_FUEL_KEPT"));
    }
}
