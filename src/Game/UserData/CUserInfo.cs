namespace Kav.UserData;

/// <summary>The client's one copy of the player's state. Commands write it; screens read and observe it.</summary>
public sealed partial class CUserInfo
{
    /// <summary>The hero index of a gear that nobody wears, or of a persona that is linked to nobody.</summary>
    public const long NoHero = -1;

    public readonly Amount<int> Level = new(1);
    public readonly Amount<long> LevelExp = new(0);
    public readonly Amount<int> VIPLevel = new(1);

    public long LevelMinExp;
    public long LevelMaxExp;
    public bool IsLevelUp;
    public bool IsFreeNickname;
    public bool m_IsLogInCompleted;

    private readonly Value<string> _nickname = new("");
    private readonly Value<string> _photourl = new("");
    private long _timestamp;
    private double _timestampSetAt;

    public static CUserInfo Instance => GameLoop.Current.Service<CUserInfo>();

    public static bool InstanceExists => GameLoop.IsRunning && GameLoop.Current.Find<CUserInfo>() is not null;

    public long Useridx => CGameNetwork.Instance.Useridx;

    public string UserId => CGameNetwork.Instance.UserId;

    public string UserKey => CGameNetwork.Instance.UserKey;

    public string? Email => CGameNetwork.Instance.UserEmail;

    public string Nickname
    {
        get => _nickname.Value;
        set => _nickname.Value = value;
    }

    public Observable<string> NicknameAsOnChangeObservable => _nickname;

    public string Photourl => _photourl.Value;

    public Observable<string> PhotourlAsOnChangeObservable => _photourl;

    /// <summary>The server's clock in Unix milliseconds, at the moment of setting.</summary>
    public long Timestamp
    {
        get => _timestamp;
        set => (_timestamp, _timestampSetAt) = (value, Time.RealTime);
    }

    public int LeaderLevel { get; private set; }

    public int LeaderGauge { get; private set; }

    public bool IsLeaderLevelUp { get; private set; }

    /// <summary>Share of the way to the next Captain level; 1 at the last level.</summary>
    public float LevelProgress => LevelProgressAt(LevelExp.Value);

    /// <summary>How full the leader's gauge is, from 0 to 1.</summary>
    public float LeaderProgress => LeaderGauge / 100f;

    public float LevelProgressAt(long exp) => LevelMaxExp > LevelMinExp ? (float)(exp - LevelMinExp) / (LevelMaxExp - LevelMinExp) : 1;

    /// <summary>The percent that the scanner level adds to every find.</summary>
    public int ScanMoreRate { get; private set; }

    /// <summary>The rate of which the lab has told the player already, so that the scanner need not.</summary>
    public int ToldScanMoreRate { get; set; }

    /// <summary>Starts from nothing. Whoever still holds the old instance holds one that nothing updates.</summary>
    public static void Reset() => GameLoop.Current.Provide(new CUserInfo());

    public void SetPhotourl(string url) => _photourl.Value = url;

    public void SetUserPhoto(int profileId)
    {
        if (Tables.HeroBasicTable[profileId] is { } hero)
            SetPhotourl(hero.icon);
    }

    public void ApplyExperiencePoint(CExperiencePointPacket packet)
    {
        (LevelMaxExp, LevelMinExp) = (packet.max_acc_exp, packet.min_acc_exp);
        Level.Value = packet.level;

        // Last, since gauges follow it and ask for the bounds.
        LevelExp.Value = packet.acc_exp;
    }

    public void SetLeaderLevel(int level) => LeaderLevel = level;

    public void SetLeaderGauge(int gauge) => LeaderGauge = gauge;

    public void SetIsLeaderLevelUp(bool isLevelUp) => IsLeaderLevelUp = isLevelUp;

    public void SetScanMoreRate(int rate) => ScanMoreRate = rate;
}

/// <summary>
/// Sent through the broker when the player is back at the title. Whoever follows the player's data beyond a scene stops then, since the
/// next login may bring other tables and another player.
/// </summary>
public sealed record SessionEnded;
