using System.Text.Json.Nodes;
using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

/// <summary>A save must outlive every change of the game and its content.</summary>
public sealed class SaveMendingTests : IDisposable
{
    private const int Gone = 99_999_999;

    private readonly HeadlessGame _game = new();

    public static TheoryData<string> OldSaves => [.. Directory.GetFiles(SaveFolder).Select(file => Path.GetFileName(file))];

    private static string SaveFolder => Path.Combine(AppContext.BaseDirectory, "Server", "Saves");

    [Theory]
    [MemberData(nameof(OldSaves))]
    public void A_save_of_an_earlier_version_loads_with_all_its_heroes_stars_and_amounts(string name)
    {
        var save = JsonNode.Parse(File.ReadAllText(Path.Combine(SaveFolder, name)))!;
        var (user, player) = (LogInWith(save), At(save, "userRepository/0"));

        Assert.Equal(save["userHeroRepository"]!.AsObject().Count, user.UserHeroes.Count);
        Assert.Equal(save["userClearedStageRepository"]!.AsArray().Count, user.UserClearedStages.Count);
        Assert.Equal(((long)player["star"]!, (long)player["minerals"]!), (user.Stars.CurrentValue, user.Minerals.CurrentValue));
    }

    [Theory]
    [InlineData("userHeroRepository/0", "level", 9999)]
    [InlineData("userHeroRepository/0", "hero_id", Gone)]
    [InlineData("userPersonaRepository/0", "level", 9999)]
    [InlineData("userPersonaRepository/0", "persona_id", Gone)]
    [InlineData("userPersonaSkillRepository/0", "pskill_id", Gone)]
    [InlineData("userPersonaGearRepository/0", "pgear_id", Gone)]
    [InlineData("userHeroGearRepository/0", "hgear_id", Gone)]
    [InlineData("userClearedStageRepository/3", "stage_id", Gone)]
    [InlineData("userRepository/0", "level", 9999)]
    [InlineData("userRepository/0", "current_space_id", Gone)]
    [InlineData("userRepository/0", "profile_id", Gone)]
    [InlineData("userRepository/0", "fabricator_hero_count", 9999)]
    [InlineData("userRepository/0/current_stage_list/0", "stage_id", Gone)]
    public void A_save_that_names_what_the_content_lacks_is_mended_once_and_plays_on(string record, string field, int value)
    {
        var save = Sample(SampleSave.Middle);
        At(save, record)[field] = value;
        using var log = new LogRecorder();

        Assert.Equal((long)At(save, "userRepository/0")["minerals"]!, LogInWith(save).Minerals.CurrentValue);
        Assert.Equal(save.ToJsonString(), File.ReadAllText(_game.SavePath + MockDatabase.UnmendedSuffix));
        Assert.NotEmpty(log.Warnings);

        log.Clear();
        OfflineSession.LogIn();
        Assert.False(_game.Win(Tables.CampaignStageTable13.Keys.Min()).has_error);
        Assert.All(_game.User.UserPersonas, persona => Assert.NotEmpty(persona.PersonaSkills));
        Assert.False(_game.Send(new CGetFabricatorInfoProtocolParameter()).has_error);
        Assert.All(_game.Server.CurrentFormation.heroes_idx.Where(hero => hero > 0),
            hero => Assert.NotNull(_game.Server.SelectUserPersonaByHeroIdx(hero)));
        Assert.Empty(log.Warnings.Concat(log.Errors));
    }

