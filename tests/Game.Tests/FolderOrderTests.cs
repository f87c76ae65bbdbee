using System.Text.RegularExpressions;
using ContentBuilder.Baking;

namespace Game.Tests;

/// <summary>A folder of src/Game names only the types of its own rank and of the ranks before it.</summary>
public sealed class FolderOrderTests
{
    private static readonly string[][] Ranks =
    [
        ["Framework"], ["Assets", "Mvp"], ["Tables", "Packets"], ["ScanRules"], ["Sound"], ["UserData"], ["Net", "MockServer"],
        ["Battle/Rules"], ["Battle"], ["Ui"], ["Kept"], ["App"], ["Features", "Minigames"], ["Features/Classic"], ["DevTools"],
    ];

    private static readonly string[] Everywhere = ["Kav", "Data", "Net", "Packets", "Ui.Framework", "UserData"];

    // What a folder may name of later ones. Add a name only where the game's own vocabulary leaves no other way.
    private static readonly Dictionary<string, string> Exceptions = new()
    {
        // Its widget helpers set texts, pictures and resource amounts.
        ["Framework"] = "KavButtonHasText SpriteAtlas Words",

        // Data assets and tagged templates are typed by those who use them.
        ["Assets"] = "CBelowHudPanelView CPopupView CUserInfo SoundAssetData SPEECH_BUBBLE_TYPE_13 Tables",

        // Costs are asked for the player's own records.
        ["Tables"] = "CUserHeroGearVO CUserHeroVO CUserPersonaVO",

        // Attendance and unlocking send their own commands.
        ["UserData"] = """
            CAttendanceProtocolParameter CContentsOpenProtocolParameter CGameNetwork CombatPowerUtil
            CSetContentStatProtocolParameter RewardType SpawnHeroInfo
            """,

        // Commands lock the input.
        ["Net"] = "EventSystemScope",

        // The battle's scene opens its own screens, and carries comics.
        ["Battle"] = """
            AttributionManager Battle_Main Battle_Result Battle_ResultIntro BattleWords ButtonInfo CCampaignSceneConfig
            CLogManager CModelManager CSceneBase CSceneModel CUT_EVENT_TYPE CutEventSystemManager Data_BattleResult
            EventSystemScope IBattleExits IScenePlace KeptRequests MessageBoxInfo Panel_MinimapSelect Piece_AcquiredHero Popup_BattleIntro
            Popup_FirstTimeAcquiredHero UiManager
            """,

        // The top bar and the battle's screens lead to the rooms.
        ["Ui"] = """
            CApplicationManager CCampaignSceneConfig CCollectionSceneConfig CGlobalTimerManager CLobbySceneData CScanModel
            EntryTutorialManager LAB_CATEGORY LobbyDoors LobbySceneHandler LoginProcessManager MailRules MailState Panel_LobbyNew
            Piece_Option Popup_ItemRewardInfo Popup_Profile
            """,

        // The start opens the features' notices.
        ["App"] = """
            Data_PopupAttendanceEvent Data_PopupContentGuide Data_PopupMaintenance EntryTutorialManager MaintenanceType
            Panel_CampaignMap Panel_LobbyNew Piece_ContentOpen Popup_AttendanceEvent Popup_ContentGuide Popup_Maintenance
            """,
    };

    [Fact]
    public void No_folder_calls_a_later_one_except_as_listed()
    {
        var files = ContentSources.OfRepository().Code("src/Game")
            .Select(file => (Folder: FolderOf(file.Path), Code: Regex.Replace(file.Text, """//.*|"(\\.|[^"\\\n])*["]""", ""))).ToList();

        var homes = files.SelectMany(file => TypesIn(file.Code), (file, type) => (type, file.Folder, Space: NamespaceOf(file.Code)))
            .GroupBy(known => known.type).ToDictionary(type => type.Key, type => type.MinBy(known => RankOf(known.Folder)));

        var calls = (
            from file in files
            from name in NamesIn(file.Code)
            where homes.TryGetValue(name, out var home) && RankOf(home.Folder) > RankOf(file.Folder) && CanSee(file.Code, home.Space)
            select $"{file.Folder} -> {name}").Distinct().ToList();

        var allowed = Exceptions.SelectMany(pair => NamesIn(pair.Value), (pair, name) => $"{pair.Key} -> {name}").ToList();

        Assert.True(calls.All(allowed.Contains), $"Calls against the order:\n{string.Join('\n', calls.Except(allowed).Order())}");
        Assert.True(allowed.All(calls.Contains), $"Exceptions that can go:\n{string.Join('\n', allowed.Except(calls))}");
    }

    private static string FolderOf(string path) =>
        Ranks.SelectMany(rank => rank).Where(folder => path.Contains($"src/Game/{folder}/")).MaxBy(folder => folder.Length)
        ?? throw new InvalidOperationException($"The folder of {path} has no rank.");

    private static int RankOf(string folder) => Array.FindIndex(Ranks, rank => rank.Contains(folder));

    private static string NamespaceOf(string code) =>
        Regex.Match(code, @"^namespace (?:Kav\.)?([\w.]+)", RegexOptions.Multiline).Groups[1].Value;

    // Without this, a constant named like some minigame's class would count as a call.
    private static bool CanSee(string code, string space) => Everywhere.Contains(space) || Regex.IsMatch(code, $@"\b{space}[.;]");

    private static IEnumerable<string> TypesIn(string code) =>
        Regex.Matches(code, @"^(?:public|internal)[\w ]* (?:class|record|struct|interface|enum) (\w+)", RegexOptions.Multiline)
            .Select(match => match.Groups[1].Value);

    // A word after a dot is a member, and one before a brace, arrow or equals sign is being declared.
    private static IEnumerable<string> NamesIn(string code) =>
        Regex.Matches(code, @"(?<![.\w])[A-Z]\w+\b(?! (\{ get|=))").Select(match => match.Value).Distinct();
}
