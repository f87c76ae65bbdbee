using Kav.Sound;

namespace Kav.Features.Bridge;

// The five places: taps go to the board, and the places show what it says.
public sealed partial class Panel_Bridge
{
    [Child("grp_DeploySlot")] private List<Group_DeploySlot> list_DeploySlot = [];
    private Button btn_DeploymentBG = null!;
    private Button btn_Deselect = null!;
    private bool _isLoadingTeam;

    public DeployBoard Board { get; } = new();

    public IReadOnlyList<Group_DeploySlot> Slots => list_DeploySlot;

    private int DeployedCount => Board.Deployed.Count();

    public void DeployReady(GridModel_BridgeCell model, GridItem_BridgeCell? cell)
    {
        if (isEnableAnimationFX)
            Board.Tap(model);
    }

    public void CancelSelection() => Board.Cancel();

    public void OnClickDeploy(int destIdx) => Board.PutPicked(destIdx);

    public void RemoveSlot(int idx)
    {
        Sounds.Play("grow.unequip");
        Board.Release(idx);
    }

    public void OnClickDeselect()
    {
        if (DeployedCount == 0)
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("Warning_PopUP_04"));

        Board.ReleaseAll();
        Refresh(isSort: true);
    }

    private void BindPlaces()
    {
        btn_DeploymentBG.Action = CancelSelection;
        btn_Deselect.Action = OnClickDeselect;

        foreach (var (place, slot) in list_DeploySlot.Index())
        {
            slot.Attach(this, place);
            slot.btn_Deployment.Action = () => OnClickDeploy(place);
            slot.btn_SelectSlot.Action = () => OnPlaceTapped(place);
            slot.btn_Release.Action = () => RemoveSlot(place);
        }

        Board.Changed.Subscribe(_ => ShowBoard()).AddTo(this);
    }

    private void OnPlaceTapped(int place)
    {
        if (Board[place] is { } model)
        {
            DeployReady(model, null);
            return;
        }

        if (!isSystemView)
            OnClickSystemOnOff(isOpenSystem: true);
        else if (Board.Spares.Count == 0)
            Refusal.Toast(txt_EmptyList.Text);

        if (Board.Spares.Count > 0)
            Board.Await(place);
    }

    private void ShowBoard()
    {
        var before = list_DeploySlot.ConvertAll(slot => slot.bridgeOriginModel);
        var mover = list_DeploySlot.Find(slot => slot.isDeployReady)?.bridgeOriginModel;
        var isQuiet = _isLoadingTeam || !isEnableAnimationFX;

        foreach (var slot in list_DeploySlot)
        {
            var model = Board[slot.slotIdx];
            var arrival = isQuiet ? Arrival.Quiet
                : model == mover ? Arrival.Moved
                : before.Contains(model) ? Arrival.Quiet
                : Arrival.Deployed;

            slot.Show(Board, arrival);
        }

        if (!isQuiet && Board.Deployed.Any(model => before[model.slotIdx] != model))
            Sounds.Play("grow.equip");

        // Beside the places, a tap only drops what was chosen.
        btn_DeploymentBG.Interactable = Board.Picked is not null || Board.Awaited is not null;
        ShowHint();
        UpdatePowerUI();
        ShowStarConditions();

        if (!Board.Spares.Where(PassesFilters).SequenceEqual(currentViewModels))
            Refresh(isSort: false);
    }
}