    [Theory]
    [InlineData("userRepository/0", "minerals", "-5")]
    [InlineData("userRepository/0", "fuels", "\"x\"")]
    [InlineData("userRepository/0", "space_id_list", "7")]
    [InlineData("userHeroRepository/0", "level", "1e300")]
    [InlineData("userHeroGearRepository/0", "hero_idx", "123456789")]
    [InlineData("userFormationRepository/0", "heroes_idx", "[1, \"x\"]")]
    [InlineData("userClearedStageRepository/3", "clear_lv", "null")]
    [InlineData("userScannerRepository/0", "collection_stat", "[]")]
    [InlineData("userScannerRepository/0", "collection_stat", "[9, -1, 0, 0, 0, 0, 0]")]
    [InlineData("userScannerRepository", "no index", "{}")]
    public void A_value_that_makes_no_sense_costs_only_itself(string record, string field, string poison)
    {
        var save = Sample(SampleSave.Middle);
        At(save, record)[field] = JsonNode.Parse(poison);
        var notices = new RecordedNotices();
        CGameNetwork.Instance.Notices = notices;
        using var log = new LogRecorder();

        var user = LogInWith(save);
        Assert.Equal(save["userHeroRepository"]!.AsObject().Count, user.UserHeroes.Count);
        Assert.Equal(save["userClearedStageRepository"]!.AsArray().Count, user.UserClearedStages.Count);
        Assert.Equal(save.ToJsonString(), File.ReadAllText(_game.SavePath + MockDatabase.UnmendedSuffix));
        Assert.Contains(MockDatabase.UnmendedSuffix, Assert.Single(notices.Told));

        log.Clear();
        OfflineSession.LogIn();
        Assert.Empty(log.Warnings.Concat(log.Errors));
        Assert.Single(notices.Told);
    }

    [Fact]
    public void What_the_scanner_remembers_may_be_of_any_kind()
    {
        var save = Sample(SampleSave.Middle);
        At(save, "userRepository/0")["scan_state"] = JsonNode.Parse("""{ "featuredMap": { "any": [1, 0.5] } }""");

        Assert.Equal(save["userHeroRepository"]!.AsObject().Count, LogInWith(save).UserHeroes.Count);
    }

    [Fact]
    public void A_save_that_has_lost_its_heroes_keeps_all_else_and_gets_the_first_ones()
    {
        var save = Sample(SampleSave.Middle);
        save["userHeroRepository"] = new JsonObject();
        var notices = new RecordedNotices();
        CGameNetwork.Instance.Notices = notices;
        using var log = new LogRecorder();

        var user = LogInWith(save);
        Assert.Equal(save["userClearedStageRepository"]!.AsArray().Count, user.UserClearedStages.Count);
        Assert.Equal(Tables.InitHeroTable12.Values.Select(row => row.hero_id), user.UserHeroes.Select(hero => hero.HeroId));
        Assert.Contains(_game.Server.DropHeroesWithoutPersona(), hero => hero > 0);
        Assert.Contains(MockDatabase.UnmendedSuffix, Assert.Single(notices.Told));
    }

    [Fact]
    public void A_name_that_nobody_could_have_typed_is_cut()
    {
        var save = Sample(SampleSave.Middle);
        At(save, "userRepository/0")["nickname"] = $"Cap\ntain{new string('!', 1 << 20)}";
        At(save, "userHeroRepository/0")["name"] = new string('x', 1 << 20);
        CGameNetwork.Instance.Notices = new RecordedNotices();
        using var log = new LogRecorder();

        Assert.Equal("Captain!!!!!!!!", LogInWith(save).Nickname);
        Assert.All(log.Warnings, warning => Assert.InRange(warning.Message.Length, 1, 1000));
        Assert.InRange(new FileInfo(_game.SavePath).Length, 1, 1 << 20);
    }

    [Fact]
    public void A_name_is_never_cut_through_an_emoji() =>
        Assert.Equal("Wick the Flame", SaveCheck.Legible($"Wick the Flame{char.ConvertFromUtf32(0x1F525)}"));

