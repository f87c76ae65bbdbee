namespace Kav.Ui.Hud;

/// <summary>One entry of a short list. Its fields are bound to the children of its copy of the template.</summary>
public abstract class ScrollItemBase
{
    public SceneObject gameObject { get; internal set; } = null!;

    public UiRect transform => gameObject.GetOrAdd<UiRect>();

    public virtual void SetVariables() => Binder.Bind(this, gameObject);
}

/// <summary>A short list that is rebuilt whole, one copy of a template for each entry. It finds its template by its name.</summary>
public sealed class ScrollItemContainer<T> : IItemList
    where T : ScrollItemBase, new()
{
    private const int AskForCount = -1;

    private readonly List<T> createdList = [];
    private Func<int>? cntDelegate;
    private Action<int, T>? initDelegate;
    private bool isInitialized;

    public SceneObject templateObj { get; set; } = null!;

    public SceneObject? ParentTrans { get; private set; }

    public UiRect? ParentRectTrans => ParentTrans?.Get<UiRect>();

    /// <summary>The scroll view whose content holds the entries.</summary>
    public ScrollView? Scroll => ParentTrans?.Parent?.Parent?.Get<ScrollView>();

    /// <summary>Setting it rebuilds the list.</summary>
    public int Count
    {
        get
        {
            Prepare();
            return createdList.Count;
        }
        set
        {
            Prepare();
            Refresh(value);
        }
    }

    public T this[int index] => createdList[index];

    /// <summary>Says how many entries there are and how one is filled. Builds nothing.</summary>
    public void Init(Func<int>? count, Action<int, T>? fill)
    {
        Prepare();
        (cntDelegate, initDelegate) = (count, fill);
    }

    /// <exception cref="InvalidOperationException">There is neither a count nor anybody to ask for it.</exception>
    public void Refresh(int forceCntSet = AskForCount)
    {
        if (!CheckPrepared())
            return;

        createdList.ForEach(item => item.gameObject.Destroy());
        createdList.Clear();

        var count = forceCntSet != AskForCount
            ? forceCntSet
            : cntDelegate?.Invoke() ?? throw new InvalidOperationException("[ScrollItemBase] Need cntDelegate to be setted");

        for (var index = 0; index < count; index++)
            createdList.Add(Make(index));

        // Only now, so that whoever fills an entry sees the whole list.
        if (initDelegate is not null)
            Foreach(initDelegate);
    }

    /// <summary>Puts a fresh copy in the place of one entry.</summary>
    public void RefreshAtIndex(int idx)
    {
        if (!CheckPrepared())
            return;

        if (idx < 0 || idx >= createdList.Count)
            throw new ArgumentOutOfRangeException(nameof(idx), idx, $"ERR the list has {createdList.Count} entries");

        var place = createdList[idx].gameObject.SiblingIndex;
        createdList[idx].gameObject.Destroy();
        createdList[idx] = Make(idx);
        createdList[idx].gameObject.SiblingIndex = place;
        initDelegate?.Invoke(idx, createdList[idx]);
    }

    public void Foreach(Action<int, T> visit)
    {
        for (var index = 0; index < createdList.Count; index++)
            visit(index, createdList[index]);
    }

    void IItemList.Attach(SceneObject item) => templateObj = item;

    private void Prepare()
    {
        if (isInitialized)
            return;

        templateObj.SetActive(false);
        (isInitialized, ParentTrans) = (true, templateObj.Parent);
    }

    private bool CheckPrepared()
    {
        if (!isInitialized)
            Log.Warning("[ScrollItemBase] Call Init first");

        return isInitialized;
    }

    private T Make(int index)
    {
        var item = new T { gameObject = Template.Copy(templateObj, ParentTrans) };
        item.gameObject.Name = $"{templateObj.Name}_{index}(instanced)";
        item.SetVariables();
        return item;
    }
}
