/*
 * Fills the scanner tables from the scanner source: the machines and their medal rewards, symbols
 * with payouts, reels for normal and free scans, ticket costs, level bonuses, and the event with
 * its boards. Symbols of both modes share one table, so their uids are kept apart by blocks of a
 * thousand. Event boards are drawn as text pictures that Board turns into lists of cell numbers.
 * Rewards are read by name, so the items and actors they mention must be in the set already.
 */
using static Kav.ScanRules.CScanConstans;

namespace ContentBuilder.Data.Economy;

/// <summary>The scanners with their reels, pay table and medal rewards, and the boards of their event.</summary>
internal static class ScannerRows
{
    public const int BoardWidth = 7;
    public const int BoardHeight = 6;

    private const int ScanType = 1;

    public static void Add(TableSet set)
    {
        var source = set.Source("scanner");

        // A scanner's own rewards replace the common list as a whole; the two are not merged.
        foreach (var scanner in source["scanners"].Items)
            AddScanner(set, scanner, scanner.Has("rewards") ? scanner["rewards"] : source["medal_rewards"]);

        foreach (var symbol in source["symbols"].Members)
            AddSymbol(set, symbol.Only("name", "resource", "pays", "wild", "scatter"));

        AddReels(set, source["reels"], MODE_TYPE_NORMAL);
        AddFreeScans(set, source["free_scans"].Only("reels", "multipliers", "arrays", "opener"));

        // The step is the place in the list, while the key is the overload and the value its
        // ticket cost.
        foreach (var (index, bet) in source["tickets_by_bet"].Members.Index())
            set.Add(bet, new ScannerTicketTableData { step = index + 1, overload = bet.KeyNumber(), ticket = bet.Int() });

        foreach (var (index, bonus) in source["level_bonus"].Items.Index())
            set.Add(bonus, new ScannerLevelTableData { level = index + 1, more_rate = bonus.Int() });

        foreach (var jewel in source["event"]["jewels"].Members)
            set.Add(jewel, new ScannerEventJewelSettingTableData { id = jewel.KeyNumber(), size = jewel.Ints() });

        foreach (var (index, turn) in source["event"]["turns"].Items.Index())
            AddEvent(set, index + 1, turn, source["event"]);
    }

    private static void AddScanner(TableSet set, YamlValue scanner, YamlValue medalRewards)
    {
        var id = scanner["id"].Int();

        set.Add(scanner, new ScannerTableData
        {
            scan_id = id,
            scan_name = scanner["name"].Text(),
            scan_type = ScanType,
            game_id = scanner["minigame"].Int(),
            game_type = scanner["mission"].Int(0),
        });

        foreach (var (index, source) in medalRewards.Items.Index())
        {
            var reward = Reward.Read(set, source);

            // The index gets one digit: scanner 3 has rewards 30 to 39, and an eleventh would run
            // into scanner 4.
            set.Add(source, new CollectionRewardTableData
            {
                reward_id = id * 10 + index,
                scan_id = id,
                r_idx = index,
                reward_type = reward.TypeNumber,
                item_id = reward.Id,
                amount = reward.Count,
            });
        }
    }

    private static void AddReels(TableSet set, YamlValue reels, int mode)
    {
        foreach (var (index, reel) in reels.Items.Index())
        {
            var strip = string.Join(',', reel.Ints());
            // Reels are numbered from 0, unlike most lists here, and the strip of icons is stored
            // as one comma-separated text.
            set.Add(reel, new ScanReelsTable12Data { scan_type = ScanType, mode = mode, reel_index = index, reels = strip });
        }
    }

    private static void AddFreeScans(TableSet set, YamlValue source)
    {
        // Icon numbers must stay below this, or the uids of one block would run into the next.
        const int uidsPerKind = 1000;

        AddReels(set, source["reels"], MODE_TYPE_BONUS);
        // The opener is stored as array -1 to tell it from the numbered arrays, which start at 0.
        AddDraws(source["opener"], -1);

        foreach (var (index, array) in source["arrays"].Items.Index())
            AddDraws(array, index);

        foreach (var multiplier in source["multipliers"].Items)
        {
            // Each multiplier has a wild icon of its own, numbered up from the plain wild. These
            // rows share the uid block of array 0, so that array must not list the same icons.
            var wild = Row(ICON_WILD_ID + multiplier.Int(), 0);
            (wild.is_wild, wild.wild_multiple) = (true, multiplier.Int());
            set.Add(multiplier, wild);
        }

        void AddDraws(YamlValue draws, int array)
        {
            foreach (var draw in draws.Members)
            {
                // A draw is written as a percent and a payout: 5 and 20 become a chance of 0.05
                // and a payout of 20.
                var row = Row(draw.KeyNumber(), array);
                (row.scatter_per, row.scatter_payout) = (draw.Vector2().X / 100, (int)draw.Vector2().Y);
                set.Add(draw, row);
            }
        }

        // Adding 2 puts the opener in block 1 and array 0 in block 2: icon 7 gets uid 1007 in the
        // opener and 2007 in array 0. Block 0 is left to the normal symbols, whose uid is the bare
        // icon number.
        static ScanSymbolTable12Data Row(int icon, int array) => new()
        {
            uid = (array + 2) * uidsPerKind + icon,
            scan_type = ScanType,
            icon_id = icon,
            mode = MODE_TYPE_BONUS,
            mode_value = array,
        };
    }

