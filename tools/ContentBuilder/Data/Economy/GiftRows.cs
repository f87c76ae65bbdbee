/*
 * Turns the gifts source into table rows: a letter becomes one mailbox row plus an item row for
 * each thing inside it, and an attendance day becomes one reward row. Gift texts go through
 * Reward.Read, which looks names up in rows the set already holds, so the items, heroes and
 * personas they name must be added before this runs.
 */
namespace ContentBuilder.Data.Economy;

/// <summary>The letters and the daily gifts. A date is "+N", days since the first login.</summary>
internal static class GiftRows
{
    public static void Add(TableSet set)
    {
        var gifts = set.Source("gifts");

        foreach (var letter in gifts["letters"].Items)
            AddLetter(set, letter.Only("id", "title", "from", "text", "day", "until", "inside", "for_seasoned_captains"));

        foreach (var (index, day) in gifts["attendance"]["days"].Items.Index())
        {
            var gift = Reward.Read(set, day);

            // The id and the day both come from the place in the list, so inserting a day
            // renumbers those after it. Only persona pieces fill owned_qty.
            set.Add(day, new AttendanceRewardTableData
            {
                id = index + 1,
                event_group_id = 1,
                day = index + 1,
                reward_type = gift.TypeNumber,
                reward_id = gift.Id,
                reward_qty = gift.Count,
                owned_qty = gift.Type == USER_RESOURCE_TYPE_12.PersonaPieces ? gifts["attendance"]["echoes_if_aboard"].Int() : 0,
            });
        }
    }

    private static void AddLetter(TableSet set, YamlValue letter)
    {
        var id = letter["id"].Int();

        set.Add(letter, new MailboxTableData
        {
            id = id,
            title = letter["title"].Text(),
            sender = letter["from"].Text(),
            contents = letter["text"].Text(),
            receiver_type = letter["for_seasoned_captains"].Bool(false) ? MailCode.ToVeterans : MailCode.ToEveryone,
            send_type = MailCode.SentByDate,
            send_date = $"+{letter["day"].Int()}",
            item_expire_date = letter.Has("until") ? $"+{letter["until"].Int()}" : "",
        });

        foreach (var (index, source) in letter["inside"].Items.Index())
        {
            var gift = Reward.Read(set, source);

            // The index gets two digits: letter 12 holds items 1200, 1201 and so on, and a hundred
            // items fit before the ids reach letter 13.
            set.Add(source, new MailboxItemTableData
            {
                id = id * 100 + index,
                mail_id = id,
                reward_type = gift.TypeNumber,
                reward_id = gift.Id,
                reward_qty = gift.Count,
            });
        }
    }
}
