using Engine.Tests;
using static Quillmarsh.Corvane.CPreferences;

namespace Game.Tests.Framework;

public sealed class LocalStoreTests : EngineTest
{
    private static string ConfirmationFile => DataFolder.Current.PathOf(CConfirmationManager.USER_CONFIRMATION_FILENAME);

    [Fact]
    public void Confirmations_are_on_the_disk_at_once()
    {
        SafeFile.WriteText(ConfirmationFile, """["CLEAR_1010", "CLEAR_1010"]""");
        var store = CConfirmationManager.Instance;

        store.AddConfirmation("OBJECT_7_1010");
        store.RemoveConfirmation("CLEAR_1010");

        Assert.Equal("[\n  \"CLEAR_1010\",\n  \"OBJECT_7_1010\"\n]", File.ReadAllText(ConfirmationFile));
        Assert.Equal([71010], store.GetConfirmationValueListByType("OBJECT"));
        Assert.Equal((false, -1), (store.HasConfirmation("CLEAR"), store.GetConfirmationValueByType("WARP")));
    }

    [Theory]
    [InlineData("WARP_OPEN_SPACE_3", "WARP_OPEN_SPACE", true)]
    [InlineData("WARP_OPEN_SPACE_NOTICE_3", "WARP_OPEN_SPACE", false)]
    [InlineData("OBJECT_7_1010", "OBJECT_7", true)]
    [InlineData("OBJECT_7_1010", "OBJECT_7_1010", true)]
    [InlineData("OBJECT_7_1010", "OBJECT_7_10", false)]
    [InlineData("RELATED_OBJECT_7", "OBJECT", false)]
    public void A_confirmation_is_found_by_its_whole_type_and_whole_ids(string stored, string asked, bool isFound)
    {
        CConfirmationManager.Instance.AddConfirmation(stored);

        Assert.Equal(isFound, CConfirmationManager.Instance.HasConfirmationOnlyType(asked));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("[\"CLEAR_10")]
    public void A_damaged_confirmation_file_is_kept_aside(string damaged)
    {
        SafeFile.WriteText(ConfirmationFile, damaged);
        CConfirmationManager.Instance.Load();

        Assert.Equal("[]", File.ReadAllText(ConfirmationFile));
        Assert.Equal(damaged, File.ReadAllText(ConfirmationFile + ".damaged"));
    }

    [Fact]
    public void A_new_identity_keeps_the_device_part_and_forgets_the_agreements()
    {
        var before = Preferences.DeviceID;
        Assert.Contains(before, File.ReadAllText(DataFolder.Current.PathOf(Settings.FileName)));
        Preferences.UserAgreement = Preferences.AdditionalDownloadsReceived = true;

        CPlatformManager.ResetDeviceId();

        Assert.NotEqual(before, Preferences.DeviceID);
        Assert.Equal(before.Split(':')[1], Preferences.DeviceID.Split(':')[1]);
        Assert.Equal((false, true), (Preferences.UserAgreement, Preferences.AdditionalDownloadsReceived));
    }

    [Theory]
    [InlineData(NETWORK_TYPE.MOCK_LOCAL, "NONE", DefaultStaticServerPrefix)]
    [InlineData(NETWORK_TYPE.API_LOCAL, "api", "tables")]
    [InlineData(NETWORK_TYPE.API_REMOTE, null, DefaultStaticServerPrefix)]
    public void Prefixes_follow_the_network_type_until_they_are_routed(NETWORK_TYPE type, string? api, string tables)
    {
        ApplicationProperties.Instance.LoadProperties(new PropertyFile("""
            quillmarsh:
              list: [1, 2]
              log: {action-log: FALSE}
              network.api-local: {api-server-prefix: api, static-server-prefix: tables}
            """));
        SetNetworkType = type;

        Assert.Equal((api, tables, false), (NetworkApiServerPrefix, NetworkStaticServerPrefix, EnableSendLog));

        SetNetworkRoutingUri("routed", "log", "");
        Assert.Equal(("routed", DefaultStaticServerPrefix), (NetworkApiServerPrefix, NetworkStaticServerPrefix));
    }

    [Theory]
    [InlineData("quillmarsh: {log: {action-log: 0}}")]
    [InlineData("a.b: 1\na: {b: 2}")]
    [InlineData("[1, 2]")]
    public void Bad_properties_are_an_error(string yaml) =>
        Assert.ThrowsAny<SystemException>(() => ApplicationProperties.Instance.LoadProperties(new PropertyFile(yaml)));
}
