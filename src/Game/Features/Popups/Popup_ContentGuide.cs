using Engine.Assets;
using Kav.Assets.Data;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Popups;

public sealed class Data_PopupContentGuide : ISetData
{
    public CONTENT_BASE_TYPE baseType;
}

/// <summary>A few pages, each a picture and a sentence, that explain one place of the game.</summary>
public sealed class Popup_ContentGuide : AnimatedPopup
{
    private Label txt_Title = null!;
    private UiRect trs_Guide = null!;
    private Image sp_guide = null!;
    private Label txt_Tutorial_Desc = null!;
    private Button btn_Prev = null!;
    private Button btn_Next = null!;
    private Button btn_Turn = null!;
    private Button btn_Close = null!;
    private UiRect trs_Page_Navi = null!;
    private ScrollItemContainer<ScrollItem_navi> stm_navi = null!;

    private readonly Subject<Unit> m_OnClosedContentGuide = new();
    private ContentGuideData? guideAsset;
    private ContentGuideDetailTableData[] guideTableDataArr = [];
    private int currentPageIdx;
    private int _lastPage;

    public override bool OnlyTells => true;

    /// <summary>Fires once when it has gone, whatever closed it.</summary>
    public Observable<Unit> ObserveClosedContentGuide() => m_OnClosedContentGuide;

    public override void SetData(ISetData data)
    {
        var type = ((Data_PopupContentGuide)data).baseType;
        var guide = Tables.ContentGuideTable.FindByContentType(type);
        var detailId = guide?.detail_id ?? 0;

        txt_Title.Text = guide?.title ?? "";
        guideAsset = AssetStore.Current.TryLoad<ContentGuideData>($"Assets/AddressableResources/ContentGuide/{detailId}.asset");
        guideTableDataArr = Tables.ContentGuideDetailTable.FindByDetailId(detailId);

        // The guide shows what it has: a page without its picture, or a picture without its text.
        if (guide is null)
            Log.Error($"content_guide Table 에 GuideType : {type} 데이터가 없습니다.");

        if (guideAsset is null)
            Log.Error($"Assets/AddressableResources/ContentGuide/ 에 Asset : {detailId} 데이터가 없습니다.");

        if (guideTableDataArr.Length == 0)
            Log.Error($"content_guide_detail Table 에 detailId : {detailId} 데이터가 없습니다.");

        _lastPage = Math.Max(0, (guideAsset?.GuideTextures.Count ?? guideTableDataArr.Length) - 1);
        stm_navi.Init(() => _lastPage + 1, (page, dot) => dot.btn_navi.Action = () => TurnTo(page));
        stm_navi.Refresh();

        foreach (var pager in new Component[] { btn_Prev, btn_Next, trs_Page_Navi })
            pager.Object.SetActive(_lastPage > 0);

        SetGuidePage(0, playAni: false);
    }

    public void SetGuidePage(int page, bool playAni)
    {
        currentPageIdx = page;
        (btn_Prev.Interactable, btn_Next.Interactable) = (page > 0, page < _lastPage);

        btn_Turn.SetActive(page < _lastPage);
        btn_Close.SetActive(page >= _lastPage);

        if (playAni)
            popupAnimator?.Play("change", 0);

        sp_guide.Picture = guideAsset?.TryGetGuideSprite(page + 1);
        trs_Guide.Object.SetActive(sp_guide.Picture is not null);

        if (Array.Find(guideTableDataArr, row => row.index == page + 1) is { } words)
            txt_Tutorial_Desc.Text = words.desc;

        SetScrollNavi(page);
    }

    public void SetScrollNavi(int idx) => stm_navi.Foreach((page, dot) => dot.sp_mark.Object.SetActive(page == idx));

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Prev.Action = () => TurnTo(currentPageIdx - 1);
        btn_Next.Action = btn_Turn.Action = () => TurnTo(currentPageIdx + 1);
        btn_Close.Action = Close;
    }

    protected override void OnUpdate() => ArrowKeys.Press(btn_Prev, btn_Next);

    protected override void OnDestroyed()
    {
        m_OnClosedContentGuide.OnNext(Unit.Default);
        base.OnDestroyed();
    }

    private void TurnTo(int page)
    {
        Sounds.Play("ui.swipe");
        SetGuidePage(page, playAni: true);
    }

    /// <summary>The dot of one page.</summary>
    public sealed class ScrollItem_navi : ScrollItemBase
    {
        public Button btn_navi = null!;
        public Image sp_mark = null!;
    }
}
