/*
 * Fixes the rules of the object tree: which objects a search finds and in what order, how
 * placement passes from parent to child and back, and which parent is refused. The trees are built
 * through the SceneObject constructor, and the results are read straight away without ticking the
 * loop.
 */
namespace Engine.Tests.Objects;

public sealed class HierarchyTests : EngineTest
{
    [Fact]
    public void Searches_go_depth_first_and_pass_over_inactive_objects_unless_asked()
    {
        var root = new SceneObject("root");
        var hidden = new SceneObject("Hidden", root, active: false);
        var deep = new SceneObject("Item", hidden).Add<Plain>();
        var near = new SceneObject("Item", root).Add<Plain>();

        // The hidden item comes first in depth-first order, but its parent is inactive, so the
        // default search passes over it.
        Assert.Same(near, root.InChildren<Plain>());
        Assert.Equal([deep, near], root.AllInChildren<Plain>(includeInactive: true));
        // The search for a component by name ignores case and looks into inactive objects; the
        // plain one in the next line minds the case.
        Assert.Same(deep, root.FindByName<Plain>("ITEM"));
        Assert.Null(root.FindByName("item"));
        Assert.Same(near.Object, root.Find("Item"));
        Assert.Same(deep.Object, root.Find("Hidden/Item"));
        Assert.Same(near.Object, Game.Scenes.FindByName("Item"));
    }

    [Fact]
    public void A_quarter_turn_takes_forward_to_the_right_and_children_along()
    {
        var parent = new SceneObject("parent") { Position = new Vector3(1, 0, 0), Yaw = 90, LocalScale = new Vector3(2) };
        var child = new SceneObject("child", parent) { LocalPosition = Vector3.UnitZ };

        AssertNear(Vector3.UnitX, child.Forward);
        // The local (0, 0, 1) is scaled to (0, 0, 2), turned to (2, 0, 0) and moved by the
        // parent's (1, 0, 0).
        AssertNear(new Vector3(3, 0, 0), child.Position);
        AssertNear(child.Position, child.LocalToWorld.Translation);

        child.SetParent(null, keepWorldPlacement: true);
        AssertNear(new Vector3(3, 0, 0), child.LocalPosition);
        Assert.Equal(90, child.Yaw, 0.01f);
    }

    [Fact]
    public void A_scale_of_zero_makes_no_NaN()
    {
        var flat = new SceneObject("flat") { LocalScale = new Vector3(2, 0, 0) };
        var child = new SceneObject("child", flat) { Position = new Vector3(4, 5, 6) };

        // On x, 4 / 2 gives 2. The axes scaled to zero cannot be undone by division, so they give
        // 0 instead of infinity or NaN.
        Assert.Equal(new Vector3(2, 0, 0), child.LocalPosition);
    }

    [Fact]
    public void An_object_cannot_become_its_own_descendant()
    {
        var parent = new SceneObject("parent");

        Assert.Throws<InvalidOperationException>(() => parent.SetParent(new SceneObject("child", parent)));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.Equal(0, Vector3.Distance(expected, actual), 1e-4f);
}
