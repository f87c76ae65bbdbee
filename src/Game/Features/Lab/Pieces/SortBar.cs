using Engine.Hosting;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

/// <summary>The sort button of a list with its window of choices, and the toggle for the direction.</summary>
public sealed partial class SortBar : Component, IStoryKeys
{
    [Child("btn_Sort")]
    private Button m_SortButton = null!;

    [Child("txt_Sort")]
    private Label m_SortText = null!;

    [Child("tgl_Order")]
    private Toggle m_OrderButton = null!;

    [Child("btn_SortBg")]
    private Button m_BgButton = null!;

    [Child("tgg_SortWindow")]
    private SceneObject m_SortWindow = null!;

    [Child("tgl_Sort")]
    private Dictionary<SortType, Toggle> m_SortToggles = null!;

    /// <summary>Setting it is not announced.</summary>
    public ListOrder Value
    {
        get => new(m_SortToggles.Chosen(), m_OrderButton.IsOn ? OrderType.ASC : OrderType.DESC);
        set
        {
            m_SortToggles.Choose(value.Sort);
            m_OrderButton.SetSilently(value.Order == OrderType.ASC);
            ShowSort(value.Sort);
        }
    }

    public bool OpenSortWindow
    {
        get => m_SortWindow.ActiveSelf;
        set
        {
            m_SortWindow.SetActive(value);
            m_BgButton.SetActive(value);
        }
    }

    public bool DisabledSort { set => m_SortButton.Interactable = m_OrderButton.Interactable = !value; }

    /// <summary>Fires when the player has chosen another sort or direction. The window stays open.</summary>
    public Observable<Unit> Changed => m_SortToggles.Choices().AsUnitObservable().Merge(m_OrderButton.Changed.AsUnitObservable());

    /// <summary>Acts as the player's choice would.</summary>
    public void SetSort(SortType sort) => m_SortToggles.GetValueOrDefault(sort)?.IsOn = true;

    // The back key closes the window, and not the page that it lies on.
    bool IStoryKeys.TryUse(Key key)
    {
        if (key != Key.Escape || !OpenSortWindow || Sight.OpenPoint(m_SortWindow) is null)
            return false;

        OpenSortWindow = false;
        return true;
    }

    protected override void OnCreated()
    {
        m_SortButton.Action = () => OpenSortWindow = !OpenSortWindow;
        m_BgButton.Action = () => OpenSortWindow = false;
        m_SortToggles.Choices().Subscribe(ShowSort).AddTo(this);
    }

    protected override void OnDisabled() => OpenSortWindow = false;

    private void ShowSort(SortType sort) => m_SortText.Text = CLabUtils.GetSortClientString(sort);
}
