/*
 * Draws the overlay from two lists that are rebuilt together about four times a second while the
 * panes are shown. Refresh refills tmpList with the units and _lines with the rows of the chosen
 * one, then resets both list views, whose rows ShowUnit and ShowLine fill by index. A click
 * changes the selection or isOpenedHash and calls Refresh again, so the rows hold no state of
 * their own.
 */
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.DevTools.Cheats;

/// <summary>A developer's overlay on the battle: all units on the left, and the chosen one's operations or stats on the right.</summary>
public sealed partial class DebugSkillOperation : Component
{
    private const float RefreshSeconds = 0.25f;
    private const float Indent = 24;

    private readonly List<CharacterEntity> tmpList = [];
    private readonly List<Line> _lines = [];

    private SceneObject trs_Overlay = null!;
    private SceneObject trs_Panes = null!;
    private Button btn_Fold = null!;
    private Toggle tgl_Stat = null!;
    private RecyclingList svl_Units = null!;
    private RecyclingList svl_Lines = null!;

    /// <summary>
    /// A place in tmpList, or -1 for nobody.
    /// </summary>
    private int currentSelectedEntityIdx = -1;
    /// <summary>
    /// Counted in unscaled time, so the refresh keeps its pace while the console slows the game to
    /// a hundredth.
    /// </summary>
    private double _refreshAt;

    public static DebugSkillOperation? Instance => BattleService<DebugSkillOperation>.Instance;

    public bool showDebug { get; set; }

    protected override void OnCreated()
    {
        BattleService<DebugSkillOperation>.Instance = this;
        svl_Units.Bind<UnitRow>(ShowUnit);
        svl_Lines.Bind<LineRow>(ShowLine);
        btn_Fold.Action = () => trs_Panes.SetActive(!trs_Panes.ActiveSelf);
        tgl_Stat.Changed.Subscribe(_ => Refresh()).AddTo(this);
    }

    protected override void OnUpdate()
    {
        trs_Overlay.SetActive(showDebug && BattleManager.Instance != null);

        // Not under a pressed button, whose row might become another's before it is let go.
        if (trs_Panes.ActiveInHierarchy && Time.Unscaled >= _refreshAt && !InputState.Current.IsHeld())
            Refresh();
    }

    private void Refresh()
    {
        _refreshAt = Time.Unscaled + RefreshSeconds;
        _lines.Clear();

        // QueryAll refills tmpList, so it must come before the lookup below. With 5 units left,
        // index 5 is past the end and the selection is dropped; ElementAtOrDefault then gives null
        // for -1, and the right pane stays empty.
        if (currentSelectedEntityIdx >= tmpList.QueryAll().Count)
            currentSelectedEntityIdx = -1;

        if (tmpList.ElementAtOrDefault(currentSelectedEntityIdx) is { } unit)
            _lines.AddRange(tgl_Stat.IsOn ? StatLinesOf(unit) : OperationLinesOf(unit));

        svl_Units.Reset(tmpList.Count);
        svl_Lines.Reset(_lines.Count);
    }

    private void ShowUnit(UnitRow row)
    {
        // Kept from the time of drawing: a click on the chosen unit clears the selection, and the
        // Refresh that follows renews the rows.
        var isSelected = row.Index == currentSelectedEntityIdx;

        (row.txt_Unit.Text, row.sp_Selected.Enabled) = (tmpList[row.Index].Name, isSelected);
        row.btn_Unit.Action = () =>
        {
            currentSelectedEntityIdx = isSelected ? -1 : row.Index;
            Refresh();
        };
    }

    private void ShowLine(LineRow row)
    {
        var line = _lines[row.Index];

        (row.txt_Line.ReadsRuns, row.txt_Line.Text) = (false, line.Text);
        row.trs_Indented.OffsetMin = new Vector2(line.Depth * Indent, 0);
        row.btn_Line.Object.SetActive(line.Key is not null);
        row.btn_Line.Action = () =>
        {
            if (!isOpenedHash.Remove(line.Key!))
                isOpenedHash.Add(line.Key!);

            Refresh();
        };

        // Places beyond the last value come back as a null name and 0, and are blanked, since a
        // recycled row would otherwise keep its old text.
        foreach (var (index, cell) in row.Cells.Index())
        {
            var (name, value) = line.Values.ElementAtOrDefault(index);
            (cell.Text, cell.Color) = (name is null ? "" : $"{name}  {value}", Theme.Current.Color(value == 0 ? "faint/60" : "text"));
        }
    }

    private sealed class UnitRow : ListCell
    {
        public Button btn_Unit = null!;
        public Image sp_Selected = null!;
        public Label txt_Unit = null!;
    }

    private sealed class LineRow : ListCell
    {
        public UiRect trs_Indented = null!;
        public Button btn_Line = null!;
        public Label txt_Line = null!;
        [Child("txt_Value")] public List<Label> Cells = [];
    }
}
