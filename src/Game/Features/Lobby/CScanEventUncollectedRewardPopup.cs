namespace Kav.Features.Lobby;

/// <summary>Hands over the fuel of an event board that the player completed and then left.</summary>
public sealed class CScanEventUncollectedRewardPopup : UiPiece
{
    private Label txt_Count = null!;

    public static void Open(int amount, Action collect) => EventNotice.Show(
        "EVENT_SCAN_COMPLETE_MISS_TITLE", "piece_scaneventuncollectedreward", "SCAN_COLLECTION_REWARDS_COLLECT", collect,
        new Data_CScanEventUncollectedRewardPopup { rewardAmount = amount, action = collect });

    public override void SetData(ISetData data) =>
        CUIFunc.SetText(txt_Count, (data as Data_CScanEventUncollectedRewardPopup)?.rewardAmount ?? 0, TextOptions.Number);
}

public sealed class Data_CScanEventUncollectedRewardPopup : ISetData
{
    public int rewardAmount;
    public Action? action;
}

/// <summary>The dialog around both notices of the scanner's event.</summary>
internal static class EventNotice
{
    private static readonly Vector2 Size = new(1000, 600);

    /// <param name="action">With only one button, every way of closing the dialog runs it.</param>
    public static void Show(string titleKey, string piece, string buttonKey, Action action, ISetData data) =>
        UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo
        {
            mb_Title = Words.Of(titleKey),
            windowSize = Size,
            str_PieceName = piece,
            pieceData = data,
            mb_BtnInfos = [new ButtonInfo { name = Words.Of(buttonKey), action = action }],
        });
}
