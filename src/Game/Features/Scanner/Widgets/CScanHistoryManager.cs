namespace Kav.Features.Scanner.Widgets;

/// <summary>A short list of wins, filled from the top. Once it is full, it takes no more until it is cleared.</summary>
public sealed class CScanHistoryManager : Component
{
    /// <summary>Shown while the list is empty.</summary>
    public SceneObject NoneObject = null!;

    public CScanIconHistoryPresenter[] m_HistoryList = [];

    public void Clear()
    {
        Array.ForEach(m_HistoryList, entry => entry.Object.SetActive(false));
        NoneObject.SetActive(true);
    }

    public void AddIconHistory(int iconId, int payout)
    {
        NoneObject.SetActive(false);

        if (Array.Find(m_HistoryList, entry => !entry.Object.ActiveSelf) is not { } free)
            return;

        free.Object.SetActive(true);
        free.SetData(iconId, payout);
    }

    protected override void OnCreated() => Clear();
}

/// <summary>One win in the history list.</summary>
public sealed class CScanIconHistoryPresenter : Presenter
{
    private Image sp_Icon = null!;
    private Label txt_Value = null!;

    public void SetData(int iconId, int payout)
    {
        sp_Icon.Show($"symbol/{iconId}");
        txt_Value.SetNumber(payout);
    }
}
