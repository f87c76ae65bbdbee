namespace Kav.Data;

/// <summary>The game's general settings.</summary>
public sealed class ConfigTable12 : KeyValueTable<ConfigTable12Data>;

/// <summary>What a new player starts with, and the caps, fees and timings that hold everywhere.</summary>
public sealed class ConfigTable12Data
{
    public int init_level = 1;
    public int init_rank = 1;
    public int init_acc_exp;
    public int init_minerals = 1000;
    public int init_fuels = 10;
    public int init_max_fuels = 50;
    public int init_skill_books;
    public int init_equip_boxes;
    public int init_special_pieces;
    public int init_dna;
    public int init_star;
    public int init_era_id = 10000;
    public int init_stage_id = 10100;
    public int init_profile_id = 11010004;
    public long[] init_hero_formation = [];

    public int tutorial_clear_check_stage_id;
    public int starting_stage_id_after_tutorial_finished;
    public int[] tutorial_stage_list = [18100001, 18100002, 18100003];

    /// <summary>The reel stops of a new player's first two scans, five a scan.</summary>
    public int[] scan_tutorial_array = [2, 2, 7, 3, 5, 14, 12, 15, 11, 0];

    public int battle_time_limit_seconds = 120;
    public string battle_speed_options = "";
    public int default_ally_team_id = 10;
    public int tactics_move_complete_radius = 50;
    public float monster_indicator_display_time;
    public float campaign_stage_unlock_delay = 0.3f;

    public int exp_per_scan = 20;
    public int fuels_charging_time = 300;
    public int fuels_maximum_charging_amount = 50;
    public int fuels_charge_once = 5;
    public int scan_jackpot_rate_denominator = 10_000_000;
    public int scan_jackpot_rate_nominator = 1;

    public int gacha_per_equip_boxes_cnt = 10;
    public int cargo_max_capacity = 500;
    public int[] cargo_show_resource_type = [];
    public int decomposition_max_capacity = 20;
    public int mailbox_max_storage_count = 200;

    public int change_heroname_fee;
    public int change_nickname_fee = 50;
    public int free_nickname_change_count = 1;

    public int[] lab_levelupwizard_unitchange = [];
    public int hero_max_level = 200;
    public int persona_max_level = 200;

    public int[] analytics_event_stage_first_cleard = [];
    public int test_notification_condition_remind_access_hour = 12;
    public bool test_notification_activation_boolean = true;

    private float[]? _battle_speed_options;

    public float[] BattleSpeedOptions
    {
        get
        {
            if (string.IsNullOrEmpty(battle_speed_options))
                battle_speed_options = "1.0,1.5,2.0";

            return _battle_speed_options ??= NumberList.Parse<float>(battle_speed_options);
        }
    }

    public float Tactics_move_complete_radius => tactics_move_complete_radius / 100f;
}
