/*
 * Loads scenes by address, once in place of the current scene and once beside it. The templates
 * are defined in memory first, and a single tick carries out the load that was begun.
 */
using Engine.Tests;
using Kav.Assets;

namespace Game.Tests.Assets;

public sealed class SceneByAddressTests : EngineTest
{
    [Fact]
    public void A_scene_is_loaded_by_its_address_by_way_of_the_empty_one()
    {
        var loaded = Game.Scenes.Loaded.Select(load => load.Scene.Name).ToLiveList();
        // The loader is given only the short name, so the template has to lie under its base path.
        TemplateLibrary.Current.Define($"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Far", "<scene/>");

        // The task is not awaited, because it needs the tick that this thread runs next.
        CAddressableLoader.LoadAddressableSceneAsync("Far").Forget();
        Tick();

        Assert.Equal(["LoadingScene", "Far"], loaded);
    }

    [Fact]
    public void A_fetched_scene_comes_in_when_it_is_activated_and_gives_its_place_back_when_it_is_unloaded()
    {
        const string Aside = "scenes/Aside";
        TemplateLibrary.Current.Define(Aside, "<scene/>");
        var (manager, home) = (AddressableManager.Place(), Game.Scenes.Active);

        manager.LoadSceneAsync(Aside, LoadMode.Additive, activateOnLoad: false).Forget();
        Tick();
        // Loaded and active are separate states: without activateOnLoad the scene waits for
        // ActivateScene.
        Assert.Equal((true, false), (manager.IsLoaded(Aside), manager.IsActivate(Aside)));

        manager.ActivateScene(Aside);
        Assert.Equal((true, "Aside"), (manager.IsActivate(Aside), Game.Scenes.Active.Name));

        manager.UnloadScene(Aside);
        // Unloading the active scene has to make the earlier one active again.
        Assert.Equal((false, home), (manager.IsLoaded(Aside), Game.Scenes.Active));
    }
}
