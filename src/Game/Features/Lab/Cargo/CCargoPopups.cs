using Engine.Assets.Pictures;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Lab.Cargo;

/// <summary>What a break-down leaves: minerals, and materials by item id.</summary>
public class CCargoResultPopupConfig : CPopupConfig
{
    public (long Mineral, Dictionary<int, long> Items) rewards = (0, []);
}

/// <summary>The gear that is to be broken down, beside what it will leave.</summary>
public sealed class CCargoConfirmPopupConfig : CCargoResultPopupConfig
{
    public long[] hgears_idx = [];
}

public interface ICargoConfirmPopupView : IPopupView
{
    string Question { set; }

    Observable<Unit> OnClickConfirmAsObservable();
}

public sealed class CCargoConfirmPopupView : FadingPopupView, ICargoConfirmPopupView
{
    [Child("btn_Confirm")]
    private Button m_ConfirmButton = null!;

    private RichText txt_Question = null!;

    public string Question { set => txt_Question.Text = value; }

    public Observable<Unit> OnClickConfirmAsObservable() => m_ConfirmButton.Clicked;
}

/// <summary>Asks before gear is broken down, sends the command, and gives way to the result.</summary>
public sealed class CCargoConfirmPopupPresenter : CPopupPresenter<ICargoConfirmPopupView>
{
    public static void Open(CCargoConfirmPopupConfig config) =>
        CPopupModel.Current.Open<CCargoConfirmPopupPresenter>(PopupTag.CargoConfirm, blockLayerCloseUse: true, config: config);

    protected override void Init()
    {
        View.Question = BreakdownHeap.QuestionFor(GetConfig<CCargoConfirmPopupConfig>().rewards);
        View.OnClickConfirmAsObservable().Subscribe(_ => BreakDown().Forget()).AddTo(this);
    }

    private async Task BreakDown()
    {
        using var busy = EventSystemScope.Lock();
        var config = GetConfig<CCargoConfirmPopupConfig>();
        var request = new CApplyDecompositionHeroGearProtocolParameter { hgears_idx = config.hgears_idx };

        if (await CGameNetwork.Instance.Send(request) is not { } reply)
            return;

        reply.Credit(CUserInfo.Instance);

        if (this == null)
            return;

        ClosePopup();
        CCargoResultPopupPresenter.Open(config.rewards);
    }
}

public interface ICargoResultPopupView : IPopupView
{
    Picture? Thumbnail { set; }

    string RewardItem { set; }

    /// <summary>Without a text the minerals are not shown.</summary>
    string? RewardMineral { set; }
}

public sealed class CCargoResultPopupView : FadingPopupView, ICargoResultPopupView
{
    [Child("tex_Item")]
    private Image m_ItemThumbnailImage = null!;

    [Child("txt_ItemCount")]
    private Label m_ItemCountText = null!;

    [Child("trs_Mineral")]
    private SceneObject m_Mineral = null!;

    [Child("txt_MineralCount")]
    private Label m_MineralCountText = null!;

    public Picture? Thumbnail { set => m_ItemThumbnailImage.Picture = value; }

    public string RewardItem { set => m_ItemCountText.Text = value; }

    public string? RewardMineral
    {
        set
        {
            m_MineralCountText.Text = value ?? "";
            m_Mineral.SetActive(value != null);
        }
    }
}

/// <summary>Shows what a break-down has left: the minerals, and the last of its materials.</summary>
public sealed class CCargoResultPopupPresenter : CPopupPresenter<ICargoResultPopupView>
{
    public static void Open((long Mineral, Dictionary<int, long> Items) rewards) => CPopupModel.Current.Open<CCargoResultPopupPresenter>(
        PopupTag.CargoResult, blockLayerCloseUse: true, config: new CCargoResultPopupConfig { rewards = rewards });

    protected override void Init()
    {
        var (minerals, items) = GetConfig<CCargoResultPopupConfig>().rewards;

        foreach (var (itemId, count) in items)
        {
            View.Thumbnail = UiUtil.LoadItemThumbnail(Tables.ItemData2Table[itemId]?.icon);
            View.RewardItem = CMiscFunc.ChangeNumberToString(count);
        }

        View.RewardMineral = minerals > 0 ? CMiscFunc.ChangeNumberToString(minerals) : null;
        Sounds.Play("grow.break");
    }
}