    [Theory]
    [InlineData("userPersonaRepository/0", "synergy_buff", "[]")]
    [InlineData("userHeroRepository/0", "hero_idx", "-1")]
    [InlineData("userHeroGearRepository/0", "main_opts", "[null]")]
    [InlineData("userRepository/0", "current_formation_idx", "{}")]
    [InlineData(null, "lastUserHeroIdx", "\"x\"")]
    public void A_value_that_the_rest_of_the_save_tells_is_put_back(string? record, string field, string poison)
    {
        LogInWith(Sample(SampleSave.Middle));
        var sound = File.ReadAllText(_game.SavePath);
        var save = JsonNode.Parse(sound)!;
        (record is null ? save : At(save, record))[field] = JsonNode.Parse(poison);
        CGameNetwork.Instance.Notices = new RecordedNotices();
        using var log = new LogRecorder();

        LogInWith(save);
        var mended = JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
        mended["outOfPlay"] = null;
        Assert.Equal(JsonNode.Parse(sound)!.ToJsonString(), mended.ToJsonString());
    }

    [Fact]
    public void Levels_that_a_lowered_cap_has_taken_come_back_with_it()
    {
        var (save, cap) = (Sample(SampleSave.Middle), Tables.ConfigTable12.Data.hero_max_level);
        var hero = (long)At(save, "userHeroRepository/0/hero_idx");
        At(save, "userHeroRepository/0")["level"] = cap + 9;
        using var log = new LogRecorder();
        Assert.Equal(cap, LogInWith(save).GetUserHero(hero)!.Level);

        save = JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
        At(save, "userHeroRepository/0")["level"] = cap - 9;
        Assert.Equal(cap, LogInWith(save).GetUserHero(hero)!.Level);
    }

    [Fact]
    public void A_tutorial_that_ends_on_another_stage_takes_nothing_from_a_player_who_is_past_it()
    {
        var save = Sample(SampleSave.Middle);
        var (won, stars) = (save["userClearedStageRepository"]!.AsArray(), (long)At(save, "userRepository/0")["star"]!);
        won.Single(stage => (int)stage!["stage_id"]! == Tables.ConfigTable12.Data.tutorial_clear_check_stage_id)!["stage_id"] = Gone;
        _game.Server.RestartsUnfinishedTutorial = true;
        using var log = new LogRecorder();

        Assert.Equal(won.Count, LogInWith(save).UserClearedStages.Count);
        Assert.True(_game.User.Stars.CurrentValue >= stars);
    }

    [Theory]
    [InlineData("userHeroGearRepository", "hgear_id")]
    [InlineData("userHeroGearRepository", "group_id")]
    [InlineData("userHeroGearRepository", "main_opts")]
    [InlineData("userPersonaGearRepository", "pgear_id")]
    [InlineData("userPersonaSkillRepository", "pskill_id")]
    [InlineData("userPersonaSkillRepository", "group_id")]
    public void Gear_and_skills_that_were_renumbered_or_tuned_keep_their_levels(string records, string field)
    {
        var save = Sample(SampleSave.Middle);
        var before = save[records]!.ToJsonString();
        save[records]!.AsObject().ForAll(record => record.Value![field] = record.Value[field] is JsonArray ? new JsonArray() : Gone);
        using var log = new LogRecorder();

        LogInWith(save);
        Assert.Equal(before, JsonNode.Parse(File.ReadAllText(_game.SavePath))![records]!.ToJsonString());
    }

    [Fact]
    public void Renumbered_planets_and_scanners_stay_open()
    {
        var save = Sample(SampleSave.Late);
        var (planets, scanners) = (At(save, "userRepository/0/space_id_list").AsArray(), save["userScannerRepository"]!.AsObject());
        var (planet, scanner) = ((int)planets[1]!, (int)scanners[0]!["scan_id"]!);
        planets[1] = Gone;
        scanners.SetAt(0, $"{Gone}", scanners[0]!.DeepClone());
        scanners[0]!["scan_id"] = Gone;
        using var log = new LogRecorder();

        Assert.Contains(planet, LogInWith(save).SpaceIdList);
        Assert.Equal((int)scanners[0]!["is_enabled"]!, _game.Server.SelectUserScanner(scanner)?.is_enabled);
    }

