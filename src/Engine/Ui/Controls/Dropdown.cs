namespace Engine.Ui;

/// <summary>Shows one of several options on its label, and all of them in a list when it is tapped.</summary>
public class Dropdown : Control, IClickHandler
{
    private const float RowHeight = 56;
    private const float Margin = 12;
    private const int MostRows = 8;

    private readonly Subject<int> _changed = new();
    private SceneObject? _open;
    private int _index;

    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = value;
            SetSilently(_index);
        }
    } = [];

    public int Index
    {
        get => _index;
        set
        {
            var before = _index;
            SetSilently(value);

            if (_index != before)
                _changed.OnNext(_index);
        }
    }

    /// <summary>The present index on subscribing, then every change.</summary>
    public Observable<int> Values => _changed.Prepend(() => _index);

    public Label? Caption { get => field ??= Object.InChildren<Label>(includeInactive: true); set; }

    /// <summary>The list that it opens; without one, a list in the look of the theme.</summary>
    public DropdownList? OwnList { get; set; }

    public bool IsOpen => _open != null;

    public void SetSilently(int index)
    {
        _index = Math.Max(0, Math.Min(index, Options.Count - 1));

        if (Caption != null)
            Caption.Text = Options.Count > 0 ? Options[_index] : "";
    }

    public virtual void OnClick(PointerEvent pointer)
    {
        if (IsUsable && !IsOpen && Options.Count > 0)
            Open();
    }

    public void Close()
    {
        if (_open == null)
            return;

        OwnList?.PutBack(this);
        _open.Destroy();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    // A canvas of its own, so that no mask cuts the list off and a tap anywhere else closes it.
    private void Open()
    {
        _open = Canvas.Create("Options", layer: int.MaxValue).Object;
        _open.Add<TouchArea>().Clicked.Subscribe(_ => Close());

        if (OwnList is not null)
        {
            OwnList.Show(this, _open, Choose);
            return;
        }

        var (own, height) = (Rect.CanvasBounds, Math.Min(Options.Count, MostRows) * RowHeight + 2 * Margin);
        var top = own.Min.Y - height >= Canvas.Bounds.Min.Y ? own.Min.Y : own.Max.Y + height;
        var list = ScrollView.Create("List", _open, Margin);
        list.Rect.Pin(new Vector2(0.5f), new Vector2(own.Centre.X, top - height / 2), new Vector2(own.Width, height));
        list.Object.Add<Image>().Picture = Theme.Current.FindPicture(Theme.ListPicture);

        for (var index = 0; index < Options.Count; index++)
            AddRow(list.Content.Object, index);
    }

    private void AddRow(SceneObject list, int index)
    {
        var row = UiRect.Create("Option", list);
        (row.AnchorMin, row.SizeDelta, row.Padding) = (Vector2.UnitY, new Vector2(0, RowHeight), new Edges(Margin, 0, Margin, 0));
        var label = row.Object.Add<Label>();
        (label.Text, label.Color) = (Options[index], index == _index ? Theme.Current.Accent : Color.White);

        if (Caption != null)
            (label.Font, label.FontSize) = (Caption.Font, Caption.FontSize);

        row.Object.Add<Button>().Action = () => Choose(index);
    }

    private void Choose(int index)
    {
        Close();
        Index = index;
    }
}
