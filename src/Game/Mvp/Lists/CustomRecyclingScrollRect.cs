namespace Ondrel;

/// <summary>A list whose cells are as long as their content, and whose screen says where it stands after each refresh.</summary>
public class CustomRecyclingScrollRect : RecyclingAdapter<ListCell>
{
    public const float KeepPosition = -10;

    public void Init(ICustomRecyclingScrollRectImpl impl)
    {
        FitsCells = true;
        Initialize(impl, impl.GetNewViewsHolder);
    }

    public void Refresh(int count, float position)
    {
        Reset(count);

        if (position > KeepPosition)
        {
            // The first time only measures the cells there.
            Position = position;
            Position = position;
        }
    }
}

public interface ICustomRecyclingScrollRectImpl : ICellCallbacks<ListCell>
{
    ListCell? GetNewViewsHolder();
}