    [Theory]
    [InlineData("userHeroRepository", "hero_id")]
    [InlineData("userPersonaRepository", "persona_id")]
    public void A_player_whose_whole_cast_is_gone_has_a_squad_that_can_fight(string records, string field)
    {
        var save = Sample(SampleSave.Middle);
        save[records]!.AsObject().ForAll(record => record.Value![field] = Gone);
        using var log = new LogRecorder();

        LogInWith(save);
        Assert.Contains(_game.Server.DropHeroesWithoutPersona(), hero => hero > 0);
    }

    [Fact]
    public void An_unread_letter_that_is_gone_is_not_counted()
    {
        var unread = _game.Server.UpdateMailList();

        _game.Server.Records.userMailboxRepository[0].mail_list.Add(Gone, new() { mail_id = Gone });
        Assert.Equal(unread, _game.Server.UpdateMailList());
    }

    [Fact]
    public void A_hero_whose_content_comes_back_returns_as_they_were()
    {
        var save = JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
        var hero = _game.User.UserHeroes[0];
        At(save, "userHeroRepository/0")["hero_id"] = Gone;
        Assert.DoesNotContain(LogInWith(save).UserHeroes, one => one.HeroIdx == hero.HeroIdx);

        save = JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
        At(save, "outOfPlay/heroes/0")["hero_id"] = hero.HeroId;
        Assert.Contains(LogInWith(save).UserHeroes, one => (one.HeroIdx, one.Level) == (hero.HeroIdx, hero.Level));
    }

    [Fact]
    public void Missing_and_null_members_keep_their_start_values()
    {
        var save = JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
        var player = At(save, "userRepository/0").AsObject();
        player.Remove("first_login_date");
        (player["current_stage_list"], player["space_id_list"]) = (null, null);

        Assert.NotEmpty(LogInWith(save).UserClearedStages);
        Assert.NotEmpty(_game.Send(new CGetMailListProtocolParameter()).mails);
    }

    [Fact]
    public void Records_that_would_not_load_again_are_not_saved()
    {
        var before = File.ReadAllText(_game.SavePath);

        Assert.Throws<InvalidDataException>(() => OfflineSession.Cheat(server => server.User.minerals = -1));
        Assert.Equal(before, File.ReadAllText(_game.SavePath));
    }

    [Fact]
    public void Starting_over_twice_keeps_the_first_game()
    {
        var first = File.ReadAllText(_game.SavePath);

        _game.Send(new CLoginProtocolParameter { is_new = true });
        _game.Send(new CLoginProtocolParameter { is_new = true });
        Assert.Equal(first, File.ReadAllText(_game.SavePath + MockDatabase.PreviousSuffix));
    }

    [Theory]
    [InlineData(SampleSave.Early)]
    [InlineData(SampleSave.Middle)]
    [InlineData(SampleSave.Late)]
    public void A_sample_save_needs_no_mending(SampleSave sample)
    {
        SampleSaves.Write(sample);
        var user = OfflineSession.LogIn();

        Assert.False(File.Exists(_game.SavePath + MockDatabase.UnmendedSuffix));
        Assert.Equal(sample == SampleSave.Late, Tables.CampaignStageTable13.Keys.All(user.HasUserClearedStage));
    }

    public void Dispose() => _game.Dispose();

    // A number is a position, also among the members of an object.
    private static JsonNode At(JsonNode root, string path) =>
        path.Split('/').Aggregate(root, (node, step) => (int.TryParse(step, out var index) ? node[index] : node[step])!);

    private JsonNode Sample(SampleSave sample)
    {
        SampleSaves.Write(sample);
        return JsonNode.Parse(File.ReadAllText(_game.SavePath))!;
    }

    private CUserInfo LogInWith(JsonNode save)
    {
        File.WriteAllText(_game.SavePath, save.ToJsonString());
        var user = OfflineSession.LogIn(skipTutorial: false);

        Assert.False(File.Exists(_game.SavePath + ".damaged"));
        return user;
    }
}
