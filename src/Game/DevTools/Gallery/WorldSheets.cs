using Engine.Assets;
using Engine.Graphics;

namespace Kav.DevTools.Gallery;

/// <summary>Lays figures and effects out side by side, each with its name below it.</summary>
internal static class WorldSheets
{
    private const float CaptionSize = 22;
    private const int EffectsInRow = 5;
    private const float RoomForLeaps = 1.6f;

    private static readonly string[] PersonaClips = ["idle", "directing", "appear", "skill", "disappear"];

    private static readonly string[] FighterClips =
    [
        "idle", "walk", "run", "spawn", "entrance", "warning", "attack0", "attack1", "attack2", "autoskill", "skill1", "skill2",
        "activeskill", "hit", "stun", "knockback", "airborne", "down", "death", "win", "lose", "pose", "ready", "skill0",
    ];

    public static void ShowCast(SceneObject stage, string[] addresses) =>
        ShowViews(stage, [.. addresses.Select(address => (address, "idle", WorldShelf.NameOf(address)))], turn: -4);

    public static void ShowClips(SceneObject stage, string address)
    {
        var clips = AssetStore.Current.Load<FigureModel>(address).IsSpirit ? PersonaClips : FighterClips;
        ShowViews(stage, [.. clips.Select(clip => (address, clip, clip))], turn: -40);
    }

    public static void ShowEffects(SceneObject stage, string[] addresses)
    {
        var alone = addresses.Length == 1;
        var camera = SampleFight.AddCamera(alone ? new Vector3(0, 10, 8) : new Vector3(0, 14, 5), new Vector3(0, alone ? 1.5f : 0, 24));
        Arena.Create("arena/bell_square", new Vector2(50, 70));

        foreach (var (index, address) in addresses.Order().Index())
        {
            var (row, column) = Math.DivRem(index, EffectsInRow);
            var place = alone ? new Vector3(-3, 0, 22) : new Vector3(column * 5.2f - 11, 0, 32 - row * 5.2f);
            var figure = Figure.Create("figure/linstock").Object;
            (figure.Position, figure.Yaw) = (place, 55);
            var effect = Effect.Play(address, place, figure.Yaw);
            effect.Loop = true;

            // Shots and hits are made around their own middle, and would stick in the floor.
            if (effect.Model!.Layers.All(layer => layer.Position == Vector3.Zero && layer.Mark < Mark.Seal))
                effect.Object.Position = figure.ToWorld(new Vector3(0, 1.1f, 2.4f));

            AddCaption(stage, WorldShelf.NameOf(address), camera.WorldToCanvas(place) - Vector2.UnitY * 2 * CaptionSize);
        }
    }

    public static void ShowGroundShapes(SceneObject stage)
    {
        var camera = SampleFight.AddCamera(new Vector3(0, 15, 8), new Vector3(0, 0, 23));
        Arena.Create("arena/bell_square", new Vector2(50, 70));

        foreach (var (index, kind) in Enum.GetValues<GroundShapeKind>().Index())
        {
            var (row, column) = Math.DivRem(index, EffectsInRow);
            var place = new Vector3(column * 5 - 10, 0, 27 - row * 7);
            new SceneObject($"{kind}") { Position = place }
                .Add(new GroundShape { Kind = kind, Radius = 2, InnerRadius = 1, Size = new Vector2(2, 4), Fill = 0.6f });
            AddCaption(stage, $"{kind}", camera.WorldToCanvas(place - Vector3.UnitZ * 2.7f));
        }
    }

    private static void ShowViews(SceneObject stage, (string Address, string Clip, string Caption)[] cells, float turn)
    {
        var rows = Math.Max(1, (int)MathF.Round(MathF.Sqrt(cells.Length / 2.6f)));
        var columns = (cells.Length + rows - 1) / rows;
        var size = Canvas.Bounds.Size / new Vector2(columns, rows);
        var height = MathF.Min(size.Y - CaptionSize, size.X * 1.7f);
        var backdrop = Place<Image>(stage, Vector2.Zero, Canvas.Bounds.Size);
        backdrop.Show(Theme.PlainPicture);
        (backdrop.Color, backdrop.BottomColor) = (Color.FromRgb(0x2A2860), Color.FromRgb(0x4A4288));

        foreach (var (index, (address, clip, caption)) in cells.Index())
        {
            var centre = new Vector2(index % columns + 0.5f, rows - index / columns - 0.5f) * size + Canvas.Bounds.Min;
            var raised = centre + Vector2.UnitY * (CaptionSize / 2 + height * (RoomForLeaps - 1) * 0.42f);
            var view = Place<FigureView>(stage, raised, new Vector2(size.X * 1.5f, height * RoomForLeaps));
            (view.Address, view.Turn, view.Zoom) = (address, turn, 0.92f / RoomForLeaps);
            view.Figure.Play(clip);
            view.Figure.Completed += _ => view.Figure.Play(clip);
            AddCaption(stage, caption, centre - Vector2.UnitY * (height / 2 - CaptionSize / 2));
        }
    }

    public static void AddCaption(SceneObject stage, string text, Vector2 at)
    {
        var label = Place<Label>(stage, at, new Vector2(text.Length, 2) * CaptionSize);
        (label.Text, label.FontSize, label.Alignment) = (text, CaptionSize, new Vector2(0.5f));
    }

    private static T Place<T>(SceneObject stage, Vector2 at, Vector2 size) where T : Graphic, new()
    {
        var rect = UiRect.Create(typeof(T).Name, stage);
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.AnchoredPosition) = (new Vector2(0.5f), new Vector2(0.5f), size, at);
        return rect.Object.Add<T>();
    }
}
