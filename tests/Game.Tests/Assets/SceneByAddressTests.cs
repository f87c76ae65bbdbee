using Engine.Tests;
using Kav.Assets;

namespace Game.Tests.Assets;

public sealed class SceneByAddressTests : EngineTest
{
    [Fact]
    public void A_scene_is_loaded_by_its_address_by_way_of_the_empty_one()
    {
        var loaded = Game.Scenes.Loaded.Select(load => load.Scene.Name).ToLiveList();
        TemplateLibrary.Current.Define($"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Far", "<scene/>");

        CAddressableLoader.LoadAddressableSceneAsync("Far").Forget();
        Tick();

        Assert.Equal(["LoadingScene", "Far"], loaded);
    }
}
