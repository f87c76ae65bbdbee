namespace Kav.Ui.Framework;

/// <summary>Something that may take the back button, and answers whether it did.</summary>
public interface IExcutableWithBackButton
{
    bool OnBackButton();
}

/// <summary>A stack of back-button handlers that can also be read and cut in the middle.</summary>
public sealed class RandomAccessStack
{
    private readonly List<IExcutableWithBackButton> BackButtonList = [];

    public int Count => BackButtonList.Count;

    public void Push(IExcutableWithBackButton handler) => BackButtonList.Add(handler);

    public IExcutableWithBackButton? Peek() => BackButtonList.LastOrDefault();

    public IExcutableWithBackButton? Pop()
    {
        var handler = Peek();

        if (handler is not null)
            BackButtonList.RemoveAt(Count - 1);

        return handler;
    }

    /// <summary>Takes a handler out. Of one that was pushed more than once, the lowest goes.</summary>
    public void Remove(IExcutableWithBackButton handler) => BackButtonList.Remove(handler);

    public IExcutableWithBackButton? GetByIndex(int index, bool deleteResult)
    {
        var handler = BackButtonList.ElementAtOrDefault(index);

        if (deleteResult && handler is not null)
            Remove(handler);

        return handler;
    }
}
