using Engine.Ui;

namespace Engine.Hosting;

/// <summary>Finds what a player can see, by a selector.</summary>
/// <remarks>
/// <c>btn_Menu</c> is a name, case ignored; <c>"Mail"</c> is a visible text; <c>btn_Menu#3</c> is the third of them, <c>#-1</c> the last;
/// <c>trs_Top/btn_Back</c> is one anywhere below the other.
/// </remarks>
public static class Sight
{
    private const float Faintest = 0.05f;

    private static readonly Vector2[] Probes =
        [new(0.5f), new(0.25f, 0.5f), new(0.75f, 0.5f), new(0.5f, 0.25f), new(0.5f, 0.75f),
            new(0.1f), new(0.9f), new(0.1f, 0.9f), new(0.9f, 0.1f)];

    public static SceneObject? Find(string selector) => All(selector).FirstOrDefault();

    /// <summary>All that match and can be seen, in the order of their trees.</summary>
    public static List<SceneObject> All(string selector)
    {
        List<SceneObject> found = [.. SceneManager.Current.All.Append(SceneManager.Current.Persistent)
            .Distinct().SelectMany(scene => scene.Roots)];

        for (var rest = selector; rest.Length > 0 && found.Count > 0;)
        {
            var slash = rest.IndexOf('/', rest[0] == '"' ? Math.Max(0, rest.LastIndexOf('"')) : 0);
            found = Narrow(found, slash < 0 ? rest : rest[..slash]);
            rest = slash < 0 ? "" : rest[(slash + 1)..];
        }

        return found;
    }

    /// <summary>The visible texts on and below an object, without their tags.</summary>
    public static List<string> TextsOf(SceneObject target) =>
        [.. target.AllInChildren<Label>().Where(label => label.Enabled && label.HasContent && IsVisible(label.Object))
            .Select(label => label.PlainText)];

    public static bool IsVisible(SceneObject target) =>
        target.ActiveInHierarchy && (target.Get<UiRect>() is null || (UiSpace.Of(target).Alpha >= Faintest && IsOnCanvas(target)));

    /// <summary>What masks and the screen's edge leave of a rectangle, in canvas units.</summary>
    public static Area VisiblePart(SceneObject target) =>
        target.Get<UiRect>() is { } rect ? rect.CanvasBounds.Intersect(UiSpace.Of(target.Parent).Clip).Intersect(Canvas.Bounds) : default;

    /// <summary>A point where a touch reaches the object, something in it, or the control that it belongs to.</summary>
    public static Vector2? OpenPoint(SceneObject target) => OpenPoint(target, orOwner: true);

    /// <summary>A point where a touch reaches the object or something in it, but nothing around it.</summary>
    public static Vector2? OwnPoint(SceneObject target) => OpenPoint(target, orOwner: false);

    private static Vector2? OpenPoint(SceneObject target, bool orOwner)
    {
        var area = VisiblePart(target);

        foreach (var probe in area.IsEmpty ? [] : Probes)
        {
            if (HitTest.Top(area.At(probe)) is { } hit && (hit == target || hit.IsBelow(target) || (orOwner && target.IsBelow(hit)))
                && UiGroup.Allows(hit))
                return area.At(probe);
        }

        return null;
    }

    private static bool IsOnCanvas(SceneObject target) =>
        target.InParents<Canvas>() is { Enabled: true } && VisiblePart(target) is { Width: >= 0, Height: >= 0 };

    private static List<SceneObject> Narrow(List<SceneObject> trees, string step)
    {
        var mark = step.LastIndexOf('#');
        var number = mark > 0 && int.TryParse(step.AsSpan(mark + 1), out var written) ? written : 0;
        var wanted = number != 0 ? step[..mark] : step;
        var found = new List<SceneObject>();

        foreach (var tree in trees)
            Collect(tree, wanted, found);

        found = [.. found.Distinct()];
        return number == 0 ? found : [.. found.Skip(number > 0 ? number - 1 : found.Count + number).Take(1)];
    }

    private static void Collect(SceneObject candidate, string wanted, List<SceneObject> found)
    {
        if (!candidate.ActiveSelf)
            return;

        var matches = wanted[0] == '"'
            ? candidate.Get<Label>() is { Enabled: true } label
                && label.PlainText.Equals(wanted.Trim('"'), StringComparison.OrdinalIgnoreCase)
            : candidate.Name.Equals(wanted, StringComparison.OrdinalIgnoreCase);

        if (matches && IsVisible(candidate))
            found.Add(candidate);

        for (var index = 0; index < candidate.Children.Count; index++)
            Collect(candidate.Children[index], wanted, found);
    }
}
