using Engine.Assets;
using Engine.Templates;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>A living figure inside a screen, on the foot of its rectangle: <c>&lt;fig_Hero Address="figure/x"/&gt;</c>.</summary>
[TemplateKind("fig")]
public sealed class FigureView : Graphic
{
    private const float FieldOfView = 16;
    private const float Pitch = 9;

    /// <summary>The share of the rectangle's height that lies below the feet.</summary>
    private const float Footroom = 0.08f;

    /// <summary>The rectangle's height as a multiple of the figure's, which leaves room for a raised weapon.</summary>
    private const float Headroom = 1.42f;

    /// <summary>Play clips on it, flash it, dissolve it. It runs on unscaled time.</summary>
    public Figure Figure => field ??= MakeFigure();

    /// <summary>The address of the figure's model; empty for none.</summary>
    public string Address
    {
        get;
        set
        {
            if (value != field)
                Figure.Model = value.Length > 0 ? AssetStore.Current.Load<FigureModel>(value) : null;

            ChangeLook(ref field, value);
        }
    } = "";

    /// <summary>The figure's turn away from the player, in degrees.</summary>
    public float Turn { get; set => Figure.Object.Yaw = 180 + (field = value); }

    public float Zoom { get; set; } = 1;

    public LivePicture Picture { get; } = new();

    public CameraView View
    {
        get
        {
            var height = (Figure.Model is { } model ? MathF.Max(model.Height, 2.2f * model.Radius) : 1) * Headroom / Zoom;
            var (rotation, halfHeight) = (Angles.Euler(Pitch, 0, 0), CameraView.HalfHeightOf(FieldOfView));
            var eye = Vector3.UnitY * (height * (0.5f - Footroom)) - Vector3.Transform(Vector3.UnitZ, rotation) * (height / 2 / halfHeight);
            return new CameraView(eye, rotation, halfHeight, Rect.Width / MathF.Max(Rect.Height, 1));
        }
    }

    protected override void Build(UiMesh mesh, Area bounds)
    {
        mesh.Texture = new UiTexture(null, Live: Picture);

        // A rendered picture's first row is its lowest.
        if (Address.Length > 0)
            mesh.AddQuad(bounds, new Vector4(0, 1, 1, 0), ColorAt(1), ColorAt(0), default);
    }

    protected override void OnEnabled() => VisibleWorld.Current.Views.Add(this);

    protected override void OnDisabled() => VisibleWorld.Current.Views.Remove(this);

    // It stands at the world's origin and not below the rectangle, whose place and scale are in canvas units.
    private Figure MakeFigure()
    {
        var stand = new SceneObject($"{Name} figure") { Yaw = 180 };
        stand.KeepAcrossScenes();
        this.Own(Disposable.Create(stand.Destroy));
        return stand.Add(new Figure { IsOnScreen = true, Unscaled = true });
    }
}
