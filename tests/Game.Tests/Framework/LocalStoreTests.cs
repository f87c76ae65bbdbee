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
    [InlineData("CAMPAIGN_STAGE_CLEAR")]
    [InlineData("CAMPAIGN_STAGE_CLEAR_2147483648")]
    [InlineData("CAMPAIGN_STAGE_CLEAR_18100203_18100203")]
    public void An_entry_without_a_usable_number_counts_as_none(string spoilt)
    {
        SafeFile.WriteText(ConfirmationFile, $"[\"{spoilt}\", \"WARP_OPEN_SPACE_3\"]");
        var store = CConfirmationManager.Instance;

        Assert.Equal(-1, store.GetConfirmationValueByType("CAMPAIGN_STAGE_CLEAR"));
        Assert.Equal(3, store.GetConfirmationValueByType("WARP_OPEN_SPACE"));
        Assert.Empty(store.GetConfirmationValueListByType("CAMPAIGN_STAGE_CLEAR"));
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
    public void A_confirmation_file_that_another_program_holds_stops_nobody_and_keeps_what_it_says()
    {
        var store = CConfirmationManager.Instance;
        SafeFile.WriteText(ConfirmationFile, """["CLEAR_1010"]""");
        MessageBroker.Receive<SaveFailed>().Subscribe(failed => Assert.Fail($"Nothing was to be saved in {failed.FileName}."));

        using (File.Open(ConfirmationFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            store.AddConfirmation("OBJECT_7_1010");
            Assert.True(store.HasConfirmation("OBJECT_7_1010"));
        }

        Assert.True(store.HasConfirmation("CLEAR_1010"));
        Assert.Equal("[\n  \"CLEAR_1010\",\n  \"OBJECT_7_1010\"\n]", File.ReadAllText(ConfirmationFile));
    }

    [Fact]
    public void A_new_identity_keeps_the_device_part_and_forgets_the_agreements()
    {
        var before = Preferences.DeviceID;
        Assert.Equal(before, ICredentialStore.Current.Read(CPlatformManager.DEVICE_ID));
        Preferences.UserAgreement = Preferences.AdditionalDownloadsReceived = true;

        CPlatformManager.ResetDeviceId();

        Assert.NotEqual(before, Preferences.DeviceID);
        Assert.Equal(before.Split(':')[1], Preferences.DeviceID.Split(':')[1]);
        Assert.Equal((false, true), (Preferences.UserAgreement, Preferences.AdditionalDownloadsReceived));
    }

    [Fact]
    public void An_empty_identity_counts_as_none()
    {
        CPlatformManager.Instance.SetDeviceId("");
        Assert.NotEmpty(Preferences.DeviceID);

        ICredentialStore.Current.Write(CPlatformManager.DEVICE_ID, "");
        Assert.Null(ICredentialStore.ReadOrTakeOver(CPlatformManager.DEVICE_ID));
    }

    [Fact]
    public void What_signs_in_is_taken_out_of_the_settings_that_an_earlier_version_wrote()
    {
        const string device = ":5d6f7a8b9c0d1e2f3a4b5c6d7e8f9a0b", id = $"0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9{device}";
        const string formerId = $"ffffffff-4e5f-6071-8293-a4b5c6d7e8f9{device}", code = "KAV_ACCOUNT_PASSCODE_API_REMOTE";
        var settings = Settings.Current;

        SetNetworkType = NETWORK_TYPE.API_REMOTE;
        settings.Set(CPlatformManager.DEVICE_ID, id);
        settings.Set($"{id}_UserAgreement", 1);
        settings.Set($"{formerId}_UserAgreement", 1);
        settings.Set(code, "open sesame");
        settings.Set("KAV_ACCOUNT_USERID_API_REMOTE", "old");

        Assert.True(Preferences.UserAgreement);
        Assert.True(Kav.App.AuthManager.IsSignIn);
        Assert.Equal((id, "open sesame"), (Preferences.DeviceID, CUserInfo.Instance.PrefAccountPassCode));
        Assert.DoesNotContain(settings.Keys, key => key.Contains(device) || key == code || settings.GetString(key).Contains(device));
        Assert.Equal((id, "open sesame"), (ICredentialStore.Current.Read(CPlatformManager.DEVICE_ID), ICredentialStore.Current.Read(code)));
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
              network.api-remote-dev: {static-server-prefix: ~}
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