    private static void AddSymbol(TableSet set, YamlValue symbol)
    {
        var icon = symbol.KeyNumber();

        // One scatter flag in the source sets both is_bonus and is_scatter.
        set.Add(symbol, new ScanSymbolTable12Data
        {
            uid = icon,
            scan_type = ScanType,
            icon_id = icon,
            resource = symbol["resource"].Enum<USER_RESOURCE_TYPE_12>(USER_RESOURCE_TYPE_12.None),
            is_wild = symbol["wild"].Bool(false),
            is_bonus = symbol["scatter"].Bool(false),
            is_scatter = symbol["scatter"].Bool(false),
            remark = symbol["name"].Text(),
        });

        foreach (var run in symbol["pays"].Members)
        {
            // The key is how many symbols are hit and the value what that pays. A symbol without
            // pays gets no rows.
            set.Add(run, new ScanPaytableTable12Data
            {
                scan_type = ScanType,
                icon_id = icon,
                hit_count = run.KeyNumber(),
                payout = run.Int(),
            });
        }
    }

    private static void AddEvent(TableSet set, int id, YamlValue turn, YamlValue common)
    {
        var days = turn["days"].Vector2();
        // The boards' rewards are common to all turns and matched by position: Columns fills the
        // five sets of columns from the first five, and stops the build if there are fewer.
        var rewards = common["board_rewards"].Items.Select(reward => Reward.Read(set, reward)).ToList();
        var row = new ScannerEventTableData
        {
            id = id,
            start_date = $"+{days.X}",
            end_date = $"+{days.Y}",
            duration = (int)TimeSpan.FromDays(common["lasts_days"].Double()).TotalSeconds,
            probability = common["chance"].Int(),
            gauge = common["gauge"].Int(),
        };

        (row.reward1_type, row.reward1_id, row.reward1_qty) = Columns(0);
        (row.reward2_type, row.reward2_id, row.reward2_qty) = Columns(1);
        (row.reward3_type, row.reward3_id, row.reward3_qty) = Columns(2);
        (row.reward4_type, row.reward4_id, row.reward4_qty) = Columns(3);
        (row.reward5_type, row.reward5_id, row.reward5_qty) = Columns(4);
        // The event row holds the dates and rewards of a turn; the boards below refer to it by the
        // same id.
        set.Add(turn, row);

        foreach (var (index, board) in turn["boards"].Items.Index())
            set.Add(board, Board(id, index + 1, board));

        (int, int, int) Columns(int board) => rewards.Count > board
            ? (rewards[board].TypeNumber, rewards[board].Id, rewards[board].Count)
            : throw common["board_rewards"].Error("Each of the five boards needs a reward.");
    }

    // The server closes every cell that the row does not name, so the row lists the open ones.
    private static ScannerEventStageTableData Board(int eventId, int number, YamlValue picture)
    {
        // Spaces only make the picture readable. Without them a cell's place in the text is its
        // number, row by row: 0 to 6 in the first row, 7 at the start of the second.
        var cells = picture.Text().Replace(" ", "");

        if (cells.Length != BoardWidth * BoardHeight)
            throw picture.Error($"A board has {BoardHeight} rows of {BoardWidth} cells.");

        // A dot is an open cell.
        int[] open = [.. Enumerable.Range(0, cells.Length).Where(cell => cells[cell] == '.')];
        // A digit is a jewel of that number, and its cell goes into the jewel lists only. A 3 at
        // place 9 gives jewel 3 at location 9.
        int[] jewels = [.. Enumerable.Range(0, cells.Length).Where(cell => char.IsAsciiDigit(cells[cell]))];

        // The arrays are read in pairs by position, block with block_location and jewel with
        // jewel_location, so both of a pair must have the same length. Every open cell starts with
        // block 0.
        return new ScannerEventStageTableData
        {
            id = eventId,
            stage_no = number,
            block = new int[open.Length],
            block_location = open,
            jewel = Array.ConvertAll(jewels, cell => cells[cell] - '0'),
            jewel_location = jewels,
        };
    }
}
