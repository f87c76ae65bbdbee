namespace Engine.Tests.Storage;

public sealed class StorageTests : EngineTest
{
    [Fact]
    public void Settings_survive_a_restart_and_values_of_another_kind_fall_back()
    {
        using var folder = new DataFolder();
        SafeFile.WriteText(folder.PathOf(Settings.FileName), """{ "volume": { "music": 1 }, "speed": 2 }""");

        Restart(folder.Root);
        Settings.Current.Set("name", "Wick");
        Restart(folder.Root);

        var kept = Settings.Current;
        Assert.Equal(("Wick", 2, 7), (kept.GetString("name"), kept.GetInt("speed"), kept.GetInt("volume", 7)));
    }

    [Fact]
    public void A_trifle_is_not_worth_a_write_of_its_own_and_survives_a_restart_all_the_same()
    {
        using var folder = new DataFolder();
        Restart(folder.Root);
        Settings.Current.SetTrifle("said", "Boo");
        Tick();
        Assert.False(File.Exists(folder.PathOf(Settings.FileName)));

        Restart(folder.Root);
        Assert.Equal("Boo", Settings.Current.GetString("said"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"half\": ")]
    [InlineData("[1]")]
    public void A_damaged_file_is_set_aside_and_never_overwritten(string damaged)
    {
        using var folder = new DataFolder();

        for (var start = 0; start < 2; start++)
        {
            SafeFile.WriteText(folder.PathOf(Settings.FileName), damaged);
            Restart(folder.Root);
            Assert.True(Settings.Current.WasDamaged);
            Settings.Current.Set("new", 1);
            Tick();
        }

        Assert.Equal([damaged, damaged], Directory.GetFiles(folder.Root, "*.damaged*").Select(File.ReadAllText));
    }

    [Fact]
    public void Settings_that_another_program_holds_are_a_fault_of_the_disk_that_names_them()
    {
        var path = DataFolder.Current.PathOf(Settings.FileName);
        SafeFile.WriteText(path, "{}");

        using (File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Contains(path, Assert.Throws<IOException>(() => Settings.Current).Message);
    }

    [Fact]
    public void A_write_that_fails_leaves_the_old_file_and_is_announced()
    {
        var failures = new List<SaveFailed>();
        MessageBroker.Receive<SaveFailed>().Subscribe(failures.Add);
        Settings.Current.Set("kept", 1);
        Tick();

        var path = DataFolder.Current.PathOf(Settings.FileName);
        Directory.CreateDirectory(path + ".tmp");
        Settings.Current.Set("lost", 2);
        Tick(3);

        Assert.Single(failures);
        Assert.Contains("kept", File.ReadAllText(path));

        // Once the disk is well again, quitting makes up for it.
        Directory.Delete(path + ".tmp");
        Settings.Current.Dispose();
        Assert.Contains("lost", File.ReadAllText(path));
    }

    [Theory]
    [InlineData("")]
    [InlineData(".")]
    [InlineData("..")]
    [InlineData("a/../../b")]
    [InlineData("/etc/passwd")]
    public void No_name_leads_out_of_its_folder(string name)
    {
        Assert.False(SafePath.IsPlainName(name));
        Assert.Throws<ArgumentException>(() => DataFolder.Current.PathOf(name));
    }

    [Fact]
    public void A_folder_has_one_claimant_at_a_time_and_an_unusable_one_refuses_nobody()
    {
        var folder = DataFolder.Current.Root;

        using (var first = new FolderClaim(folder))
        using (var second = new FolderClaim(folder))
            Assert.Equal((false, true), (first.IsRefused, second.IsRefused));

        SafeFile.WriteText(DataFolder.Current.PathOf("file"), "");
        using var later = new FolderClaim(folder);
        using var unusable = new FolderClaim(DataFolder.Current.PathOf("file"));
        Assert.False(later.IsRefused || unusable.IsRefused);
    }

    [Fact]
    public void Credentials_are_for_their_owner_and_an_unreadable_store_is_not_an_empty_one()
    {
        var path = DataFolder.Current.PathOf(FileCredentialStore.FileName);
        Assert.Null(ICredentialStore.Current.Read("guest"));

        ICredentialStore.Current.Write("guest", "sesame");
        Assert.Equal("sesame", ICredentialStore.Current.Read("guest"));

        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));

        File.WriteAllText(path, "{\"guest\": \"sesa");
        Assert.DoesNotContain("sesa", Assert.Throws<IOException>(() => ICredentialStore.Current.Read("guest")).ToString());
    }
}
