namespace Kav.Ui.Framework;

// A list holds more than it shows. So Tab scrolls it on, and the keys of a page turn it while one of its cells is framed.
public sealed partial class UiManager
{
    private ScrollView? _finishedList;

    private static ScrollView? ListOf(Control control) =>
        control.Object.InParents<ScrollView>() is { Draggable: true } list && control.Object.IsBelow(list.Content.Object) ? list : null;

    /// <summary>The cell of a list that a control belongs to; anywhere else, and on a map, the control itself.</summary>
    private static UiRect CellOf(Control control)
    {
        if (ListOf(control) is not { } list)
            return control.Rect;

        var cell = control.Object;

        while (cell.Parent != list.Content.Object)
            cell = cell.Parent!;

        var (whole, room) = (cell.Get<UiRect>()!.CanvasBounds, list.Viewport.CanvasBounds);
        var isCell = whole.Width <= room.Width && whole.Height <= room.Height && whole.Contains(control.Rect.CanvasBounds.Centre);

        return isCell ? cell.Get<UiRect>()! : control.Rect;
    }

    /// <summary>
    /// All that can be pressed, line by line as one reads, or from the end. Lists are read cell by cell, and one that scrolls sideways is a
    /// single line.
    /// </summary>
    private static List<Control> Stops(int step)
    {
        var stops = SceneManager.Current.FindAll<Control>().FindAll(IsStop)
            .Select(stop => (Stop: stop, Cell: CellOf(stop).CanvasBounds.Centre, Area: stop.Rect.CanvasBounds))
            .OrderByDescending(stop => LineOf(ListOf(stop.Stop) is { Vertical: false } list ? list.Rect.CanvasBounds.Centre.Y : stop.Cell.Y))
            .ThenBy(stop => stop.Cell.X).ThenByDescending(stop => stop.Cell.Y)
            .ThenByDescending(stop => LineOf(stop.Area.Max.Y)).ThenBy(stop => stop.Area.Min.X)
            .Select(stop => stop.Stop).ToList();

        if (step < 0)
            stops.Reverse();

        return stops;

        static float LineOf(float y) => MathF.Round(y / LineHeight);
    }

    private static Control? NextIn(ScrollView list, Control? present, int step)
    {
        var stops = Stops(step);
        return stops.Skip(stops.IndexOf(present!) + 1).FirstOrDefault(stop => ListOf(stop) == list);
    }

    // Answers what has come into sight, and nothing where the list still shows some or has ended.
    private static Control? ScrollOn(Control present, int step)
    {
        if (ListOf(present) is not { } list || NextIn(list, present, step) is not null)
            return null;

        var (start, way) = (list.Offset, step * Math.Max(LineHeight, CellOf(present).CanvasBounds.Size[list.Vertical ? 1 : 0]));

        while (step > 0 ? list.Offset < list.Range : list.Offset > 0)
        {
            list.Offset += way;

            if (NextIn(list, present, step) is { } next)
                return next;
        }

        list.Offset = start;
        return null;
    }

    // Who has come to the end of a list finds its beginning when Tab leads there again.
    private Control EnterList(Control former, Control next, int step)
    {
        var (left, entered) = (ListOf(former), ListOf(next));
        var hasEnded = left != null && NextIn(left, former, step) is null;

        if (hasEnded)
            _finishedList = left;

        if (entered == null || entered != _finishedList || (entered == left && !hasEnded))
            return next;

        _finishedList = null;
        entered.Offset = step > 0 ? 0 : entered.Range;
        return NextIn(entered, null, step) ?? next;
    }

    private void TurnList(InputState input, Control present)
    {
        var (isDown, isUp) = (input.WasStruck(Key.PageDown), input.WasStruck(Key.PageUp));
        var step = isDown || input.WasPressed(Key.End) ? 1 : isUp || input.WasPressed(Key.Home) ? -1 : 0;

        if (step == 0 || ListOf(present) is not { } list)
            return;

        var page = list.Vertical ? list.Viewport.Height : list.Viewport.Width;
        list.Offset += step * (isDown || isUp ? page : list.Range);
        Frame(NextIn(list, null, -step));
    }
}
