namespace Kav.MockServer;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class MockDatabase
{
    public string GetUserInfoJsonFromFile() => ExistUserInfoToFile ? File.ReadAllText(path) : "";
}
