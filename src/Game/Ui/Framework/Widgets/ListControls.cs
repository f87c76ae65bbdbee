namespace Kav.Ui.Framework;

/// <summary>Groups of toggles by what each stands for, and lists of cells made from an item template.</summary>
public static class ListControls
{
    /// <summary>The key of the toggle that is on; 0 while none is.</summary>
    public static T Chosen<T>(this Dictionary<T, Toggle> toggles) where T : struct, Enum =>
        toggles.FirstOrDefault(entry => entry.Value.IsOn).Key;

    /// <summary>Turns a toggle on without announcing it. A key without a toggle turns all off.</summary>
    public static void Choose<T>(this Dictionary<T, Toggle> toggles, T key) where T : struct, Enum =>
        toggles.ForAll(entry => entry.Value.SetSilently(entry.Key.Equals(key)));

    /// <summary>The key of each toggle that the player turns on.</summary>
    public static Observable<T> Choices<T>(this Dictionary<T, Toggle> toggles) where T : struct, Enum =>
        toggles.Select(entry => entry.Value.OnActiveAsUnitObservable().Select(_ => entry.Key)).Merge();

    /// <summary>Shows so many copies of an item template, using those of earlier lists again, and answers their cells in order.</summary>
    public static List<TCell> ShowCells<TCell>(this SceneObject item, int count) where TCell : class
    {
        var cells = new List<TCell>(count);

        Template.Repeat(item, Enumerable.Range(0, count), (copy, _) => cells.Add(copy.Get<TCell>()!));
        return cells;
    }

    /// <summary>Scrolls the list of an item template back to its first row.</summary>
    public static void Rewind(this SceneObject item) => item.InParents<ScrollView>()!.Offset = 0;

    /// <summary>Writes ids across a cell or page, for developers who have asked to see them.</summary>
    public static void ShowIds(this Component target, string ids)
    {
        if (CUserInfo.Instance.PrefDebugShowCharId)
            CUIFunc.AddDebugText(target.Object, ids, posY: 0, fontSize: 30);
    }
}
