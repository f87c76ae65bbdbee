namespace Kav.Features.Lab.Cargo;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class Panel_Cargo
{
    /// <summary>Shows what a break-down has left in a popup, in place of the flight to the HUD.</summary>
    public void DecompositionResultPopup((long Mineral, Dictionary<int, long> Items) rewards) => CCargoResultPopupPresenter.Open(rewards);
}

public sealed partial class Panel_CargoStorage
{
    public void SetOrder(OrderType order) => tgl_List_Down.IsOn = order == OrderType.ASC;
}
