using Engine.Animation;
using Kav.Features.Scanner;
using Kav.Sound;
using static Kav.Data.CAMPAIGN_MAP_OBJECT_TYPE_13;

namespace Kav.Features.Campaign;

/// <summary>Something beside the road: a torch, a crack, a scanner or a trace of embers.</summary>
public sealed partial class CCampaignStageObjectPresenter : Presenter<ICampaignStageObjectView>
{
    private CampaignMapObject13Data? m_ObjectInfo;
    private bool _awaitsChange;

    public static bool IsScanner(CAMPAIGN_MAP_OBJECT_TYPE_13 type) => type == SCANNER_UNIT;

    public static bool IsCrack(CAMPAIGN_MAP_OBJECT_TYPE_13 type) => type == CRACK_IN_SPACETIME;

    /// <param name="isPlayable">The object keeps its former look until <see cref="PlayAnimation"/> plays the change.</param>
    public void Setup(CampaignMapObject13Data info, bool isPlayable)
    {
        (m_ObjectInfo, _awaitsChange) = (info, isPlayable);

        if (!isPlayable)
            ShowRow();
        else if (info.grade > 0)
            PlayObject(info.grade - 1);

        if (!IsScanner(info.type))
            return;

        if (Tables.ScannerTable[info.uid] is { } scanner)
            View.SetBaseText(scanner.scan_name);

        View.OnClickObjectAsObservable()?.Subscribe(_ => EnterScanner(info)).AddTo(this);
    }

    public void PlayAnimation()
    {
        if (m_ObjectInfo is null)
            return;

        _awaitsChange = false;
        Sounds.Play(m_ObjectInfo.type switch { CRACK_IN_SPACETIME => "crack.close", SCANNER_UNIT => "scan.open", _ => "lamp.light" });
        ShowRow();
        View.Celebrate();
    }

    public void PlayObject(int grade)
    {
        switch (m_ObjectInfo?.type, grade)
        {
            case (TORCH, 1): View.PlayAnimation("on"); break;
            case (TORCH, 2): View.PlayAnimation("on2"); break;
            case (SCANNER_UNIT, 1): PlayScanner(); break;
            case (ENERGY_RESPONSE, 0): View.PlayAnimation("Energy_Out"); break;
            case (ENERGY_RESPONSE, 1): View.PlayAnimation("Energy_idle"); break;
        }
    }

    /// <summary>A scanner that has not been visited since it opened calls for attention.</summary>
    public void PlayScanner() =>
        View.PlayAnimation(CONFIRMATION_TYPE.CAMPAIGN_STAGE_SCANNER_OPEN.IsPending(m_ObjectInfo!.object_id) ? "Open" : "On");

    // The map also comes back from behind the bridge, which must not give a waiting change away.
    protected override void OnEnabled()
    {
        if (m_ObjectInfo is not null && !_awaitsChange)
            ShowRow();
    }

    private static void EnterScanner(CampaignMapObject13Data scanner)
    {
        if (scanner.grade != 1)
        {
            var opener = Tables.CampaignMapObjectTable13.OpenerOf(scanner.uid)?.title3;
            Refusal.Toast(Words.With("SCAN_SCANNER_TITLE_TEXT", "{STAGE_NO}", opener ?? ""));
            return;
        }

        CONFIRMATION_TYPE.CAMPAIGN_STAGE_SCANNER_OPEN.Remove(scanner.object_id);
        CUserInfo.Instance.SetCurrentScannerIdx(scanner.uid);
        CUserInfo.Instance.collectionFromLobby = false;
        CBelowHudPanelModel.Current.CloseAll();
        CSceneModel.Current.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = false });
    }

    private void ShowRow()
    {
        if (m_ObjectInfo!.changes == CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13.SHOW)
            PlayObject(m_ObjectInfo.grade);
        else
            View.Hide();
    }
}

public interface ICampaignStageObjectView
{
    bool SetTooltip { set; }

    int SetTooltipText { set; }

    void PlayAnimation(string name);

    /// <summary>Lets the object fade away, and then switches it off.</summary>
    void Hide();

    /// <summary>Throws the sparks that go with a change.</summary>
    void Celebrate();

    /// <summary>Fires when the object is clicked. Null for one without a button.</summary>
    Observable<Unit>? OnClickObjectAsObservable();

    void SetBaseText(string text);
}

public sealed class CCampaignStageObjectView : View, ICampaignStageObjectView
{
    [Child("trs_Tooltip")] private SceneObject? m_Tooltip = null!;
    [Child("txt_Tooltip")] private Label? m_TooltipText = null!;
    [Child("btn_Object")] private Button? m_Button = null!;
    [Child("txt_Name")] private Label? m_BaseText = null!;
    private SceneObject trs_Change = null!;

    public bool SetTooltip { set => m_Tooltip?.SetActive(value); }

    public int SetTooltipText { set => m_TooltipText?.SetNumber(value); }

    public void PlayAnimation(string name) => Object.Get<Animator>()!.Play(name);

    public void Hide() => PlayAnimation("Hide");

    public void Celebrate() => trs_Change.SetActive(true);

    public Observable<Unit>? OnClickObjectAsObservable() => m_Button?.Clicked;

    public void SetBaseText(string text) => m_BaseText?.Text = text;

    /// <summary>The states in which the object vanishes end with this call.</summary>
    [TemplateMember]
    public void OnVanished() => Object.SetActive(false);

    protected override void OnDisabled() => trs_Change.SetActive(false);
}
