/*
 * Defines the start options that open single test scenes, and two samples that the bridge and
 * mascot options reach by key. The minimap, scan and clip options resolve their value in Apply and
 * leave the opening of the scene to the launch.Start callback. The bridge and mascot options
 * ignore their value and hand the key of their sample to ScreenOption.
 */
using Kav.DevTools.Battles;
using Kav.DevTools.Gallery;
using Kav.DevTools.Samples;
using Kav.Features.Campaign;

namespace Kav.DevTools.TestScenes;

internal sealed record MinimapTestOption()
    : StartOption("minimap-test", "[STAGE]", "Walks the route of an adventure, such as 1-7, with its comics and without its battles.")
{
    public override void Apply(Launch launch, string value)
    {
        // Without a value the stage is the first row of the adventure table, so the tables have to
        // be loaded before the choice.
        Tables.LoadPackaged();
        var stageId = value.Length > 0 ? StageOption.Find(value) : Tables.CampaignAdvStageTable13.Values.First().stage_id;

        if (!CCampaignUtils.IsAdventure(stageId))
            throw new FormatException($"The stage {value} is no adventure.");

        launch.Start = () =>
        {
            CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;

            // Fills in an account id only when none is stored, so an existing one stays in use.
            if (CUserInfo.Instance.PrefAccountUserId.Length == 0)
                CUserInfo.Instance.SetPrefAccountUserId("developer");

            CMinimapTestSceneBase.Open(stageId);
        };
    }
}

internal sealed record ScanTestOption()
    : StartOption("scan-test", "space|lines", "Spins the scanner's mathematics, or the slot with paylines, without the scanner.")
{
    public override void Apply(Launch launch, string value)
    {
        // Resolved outside the callback, so an unknown word or an empty value throws before
        // launch.Start is set.
        var address = value switch
        {
            "space" => TestSpaceScanView.Address,
            "lines" => TestScanView.Address,
            _ => throw new FormatException($"--scan-test is space or lines, not '{value}'."),
        };

        launch.Start = () =>
        {
            CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;
            Template.Instantiate(address, Canvas.Create("ScanTest").Object);
        };
    }
}

internal sealed record ClipTestOption()
    : StartOption("clip-test", "[HERO]", "Plays and poses a hero's clips, with their effects and sounds.")
{
    public override void Apply(Launch launch, string value)
    {
        Tables.LoadPackaged();
        // A given value is looked up in HeroBasicTable; an empty one takes the table's first row,
        // which again needs the tables loaded.
        var hero = value.Length > 0 ? SquadOption.Actor(Tables.HeroBasicTable, value, "hero") : Tables.HeroBasicTable.Values.First();

        launch.Start = () =>
        {
            UiBoot.RunStandalone();
            TestingAnimClipPlayer.Open(hero.repository);
        };
    }
}

internal sealed record BridgeTestOption() : StartOption("bridge-test", null, "Shows the bridge's layout and hero list without its rules.")
{
    public override void Apply(Launch launch, string value) => new ScreenOption().Apply(launch, new BridgeTestSample().Key);
}

internal sealed record MascotTestOption() : StartOption("mascot-test", null, "Moves and turns the mascot by keyboard.")
{
    public override void Apply(Launch launch, string value) => new ScreenOption().Apply(launch, new MascotTestSample().Key);
}

internal sealed class BridgeTestSample() : ScreenSample("panel_bridge_test", () =>
{
    /// <summary>
    /// The recruits come before the panel, because ShowHeroes is handed the linked heroes as they
    /// are at that moment.
    /// </summary>
    OfflineSession.Recruit(heroes: 9);
    Panel_Bridge_test.Open().ShowHeroes(Features.Bridge.GridModel_BridgeCell.OfLinkedHeroes());
}), IPreview;

internal sealed class MascotTestSample() : ScreenSample("popup_testdavuzaz", () =>
{
    TemplatePreview.AddGround(Canvas.Create("Backdrop").Object);
    UiManager.Instance.OpenPopup<Popup_TestDavuzaz>(new Data_PopupTestDavuzaz());
}), IPreview;
