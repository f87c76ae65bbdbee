using Engine.Assets.Pictures;

namespace Kav.Features.Classic.Collection;

/// <summary>A medal reward that is still to be earned.</summary>
public sealed class CCollectionRewardInfoPopupConfig : CPopupConfig
{
    public string name = "";
    public string thumbnailUrl = "";

    /// <summary>How many zones have the medal.</summary>
    public string count = "";

    public string description = "";
}

/// <summary>A medal reward that has just been collected.</summary>
public sealed class CCollectionRewardSuccessPopupConfig : CPopupConfig
{
    public string name = "";
    public string thumbnailUrl = "";
}

/// <summary>What the popup about an unearned reward needs of its widgets.</summary>
public interface ICollectionRewardInfoPopupView : IPopupView
{
    Picture? Thumbnail { set; }

    string Name { set; }

    string Count { set; }

    string Description { set; }

    Observable<Unit> OnClickOkayAsObservable();
}

/// <summary>What the popup about a collected reward needs of its widgets.</summary>
public interface ICollectionRewardSuccessPopupView : IPopupView
{
    Picture? Thumbnail { set; }

    string Name { set; }

    Observable<Unit> OnClickExitAsObservable();
}

/// <summary>A popup with the name and picture of a medal reward.</summary>
public abstract class CollectionRewardPopupView : FadingPopupView
{
    [Child("txt_Name")]
    private Label m_NameText = null!;

    [Child("tex_Reward")]
    private Image m_ThumbnailImage = null!;

    public Picture? Thumbnail { set => m_ThumbnailImage.Picture = value; }

    public new string Name { set => m_NameText.Text = value; }
}

/// <summary>The widgets of the popup about an unearned reward.</summary>
public sealed class CCollectionRewardInfoPopupView : CollectionRewardPopupView, ICollectionRewardInfoPopupView
{
    [Child("txt_Count")]
    private Label m_CountText = null!;

    [Child("txt_Description")]
    private Label m_DescriptionText = null!;

    [Child("btn_Okay")]
    private Button m_OkayButton = null!;

    public string Count { set => m_CountText.Text = value; }

    public string Description { set => m_DescriptionText.Text = value; }

    public Observable<Unit> OnClickOkayAsObservable() => m_OkayButton.Clicked;
}

/// <summary>The widgets of the popup about a collected reward.</summary>
public sealed class CCollectionRewardSuccessPopupView : CollectionRewardPopupView, ICollectionRewardSuccessPopupView
{
    [Child("btn_Exit")]
    private Button m_ExitButton = null!;

    public Observable<Unit> OnClickExitAsObservable() => m_ExitButton.Clicked;
}

/// <summary>Says what a medal reward is, and how far off.</summary>
public sealed class CCollectionRewardInfoPopupPresenter : CPopupPresenter<ICollectionRewardInfoPopupView>
{
    public static void Open(CCollectionRewardInfoPopupConfig reward) =>
        CPopupModel.Current.Open<CCollectionRewardInfoPopupPresenter>(CConstants.PopupTag.CollectionRewardInfo, config: reward);

    public Observable<CCollectionRewardInfoPopupPresenter> ObserveOkay() => View.OnClickOkayAsObservable().Select(_ => this);

    protected override void Init()
    {
        var reward = GetConfig<CCollectionRewardInfoPopupConfig>();

        (View.Name, View.Count, View.Description) = (reward.name, reward.count, reward.description);
        View.Thumbnail = UiUtil.LoadItemThumbnail(reward.thumbnailUrl);
    }
}

/// <summary>Shows a medal reward that has just been collected.</summary>
public sealed class CCollectionRewardSuccessPopupPresenter : CPopupPresenter<ICollectionRewardSuccessPopupView>
{
    public static void Open(CCollectionRewardSuccessPopupConfig reward) =>
        CPopupModel.Current.Open<CCollectionRewardSuccessPopupPresenter>(CConstants.PopupTag.CollectionRewardSuccess, config: reward);

    protected override void Init()
    {
        var reward = GetConfig<CCollectionRewardSuccessPopupConfig>();
        (View.Name, View.Thumbnail) = (reward.name, UiUtil.LoadItemThumbnail(reward.thumbnailUrl));
    }
}
