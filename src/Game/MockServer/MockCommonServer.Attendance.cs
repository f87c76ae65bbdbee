/*
 * Answers an attendance call with the whole card and, at most once per calendar date, a gift.
 * Attend compares dates and lets Stamp advance the card in Records.userAttendance, grant the gift
 * and describe it. The response is then built from the updated card.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

// The card counts the days on which the player came, in a row or not, and starts anew when it is full. It has no end date.
public sealed partial class MockCommonServer
{
    public CAttendanceProtocolResponse Attend()
    {
        var days = AttendanceRewardTable.Packaged.Values.OrderBy(row => row.day).ToArray();

        // Without rows, days[0] here and the remainder in Stamp would both fail.
        if (days.Length == 0)
            return new();

        var (card, eventId) = (Records.userAttendance, days[0].event_group_id);

        // A clock that was ahead for a while must not hold up the gifts until its date comes.
        if (card.last_update_date > Now)
            (card.last_update_date, card.start_date) = (Now, card.start_date > Now ? Today : card.start_date);

        var gift = Today.Date > card.last_update_date.Date ? Stamp(card, days) : null;
        // Read after Stamp, so that the response carries the new day and date.
        var (day, stamped) = (card.last_recv_reward_day, DateText(card.last_update_date));

        return new()
        {
            login_bonus_rewards = gift is null ? [] : [new() { event_id = eventId, item = gift }],
            active_login_bonus_events = [new() { event_id = eventId, startdate = DateText(card.start_date) }],
            daily_login_data_table = [new() { event_id = eventId, daily_login_data_table = [.. days.Select(ToPacket)] }],
            user_login_bonus_datas = [new() { event_id = eventId, last_update_date = stamped, last_recv_reward_day = day }],
        };
    }

    private CAttendanceActiveItemPacket Stamp(MockUserAttendance card, AttendanceRewardTableData[] days)
    {
        // With seven rows, 0 becomes 1, 6 becomes 7, and 7 wraps round to 1.
        card.last_recv_reward_day = card.last_recv_reward_day % days.Length + 1;
        card.last_update_date = Now;

        if (card.last_recv_reward_day == 1)
            card.start_date = Today;

        // Picks by position in the sorted rows, so a gap in the day numbers does no harm.
        var day = days[card.last_recv_reward_day - 1];

        // Ownership is checked before Grant, so a persona given by this very stamp does not count
        // as already owned.
        var gift = BringsEchoes(day)
            ? DuplicateOf(day.reward_id) with { qty = day.owned_qty }
            : new(day.reward_type, day.reward_qty, day.reward_id);

        Grant(gift);
        return new() { consumer_type = (int)gift.type, consumer_id = gift.uid, consumer_qty = (int)gift.qty };
    }

    private bool BringsEchoes(AttendanceRewardTableData day) =>
        day.owned_qty > 0 && SelectUserPersonaByPersonaId(day.reward_id) is not null;

    /// <summary>
    /// The quantity follows ownership at the time of the call, so a row can change from reward_qty
    /// to owned_qty between calls.
    /// </summary>
    private CAttendanceRewardItemPacket ToPacket(AttendanceRewardTableData row) => new()
    {
        id = row.id,
        event_group_id = row.event_group_id,
        day = row.day,
        reward_type = row.reward_type,
        reward_id = row.reward_id,
        reward_qty = BringsEchoes(row) ? row.owned_qty : row.reward_qty,
    };
}
