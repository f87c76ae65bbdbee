using Kav.Assets;

namespace Kav.App;

/// <summary>Where the game begins when no developer option says otherwise.</summary>
public static class GameStart
{
    public const string Title = "Second Match";

    public static void Run()
    {
        Template.LoadScene(Const.InitScenePath);
        Ondrel.Bootstrap.Startup();
    }
}
