using Kav.Features.GrowthGoals;
using Kav.Features.GrowthGoals.Badges;

namespace Kav.Features.Scanner;

// While an event runs, marked symbols in a win fill a gauge, and each full gauge is one point.
public sealed partial class CScanUIPresenter
{
    private int eventGaugeUnit;

    private bool IsEventOff => View.ScannerEvent.IsPlaying("Off");

    /// <summary>Points and gauge as the server has them after the scan that is playing, in percent.</summary>
    private int? ServersCharge => _model.EventInfo is { } told ? told.point * CScanUIView.FullGauge + told.gauge : null;

    public void SetEventInfo(CScanEventInfoPacket? eventInfo)
    {
        if (eventInfo is not { remain_time: > 0 })
        {
            View.ScannerEvent.Play("Off");
            return;
        }

        View.ScannerEvent.Play("On");
        User.scannerEventId = eventInfo.event_id;
        View.EventTimer.currentTime = eventInfo.remain_time;
        View.EventTimer.StartRemainTime(null);
        (View.EventCount, View.EventGauge, eventGaugeUnit) = (eventInfo.point, eventInfo.gauge, eventInfo.gauge_unit);
    }

    /// <param name="hitCount">The marked cells of one win.</param>
    public void UpdateEventInfo(int hitCount)
    {
        if (IsEventOff)
            return;

        var gain = hitCount * (_model.Scan_Result?.scanState.totalBet ?? 0) * eventGaugeUnit;
        var pointsBefore = View.EventCount;

        // A server need not count every marked cell, and the gauge must not promise what it will not pay.
        ShowCharge(Math.Min(pointsBefore * CScanUIView.FullGauge + View.EventGauge + gain, ServersCharge ?? int.MaxValue));
        View.ScannerEvent.Play("Count", 0);
        Sound.Sounds.Play(View.EventCount > pointsBefore ? "lamp.light" : "ui.count.end");
    }

    /// <summary>Where on the canvas event marks fly to.</summary>
    public Vector2 GetEventTargetPosition() => View.EventTimer.Object.Get<UiRect>()!.CanvasBounds.Centre;

    private void GoToEventBoard()
    {
        if (View.EventCount > 0)
            GoalBadge.GoWhenIdle(() => ScannerExits.ToEventBoard(View.EventTimer.EndsAt));
        else
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_EVENT_NO_ENERGY"));
    }

    private void SettleEventInfo()
    {
        if (!IsEventOff && ServersCharge is { } charge)
            ShowCharge(charge);
    }

    private void ShowCharge(int percent) => (View.EventCount, View.EventGauge) = Math.DivRem(percent, CScanUIView.FullGauge);
}
