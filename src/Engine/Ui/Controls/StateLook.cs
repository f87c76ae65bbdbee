namespace Engine.Ui;

/// <summary>The states that any element can be shown in, control or not.</summary>
public enum Look
{
    Normal,
    Focus,
    Pressed,
    Disabled,
    Locked,
}

/// <summary>Shows its object as focused (a frame around it), pressed, disabled or locked (a lock on it).</summary>
public sealed class StateLook : UiComponent
{
    private const float LargestLock = 64;

    private Image? _frame;
    private Image? _lock;

    public Look Look
    {
        get;
        set
        {
            field = value;
            Rect.SetPose(PoseSource.Look, StatePoses.Of(value));

            if (value == Look.Focus || _frame != null)
                (_frame ??= AddFrame()).Object.SetActive(value == Look.Focus);

            if (value == Look.Locked || _lock != null)
                (_lock ??= AddLock()).Object.SetActive(value == Look.Locked);
        }
    }

    private Image AddFrame()
    {
        var frame = AddPicture("Focus", Theme.FocusPicture);
        frame.Color = Theme.Current.Accent;
        return frame;
    }

    private Image AddLock()
    {
        var sign = AddPicture("Lock", Theme.LockPicture);
        sign.Object.Add<UiGroup>().Dim = 1 / StatePoses.Of(Look.Locked).Dim;
        Rect.Resized.Prepend(Rect.Placed.Size).Subscribe(size => PlaceLock(sign.Rect, size)).AddTo(this);
        return sign;
    }

    // On a wide button the lock stands before the words.
    private static void PlaceLock(UiRect sign, Vector2 room)
    {
        var size = new Vector2(Math.Min(Math.Min(room.X, room.Y) / 2, LargestLock));
        var isWide = room.X > 2 * room.Y;
        sign.Pin(new Vector2(isWide ? 0 : 0.5f, 0.5f), new Vector2(isWide ? room.Y * 0.3f : 0, 0), size);
    }

    private Image AddPicture(string name, string address)
    {
        var rect = UiRect.Create(name, Object);
        rect.InFlow = false;
        var image = rect.Object.Add<Image>();
        image.Picture = Theme.Current.FindPicture(address);
        return image;
    }
}

/// <summary>How each state shades an element.</summary>
internal static class StatePoses
{
    public static UiPose Of(ControlState state) => state switch
    {
        ControlState.Highlighted => UiPose.Rest with { Dim = 1.1f },
        ControlState.Pressed => Of(Look.Pressed),
        ControlState.Disabled => Of(Look.Disabled),
        _ => UiPose.Rest,
    };

    public static UiPose Of(Look look) => look switch
    {
        Look.Pressed => UiPose.Rest with { Scale = 0.97f, Dim = 0.78f },
        Look.Disabled => UiPose.Rest with { Grey = 0.85f, Dim = 0.62f },
        Look.Locked => UiPose.Rest with { Grey = 0.6f, Dim = 0.5f },
        _ => UiPose.Rest,
    };
}
