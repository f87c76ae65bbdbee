using Kav.MockServer.Records;

namespace Kav;

/// <summary>What every level-up of heroes or personas reports: its price, and the scanner level that follows from it.</summary>
public abstract class LevelUpResponse : IProtocolResponse
{
    public int level;
    public int scan_more_rate;
    public bool is_leader_levelup;
    public int leader_level;
    public int leader_gauge;

    /// <summary>This very level-up raised the scanner level.</summary>
    public bool is_leader_levelup_change;

    public CChangedResourcePacket[] changed_resources = [];

    internal void Tell(int reached, CChangedResourcePacket[] paid, MockUserInfo player)
    {
        (level, changed_resources) = (reached, paid);
        (leader_level, leader_gauge, scan_more_rate) = (player.leader_level, player.leader_gauge, player.scan_more_rate);
        (is_leader_levelup, is_leader_levelup_change) = (player.is_leader_levelup, player.is_leader_levelup_change);
    }

    /// <summary>Levels, resources and scanner level have all changed by the time the first record is announced.</summary>
    /// <param name="pay">Takes in the price.</param>
    internal void ApplyTo<T>(
        CUserInfo user, OwnedCollection<T> collection, long[] indexes, Action<T> raise, Action<IEnumerable<CChangedResourcePacket>> pay)
        where T : class
    {
        var records = indexes.Select(collection.Find).OfType<T>().ToList();
        records.ForEach(raise);
        pay(changed_resources);
        user.SetLeaderLevel(leader_level);
        user.SetLeaderGauge(leader_gauge);

        if (is_leader_levelup)
        {
            user.SetIsLeaderLevelUp(true);
            user.SetScanMoreRate(scan_more_rate);
        }

        records.ForEach(collection.Updated.OnNext);
    }
}
