using Kav.DevTools;

namespace Game.Tests.Online;

public sealed class ServerFolderTests : IDisposable
{
    private readonly DirectoryInfo _folders = Directory.CreateTempSubdirectory("servers-");

    public void Dispose() => _folders.Delete(recursive: true);

    [Theory]
    [InlineData("http://host/a", "http://host/b")]
    [InlineData("http://host", "http://host/a")]
    [InlineData("http://host:8080/A", "http://host:8080/a")]
    public void Two_addresses_share_no_data_folder_but_one_keeps_its_own(string one, string other)
    {
        Assert.NotEqual(FolderOf(one), FolderOf(other));
        Assert.Equal(FolderOf(one), FolderOf($"{one}/"));
    }

    [Fact]
    public void The_folder_of_an_earlier_version_is_taken_along_by_one_address_alone()
    {
        File.WriteAllText(Path.Combine(_folders.CreateSubdirectory("host_80").FullName, "credentials.dat"), "old");

        Assert.Equal("old", File.ReadAllText(Path.Combine(FolderOf("http://host/a"), "credentials.dat")));
        Assert.False(Directory.Exists(FolderOf("http://host/b")));
        Assert.True(Directory.Exists(FolderOf("http://host/a")));
    }

    private string FolderOf(string address) => ServerOption.FolderOf(new(address), _folders.FullName);
}
