using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

public sealed class Data_PanelLabStatDetail : ISetData
{
    public ACTOR_TYPE Target = ACTOR_TYPE.HERO;
    public long ActorIdx = -1;
}

/// <summary>The lesser stats of one hero or persona: accuracy, evasion, critical chance and heal power.</summary>
public sealed class Panel_Lab_StatDetail : SideWindow
{
    private Data_PanelLabStatDetail _shown = new();

    [Child("grp_Stat")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _rows = null!;

    public override void SetData(ISetData data)
    {
        _shown = (Data_PanelLabStatDetail)data;
        UpdateData();
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        // The level-up button stays within reach beside the window.
        CUserInfo.Instance.ObserveUpdateUserHero.Subscribe(_ => UpdateData()).AddTo(this);
        CUserInfo.Instance.ObserveUpdateUserPersona.Subscribe(_ => UpdateData()).AddTo(this);
    }

    protected override void HandBack() => Panel_Lab_Main.Current?.Page?.ActiveStatDetailToggle = false;

    private void UpdateData()
    {
        if (LabActor.Find(_shown.Target, _shown.ActorIdx) is { } actor)
            _rows.Show(actor.Stats());
    }
}
