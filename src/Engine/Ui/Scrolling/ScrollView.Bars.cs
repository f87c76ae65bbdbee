namespace Engine.Ui;

public partial class ScrollView
{
    /// <summary>Follows the main axis, moves it, and is hidden while everything fits.</summary>
    public Scrollbar? Scrollbar
    {
        get;
        set
        {
            field = value;
            value?.Changed.Where(_ => field == value).Subscribe(share => Jump(Main, Aligned(value, share) * Main.Range)).AddTo(this);
        }
    }

    /// <summary>The second bar of a view that scrolls both ways: that of the horizontal axis.</summary>
    public Scrollbar? SideScrollbar
    {
        get;
        set
        {
            field = value;
            value?.Changed.Where(_ => field == value).Subscribe(share => Jump(_x, Aligned(value, share) * _x.Range)).AddTo(this);
        }
    }

    /// <summary>If set, the viewport gives way to each bar while that is shown, and leaves this gap. Otherwise bars lie over it.</summary>
    public float? BarSpacing { get; set; }

    /// <summary>Content is counted from its top left, so a bar that grows towards that corner runs against it.</summary>
    private static float Aligned(Scrollbar bar, double share) => (float)(bar.Way is FillWay.Up or FillWay.Left ? 1 - share : share);

    private static void ShowBar(Scrollbar? bar, ScrollAxis axis, float viewLength)
    {
        if (bar == null)
            return;

        bar.Object.SetActive(axis.Range > 0);
        bar.VisibleShare = (float)(viewLength / Math.Max(viewLength + axis.Range, 1));
        bar.SetSilently(Aligned(bar, axis.Share));
    }

    private void ShowBars()
    {
        ShowBar(Scrollbar, Main, Viewport.Placed.Size[Vertical ? 1 : 0]);
        ShowBar(SideScrollbar, _x, Viewport.Placed.Width);
    }

    private void MakeRoomForBars()
    {
        if (BarSpacing is not { } spacing)
            return;

        var (upright, level) = Vertical ? (Scrollbar, SideScrollbar) : (null, Scrollbar);
        var room = Viewport.SizeDelta = new Vector2(RoomFor(upright, 0), RoomFor(level, 1));

        // Neither reaches into the corner that the other leaves free.
        upright?.Rect.SizeDelta = upright.Rect.SizeDelta with { Y = room.Y };
        level?.Rect.SizeDelta = level.Rect.SizeDelta with { X = room.X };

        float RoomFor(Scrollbar? bar, int across) => bar is { Object.ActiveSelf: true } ? -bar.Rect.SizeDelta[across] - spacing : 0;
    }
}
