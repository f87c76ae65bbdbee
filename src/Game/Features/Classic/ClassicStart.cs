using Engine.Assets;
using Kav.App;
using Kav.Assets;

namespace Kav.Features.Classic;

/// <summary>Starts the game with the older generation of screens.</summary>
public static class ClassicStart
{
    private static readonly SceneType[] OwnScenes = [SceneType.Login, SceneType.Lobby, SceneType.Collection, SceneType.Scan];

    public static void Run()
    {
        GameStart.Run();
        UseScreens();
        SceneManager.Current.FindFirst<InitScene>()!.LoginScene = SceneOf(SceneType.Login).SceneAssetReference;
    }

    /// <summary>Turns a game whose UI is running over to the older screens, from its next change of scene on.</summary>
    public static void UseScreens()
    {
        CSceneBase.UseNewUiSystem = false;

        foreach (var type in OwnScenes)
            CSceneModel.Current.Replace(SceneOf(type));
    }

    public static CSceneData SceneOf(SceneType type) =>
        AssetStore.Current.Load<CSceneData>($"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/SceneModel/Classic/{type}.asset");
}
