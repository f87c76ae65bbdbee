/*
 * Runs the scanner event, in which points open blocks to uncover jewels, and a board with all its
 * jewels found pays a reward. BuildBoard lays out the blocks and jewels, MarkEventBlock opens them
 * and marks the board completed, and CollectBoardReward pays it and turns to the next.
 * WaitingBoardReward links the last two: it yields a reward just between completion and
 * collection, and both the event info and the payout rely on it.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    /// <summary>The reward of the board in play, once it is completed and until it is collected.</summary>
    public MockChangedResource? WaitingBoardReward() =>
        SelectUserScannerEvent() is { } run
        && run.boards.GetValueOrDefault(run.current_board_idx) is { is_completed: true, is_collected: false }
        && Tables.ScannerEventTable[run.event_id] is { } row
            ? new(row.reward_type[run.current_board_idx], row.reward_qty[run.current_board_idx], row.reward_id[run.current_board_idx])
            : null;

    /// <summary>The running event, and the reward that waits on its board or on that of the last one.</summary>
    public CScanEventInfoPacket TellEventAndReward()
    {
        var info = CheckScannerEventInfo();

        if (WaitingBoardReward() is { } reward)
        {
            // The reward may belong to an earlier event than the one in info. CollectBoardReward
            // refuses an id other than the run's, so the client has to be told the run's own.
            info.event_id = SelectUserScannerEvent()!.event_id;
            (info.uncollected_reward_type, info.uncollected_reward_qty) = ((int)reward.type, (int)reward.qty);
        }

        return info;
    }

    /// <summary>Spends a point on one block. A block that is open already costs nothing.</summary>
    public CMarkEventGameProtocolResponse MarkEventBlock(int boardId, int position)
    {
        var run = SelectUserScannerEvent() ?? throw new MockRefusalException("no event data", 200);

        // Checked before the block is looked at, so without points even a tap on an open block is
        // refused.
        if (run.point < 1)
            throw new MockRefusalException("no event point", 201);

        // Boards up to the current one can be played; a later one counts as missing and is refused
        // below.
        var board = boardId <= run.current_board_idx ? run.boards.GetValueOrDefault(boardId) : null;
        Refusals.Unless(board is not null && position is >= 0 and < MockScanEventBoard.CellCount);

        var reply = new CMarkEventGameProtocolResponse { board_id = boardId };

        // Values from FirstClosedBlock up are closed and lower ones are open. Opening writes 0, so
        // a block can cost a point and hit a jewel once at most.
        if (board.blocks[position] >= MockScanEventBoard.FirstClosedBlock)
        {
            board.blocks[position] = 0;
            run.point--;

            // Jewel keys start at 1, so a cell that holds 0 finds no jewel. A jewel of 2 by 3 has
            // a total_hit of 6 and is collected with its sixth opened cell.
            if (board.jewels.GetValueOrDefault(board.jewel_blocks[position]) is { } jewel && ++jewel.hit == jewel.total_hit)
            {
                jewel.is_collected = true;
                reply.collected_idx = jewel.collect_idx;
                reply.is_completed = board.is_completed = ++board.collected_count == board.jewels.Count;
            }
        }

        (reply.blocks, reply.remain_point) = ([.. board.blocks], run.point);
        return reply;
    }

    /// <summary>Pays the completed board and turns to the next; after the last one the event is over.</summary>
    public CChangedResourcePacket? CollectBoardReward(int eventId)
    {
        var run = SelectUserScannerEvent() ?? throw new MockRefusalException("no user event data", 200);

        if (run.event_id != eventId)
            throw new MockRefusalException($"event_id doesn't match({run.event_id} / {eventId})", 201);

        // The empty board merely feeds the message below. Once a reward is waiting, the board is
        // known to exist and this is the stored one.
        var board = run.boards.GetValueOrDefault(run.current_board_idx) ?? new();

        if (WaitingBoardReward() is not { } reward)
            throw new MockRefusalException($"board already collected({board.is_completed} / {board.is_collected})", 202);

        board.is_collected = true;

        // Boards are numbered up to and including BoardCount. The reward was read above, because
        // WaitingBoardReward looks at the current board and would miss it after this step.
        if (run.current_board_idx < MockUserScannerEvent.BoardCount)
            run.current_board_idx++;
        else
            run.is_enabled = false;

        return Grant(reward).FirstOrDefault();
    }

    private MockScanEventBoard BuildBoard(ScannerEventStageTableData layout)
    {
        var board = new MockScanEventBoard();

        for (var cell = 0; cell < board.blocks.Length; cell++)
            board.blocks[cell] = dice.Range(MockScanEventBoard.FirstClosedBlock, MockScanEventBoard.LastClosedBlock + 1);

        // Runs after the random fill, so the blocks that the layout fixes replace the random ones.
        foreach (var (cell, block) in layout.block_location.Zip(layout.block))
            board.blocks[cell] = block;

        // Numbers start at index + 1 to keep 0 free for cells without a jewel. A jewel without a
        // proper size is skipped and leaves a gap in the numbers, which does no harm since
        // completion compares counts.
        foreach (var (index, (corner, type)) in layout.jewel_location.Zip(layout.jewel).Index())
        {
            if (Tables.ScannerEventJewelSettingTable[type] is not { size: [var width, var height] })
                continue;

            board.jewels.Add(index + 1, new() { collect_idx = index + 1, type = type, location = corner, total_hit = width * height });

            // Corner is the jewel's top left cell. With 7 columns, a 2 by 2 jewel at cell 8 fills
            // 8, 9, 15 and 16. It must fit its row, as a longer run would carry on into the next
            // one.
            for (var row = 0; row < height; row++)
                board.jewel_blocks.AsSpan(corner + row * MockScanEventBoard.Columns, width).Fill(index + 1);
        }

        return board;
    }
}
