/*
 * Brings the player into being at the login, and handles the nickname and the content records.
 * InitUserInfo either loads the save and fits it to the present content, or has CreatePlayer empty
 * the records and fill them from the Init tables and Config. Both ways end with a record for each
 * content type above zero. Much here goes through User, so a user record must exist before the
 * rest runs.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    private const string DefaultPicture = "captain.png";

    /// <summary>Set by a client that leads newcomers through the first stages. For any other they are stages like the rest.</summary>
    public bool RestartsUnfinishedTutorial { get; set; }

    /// <summary>Takes up the saved player, or makes a new one if there is none or a new one is asked for.</summary>
    public MockUserInfo InitUserInfo(bool isNew)
    {
        // When a new player is asked for, the file is not even read. A load that answers false
        // also leads to a new player.
        if (!isNew && database.LoadUserInfoFromFile())
        {
            // Mending must come before the tutorial check. It may count new tutorial stages as
            // won, and the check looks for such a win; the other way round, the player could be
            // sent back to the first stage.
            FitSaveToContent();
            TutorialCheckAndUpdateUserInfo();
            ReturnTicket();
        }
        else
        {
            CreatePlayer();
        }

        // TryAdd keeps the saved records and adds only those that are missing, such as for a
        // content type that the save does not have yet.
        foreach (var content in Enum.GetValues<CONTENT_BASE_TYPE>().Where(content => content > 0))
            Records.userContentStatRepository.TryAdd(content, new() { content_id = content });

        return User;
    }

    /// <summary>
    /// With a limit of 1, a count of 0 is free and a count of 1 pays.
    /// </summary>
    public bool IsFreeUserNicknameChange() => User.nickname_change_count < Config.free_nickname_change_count;

    public void ChangeNickname(string nickname)
    {
        // The name is made legible before the test, so one that turns out blank by it is refused
        // as well.
        nickname = SaveCheck.Legible(nickname);
        Refusals.Unless(!string.IsNullOrWhiteSpace(nickname), Refusals.EmptyName);
        // Payment comes before the renaming, so if Pay throws, the name and the count stay as they
        // were. The count must rise only afterwards, since it decides whether this change is free.
        Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, IsFreeUserNicknameChange() ? 0 : Config.change_nickname_fee));

        User.nickname = nickname;
        User.nickname_change_count++;
    }

    public CContentStatInfoPacket[] SelectAllUserContentStat() =>
        [.. Records.userContentStatRepository.Values.Select(state => state.ToPacket())];

    public MockContentStat? SelectUserContentStat(int contentId) =>
        Records.userContentStatRepository.GetValueOrDefault((CONTENT_BASE_TYPE)contentId);

    /// <summary>
    /// The order matters: the user comes first because later steps read User, and the heroes come
    /// before the personas, which look up their hero by its id.
    /// </summary>
    private void CreatePlayer()
    {
        database.ClearUserRepository();
        InsertUser();

        foreach (var row in Tables.InitHeroTable12.Values)
            InsertUserHero(row.hero_id, row.level);

        foreach (var row in Tables.InitPersonaTable12.Values)
            AddUserPersona(row.persona_id, row.level, SelectUserHeroByHeroId(row.hero_id));

        foreach (var row in Tables.InitHeroGearTable12.Values)
            AddUserHeroGear(row.hgear_id, row.level);

        foreach (var row in Tables.InitScannerTable.Values)
            InsertUserScanner(row.scan_id).is_enabled = row.is_enabled;

        var squad = InsertUserFormation(Records.lastUserFormationIdx);
        User.current_formation_idx = squad.formation_idx;

        // A list of any other length is ignored, and the squad stays as InsertUserFormation made
        // it. The spread copies the list, so later changes to the squad do not reach Config.
        if (Config.init_hero_formation.Length == Limits.SquadSize)
            squad.heroes_idx = [.. Config.init_hero_formation];
    }

    private void InsertUser()
    {
        // The bounds of the first level come from the row of the next: with acc_exp 300 and exp
        // 200 there, the level runs from 100 to 300. Require needs that row, so init_level cannot
        // be the last level in the table.
        var nextLevel = Tables.PlayerLevelTable12.Require(Config.init_level + 1);
        var index = ++Records.lastUserIdx;

        Records.userRepository.Add(index, new()
        {
            useridx = index,
            nickname = Words.Of("SERVER_DEFAULT_NICKNAME"),
            photourl = DefaultPicture,
            profile_id = Config.init_profile_id,
            level = Config.init_level,
            rank = Config.init_rank,
            acc_exp = Config.init_acc_exp,
            min_acc_exp = nextLevel.acc_exp - nextLevel.exp,
            max_acc_exp = nextLevel.acc_exp,
            minerals = Config.init_minerals,
            fuels = Config.init_fuels,
            max_fuels = Config.init_max_fuels,
            skill_books = Config.init_skill_books,
            equip_boxes = Config.init_equip_boxes,
            special_pieces = Config.init_special_pieces,
            dnas = Config.init_dna,
            star = Config.init_star,
            current_scan_id = Tables.InitScannerTable.Keys.FirstOrDefault(),
            leader_level = 1,
            first_login_date = Today,
        });

        // This has to follow the Add, because it writes to User. It also sets the current planet,
        // which the next line then opens.
        ReturnToFirstStage();
        User.space_id_list.Add(User.current_space_id);
    }

    // The tutorial cannot be taken up in the middle, so who left before its end plays it again. What was won stays won.
    private void TutorialCheckAndUpdateUserInfo()
    {
        // Only a missing win on this one stage counts as unfinished; wins on other stages are not
        // looked at.
        if (RestartsUnfinishedTutorial && SelectUserClearedStage(Config.tutorial_clear_check_stage_id) is null)
            ReturnToFirstStage();
    }

    /// <summary>
    /// Planet and episode are taken from the stage's own row, so the three always agree. Only the
    /// place changes here: cleared stages and the list of open planets are left alone.
    /// </summary>
    private void ReturnToFirstStage()
    {
        var stage = Tables.CampaignStageTable13.Require(Config.init_stage_id);

        User.current_era_id = Config.init_era_id;
        User.current_space_id = stage.space_id;
        User.current_episode_id = stage.episode_id;
        User.current_stage_id = stage.stage_id;
    }
}
