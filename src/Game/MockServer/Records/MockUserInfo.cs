using Kav.ScanRules;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.MockServer.Records;

/// <summary>The player's profile, purse and place in the campaign.</summary>
public sealed class MockUserInfo
{
    public long useridx;
    public string? userid;
    public string nickname = "";
    public int nickname_change_count;
    public string photourl = "";
    public int profile_id;
    public int level;
    public int rank;
    public long acc_exp;
    public long min_acc_exp;
    public long max_acc_exp;

    /// <summary>A level-up waits for its reward to be collected.</summary>
    public bool is_levelup;

    public long minerals;
    public long fuels;
    public long max_fuels;
    public long special_pieces;
    public long skill_books;
    public long equip_boxes;
    public long dnas;
    public long ge;

    /// <summary>Fuel burned since the last jackpot.</summary>
    public long scan_pot;

    public long star;
    public long trophy;
    public int fabricator_hero_count;
    public int current_era_id;
    public int current_space_id;
    public int current_episode_id;
    public int current_stage_id;
    public int current_scan_id;
    public int current_collection_id;

    /// <summary>The scanner whose ticket has paid for a round that has brought no result yet. 0 for none.</summary>
    public int minigame_scan_id;

    public List<MockStageInfo> current_stage_list = [];
    public List<int> space_id_list = [];
    public List<int>? scan_id_list;
    public long current_formation_idx;
    public long[]? formation;
    public ScanState? scan_state;

    /// <summary>When the running fuel charge began, in seconds since the year one. 0 while the tank is full.</summary>
    public double _fuels_last_charged_time;

    public int leader_level;
    public int leader_gauge;
    public int scan_more_rate;
    public bool is_leader_levelup;
    public bool is_leader_levelup_change;
    public int scan_spin_count;
    public int scan_tutorial_mode;

    /// <summary>The midnight before the first login, from which letters and events count their days.</summary>
    public DateTimeOffset first_login_date;

    /// <summary>Stands in for the date of the first login while the clock is behind that.</summary>
    public DateTimeOffset first_day_of_clock;

    /// <summary>What the player has of a currency.</summary>
    /// <exception cref="InvalidDataException">A player cannot hold it, and passing over it would make a price free.</exception>
    public ref long BalanceOf(USER_RESOURCE_TYPE_12 currency)
    {
        switch (currency)
        {
            case Minerals: return ref minerals;
            case Fuels or Jackpot: return ref fuels;
            case SkillBooks: return ref skill_books;
            case EquipBoxes: return ref equip_boxes;
            case SpecialPieces: return ref special_pieces;
            case DNAs: return ref dnas;
            case GE: return ref ge;
            case Stars: return ref star;
            case Trophies: return ref trophy;
            default: throw new InvalidDataException($"A table names the resource type {currency}, which a player cannot hold.");
        }
    }
}

/// <summary>Where the player stands on one planet.</summary>
public sealed class MockStageInfo
{
    public int space_id;
    public int stage_id;

    public CStageInfoInfoPacket ToPacket() => new() { space_id = space_id, stage_id = stage_id };
}
