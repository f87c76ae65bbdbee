using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lobby;

/// <summary>Hands over the fuel of an event board that the player completed and then left.</summary>
public sealed class CScanEventUncollectedRewardPopup : UiPiece
{
    private const int NoticeMilliseconds = 1000;

    private Label txt_Count = null!;
    private Data_CScanEventUncollectedRewardPopup? _notice;

    /// <summary>Opens after a moment of quiet, if the player has left fuel behind.</summary>
    /// <param name="collect">Gets the event's id when the dialog closes.</param>
    public static async Task Offer(ILifetime screen, CScanEventInfoPacket? info, Action<int> collect)
    {
        if (info is not { uncollected_reward_qty: > 0 })
            return;

        using (EventSystemScope.Lock())
        using (Disposable.Create(() => UiManager.Instance.GetMainHud()?.EnableButton(true)))
        {
            UiManager.Instance.GetMainHud()?.EnableButton(false);
            await screen.Delay(NoticeMilliseconds, Clock.Unscaled);
        }

        Open(info.uncollected_reward_qty, () => collect(info.event_id));
    }

    /// <param name="counter">The fuel counter that the screen's HUD shows.</param>
    public static async Task Claim(ILifetime screen, int eventId, HUD_RESOURCE_TYPE counter)
    {
        // Until it is paid, the board that it belongs to takes no shot.
        using var busy = EventSystemScope.Lock();

        var claim = new CGetEventGameRewardProtocolParameter { event_id = eventId };
        var reply = await CGameNetwork.Instance.SendForCode(claim, SenderTells.AllOrNothing).For(screen);

        // Fuel that cannot be had now is offered again on the next visit.
        if (reply.has_error)
        {
            Refusal.Toast(CGameNetwork.Instance.Explain(claim, reply));
        }
        else if (reply.changed_resource is { } gain)
        {
            Sounds.Play("reward.fuel");
            UiManager.Instance.GetMainHud()?.UpdateChangeResource((int)counter, gain.resource_quantity, bigHit: true);
        }
    }

    public static void Open(int amount, Action collect) => EventNotice.Show(
        "EVENT_SCAN_COMPLETE_MISS_TITLE", "piece_scaneventuncollectedreward", "SCAN_COLLECTION_REWARDS_COLLECT",
        new Data_CScanEventUncollectedRewardPopup { rewardAmount = amount, action = collect });

    public override void SetData(ISetData data)
    {
        _notice = data as Data_CScanEventUncollectedRewardPopup;
        CUIFunc.SetText(txt_Count, _notice?.rewardAmount ?? 0);
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        base.OnHide(duration, finished);

        (var collect, _notice) = (_notice?.action, null);
        collect?.Invoke();
    }
}

public sealed class Data_CScanEventUncollectedRewardPopup : ISetData
{
    public int rewardAmount;
    public Action? action;
}

/// <summary>The dialog around both notices of the scanner's event. They act as they are hidden, so the back key loses nothing.</summary>
internal static class EventNotice
{
    private static readonly Vector2 Size = new(1000, 600);

    public static void Show(string titleKey, string piece, string buttonKey, ISetData data, Action? pressed = null) =>
        UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo
        {
            mb_Title = Words.Of(titleKey),
            windowSize = Size,
            str_PieceName = piece,
            pieceData = data,
            mb_BtnInfos = [new ButtonInfo(Words.Of(buttonKey), pressed)],

            // Or else the corner button would press the only other one.
            dismissed = () => { },
        });
}
