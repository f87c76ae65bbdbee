using System.Text.RegularExpressions;
using Engine.Hosting;

namespace Soak.Presses;

/// <summary>A tap on a spot, or the stroke of a key.</summary>
/// <param name="Name">What it presses. Things in a row share one name.</param>
/// <param name="IsPromising">Whether it looks as if something came of it. All else is pressed only for where it may lead.</param>
internal sealed record Press(string Name, bool IsPromising, Vector2 Spot = default, Key? Stroke = null)
{
    private const int Columns = 64;
    private const int Rows = 36;

    private static readonly Key[] Keys =
        [Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down, Key.D1, Key.T];

    public override string ToString() => string.Join('/', Name.Split('/').TakeLast(3));

    /// <summary>All that looks usable now, and the keys. Of things in a row, the first and the last stand for all.</summary>
    public static List<Press> All()
    {
        var rows = from place in Enumerable.Range(0, Rows * Columns)
                   let spot = Canvas.Bounds.At(new((place % Columns + 0.5f) / Columns, (place / Columns + 0.5f) / Rows))
                   let target = UiEvents.Nearest<IClickHandler>(HitTest.Top(spot))
                   where target != null && !IsIdleByRight(target)
                   group spot by target into targets
                   group targets by NameOf(targets.Key);

        var taps = rows.SelectMany(row => row.Take(1).Union(row.TakeLast(1))).Select(spots => On(spots.Key, [.. spots])).ToList();

        // What takes no taps is there to be watched.
        return [.. taps, .. Keys.Select(key => new Press($"key {key}", taps.Count > 0 && IsPromisingKey(key), Stroke: key))];
    }

    private static Press On(SceneObject target, List<Vector2> spots)
    {
        var centre = spots.Aggregate(static (one, other) => one + other) / spots.Count;

        return new Press(NameOf(target), target.Get<Control>() != null, spots.MinBy(spot => Vector2.Distance(spot, centre)));
    }

    // What is greyed, and the tab that is open already.
    private static bool IsIdleByRight(SceneObject target) =>
        target.Get<Control>() is { IsUsable: false } or Toggle { IsOn: true, Group.AllowsNone: false };

    private static bool IsPromisingKey(Key key) => key == Key.Escape ? HasWayBack : key == Key.Enter && UiManager.MainButton != null;

    // Not in a sample that stands in no scene, nor while the button for it is grey.
    private static bool HasWayBack => CSceneModel.Current.CurrentSceneType != SceneType.Init
        && !Sight.All("btn_Back").Exists(static back => back.Get<Button>() is { IsUsable: false });

    // Some lists number their rows.
    private static string NameOf(SceneObject target) => Regex.Replace(target.Path, @"_\d+(?=\(instanced\))", "");
}
