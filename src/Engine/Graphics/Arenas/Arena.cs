using Engine.Assets;

namespace Engine.Graphics;

/// <summary>Shows an arena around the world's origin, wherever its object stands, and lends the world its light.</summary>
public sealed class Arena : Visual
{
    public ArenaModel? Model { get; private set; }

    public ArenaLayout? Layout { get; private set; }

    /// <param name="field">Width and depth of the field in metres.</param>
    public static Arena Create(string address, Vector2 field, SceneObject? parent = null)
    {
        var model = AssetStore.Current.Load<ArenaModel>(address);
        var arena = new SceneObject(model.Name, parent).Add<Arena>();
        arena.Show(model, field);
        return arena;
    }

    public void Show(ArenaModel model, Vector2 field)
    {
        (Model, Layout) = (model, model.LayoutFor(field));
        StageLook.Current.Reset();
    }
}
