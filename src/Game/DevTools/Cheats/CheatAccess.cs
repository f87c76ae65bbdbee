using Kav.Assets;
using Kav.Battle.Scene;

namespace Kav.DevTools.Cheats;

/// <summary>Who may cheat: anyone with an internal build; with any other, only a developer's start that plays offline.</summary>
public sealed class CheatAccess
{
    private bool _isAskedFor;

    public static bool IsGranted =>
        Const.IsInternalBuild || ((Current._isAskedFor || BattleTestMode.IsOn) && Launch.Current.Server is null
            && CPreferences.NetworkType == CPreferences.NETWORK_TYPE.MOCK_LOCAL);

    private static CheatAccess Current => GameLoop.Current.Service<CheatAccess>();

    public static void AskFor() => Current._isAskedFor = true;
}

internal sealed record CheatsOption()
    : StartOption("cheats", null, "Offline battles get the cheat console (the ` key), as with --stage. Plays on a throwaway save.")
{
    public override void Apply(Launch launch, string value) => launch.Prepare += CheatAccess.AskFor;
}

/// <summary>Marks an object that exists only for development: where nobody may cheat, it is gone before its first frame.</summary>
public sealed class DestroyIfRuntimeBuild : Component
{
    protected override void OnCreated()
    {
        if (!CheatAccess.IsGranted)
            Object.Destroy();
    }
}

/// <summary>Brings the cheat console into a scene. Only this stands in the scene's template, so a player never loads the console.</summary>
public sealed class CheatMount : Component
{
    private const int OverEveryScreen = 100;

    protected override void OnStarted() => Template.Instantiate(CheatPanel.Address, Canvas.Create("CheatConsole", OverEveryScreen).Object);
}
