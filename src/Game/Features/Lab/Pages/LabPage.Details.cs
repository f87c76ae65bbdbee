namespace Kav.Features.Lab;

// The side windows that open over the figure, and what makes way for them.
public abstract partial class LabPage
{
    private List<SceneObject> m_DetailStatHideUI = [];

    [Child("btn_Bg")]
    private Button m_ButtonBg = null!;

    private Toggle tgl_Detail = null!;

    public bool ActiveHideUIForDetailStat
    {
        set => m_DetailStatHideUI.ForEach(part => part.SetActive(value));
    }

    public bool ActiveButtonBg
    {
        set => m_ButtonBg.SetActive(value);
    }

    public bool ActiveStatDetailToggle
    {
        set => tgl_Detail.IsOn = value;
    }

    /// <summary>Closes whatever was opened over the page, and brings back what it had hidden.</summary>
    protected virtual void ClearSubPanel()
    {
        ActiveStatDetailToggle = false;
        MakeWay(false);
        Panel_Lab_Main.ClearPanel();
    }

    protected void MakeWay(bool isCovered) => (ActiveButtonBg, ActiveHideUIForDetailStat) = (isCovered, !isCovered);

    private void InitDetails()
    {
        tgl_Detail.Changed.Subscribe(ShowDetails).AddTo(this);
        m_ButtonBg.Action = ClearSubPanel;
    }

    private void ShowDetails(bool isOn)
    {
        MakeWay(isOn);

        if (isOn)
            Ui.OpenPanel<Panel_Lab_StatDetail>(new Data_PanelLabStatDetail { Target = Kind, ActorIdx = CurrentActorIdx });
        else
            Ui.GetPanel<Panel_Lab_StatDetail>()?.Leave();
    }
}
