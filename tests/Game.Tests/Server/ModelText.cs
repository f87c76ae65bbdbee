using Kav.Framework.Json;

namespace Game.Tests.Server;

/// <summary>All that the client knows from the server, as lines that can be compared.</summary>
public static class ModelText
{
    /// <param name="withSigns">False leaves out what the dice give a new player.</param>
    public static string[] Of(CUserInfo user, bool withSigns = true) =>
    [
        $"captain {user.Nickname} {user.IsFreeNickname} {user.Photourl}",
        $"level {user.Level} {user.LevelExp} {user.LevelMinExp} {user.LevelMaxExp} {user.IsLevelUp}",
        $"fuel {user.Fuels} of {user.CurrentFuelMaxChargingAmount}",
        $"purse {user.Minerals} {user.SkillBooks} {user.EquipBoxes} {user.SpecialPieces} {user.DNAs} {user.Ge} {user.Stars}",
        $"scanner {user.CurrentScannerIdx} {user.LeaderLevel} {user.LeaderGauge} {user.ScanMoreRate} {user.IsLeaderLevelUp}",
        $"place {user.CurrentEraId} {user.CurrentSpaceId} {user.CurrentEpisodeId} {user.CurrentStageId} {Json(user.CurrentStageIdList)}",
        $"planets {Json(user.SpaceIdList)} adventure {user.HasBattlePlayData} pivot {Json(user.BattlePivotData)}",
        $"squads {user.CurrentFormationIdx} {Json(user.UserFormations)}",
        $"gadgets {Json(user.UserInfinityGadgets)}",
        $"contents {Json(user.ContentStatInfoList)}",
        $"difficulties {Json(Tables.CampaignStageTable13.Keys.Select(user.GetStageDifficulty).OfType<object>())}",
        .. user.UserClearedStages.Select(stage => $"stage {Json(stage)}"),
        .. user.UserHeroes.Select(hero => $"hero {hero.HeroIdx} {hero.HeroId} {hero.Name} {hero.Level} {(withSigns ? hero.Zodiac : 0)}"),
        .. user.UserPersonas.Select(persona =>
            $"persona {persona.PersonaIdx} {persona.PersonaId} {persona.HeroIdx} {persona.Level} " + (withSigns
            ? $"{persona.Zodiac} {persona.ZodiacBack} {persona.IsZodiacChanged} {Json(persona.SynergyBuff)}"
            : "")),
        .. user.UserPersonaSkills
            .Select(skill => $"skill {skill.PskillIdx} {skill.PskillId} {skill.GroupId} {skill.PersonaIdx} {skill.Level}"),
        .. user.UserPersonaGears.Select(gear => $"shade {gear.PgearIdx} {gear.PgearId} {gear.GroupId} {gear.PersonaIdx} {gear.Grade}"),
        .. user.UserHeroGears.Select(gear =>
            $"gear {gear.HgearIdx} {gear.HgearId} {gear.GroupId} {gear.HeroIdx} {gear.Category} {gear.Level} {gear.Locked} "
            + Json(gear.MainOption)),
        .. user.UserMaterialItems.Where(item => item.Quantity != 0).Select(item => $"item {item.ItemId} {item.Quantity}").Order(),
        .. user.ScannerInfo.Where(scanner => scanner.TicketCount.CurrentValue != 0)
            .Select(scanner => $"tickets {scanner.ScannerId} {scanner.TicketCount}").Order(),
    ];

    private static string Json(object? value) => GameJson.Serialize(value);
}
