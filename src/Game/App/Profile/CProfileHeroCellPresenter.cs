using Engine.Assets.Pictures;

namespace Kav.App;

/// <summary>One hero's face in a list. Its owner decides whether it is chosen or locked.</summary>
public sealed class CProfileHeroCellPresenter : Presenter<IProfileHeroCellView>
{
    public ActorBasicTableData heroData { get; private set; } = null!;

    public Observable<CProfileHeroCellPresenter> ObserveClickCell() => View.OnClickCellAsObservable().Select(_ => this);

    public void Setup(ActorBasicTableData data) => (heroData, View.Thumbnail) = (data, ProfileDialog.Portrait(data.icon));

    public void SetSelect(bool isSelected) => View.SetSelect(isSelected);

    public void SetLock(bool isLocked) => View.SetLock(isLocked);
}

public interface IProfileHeroCellView
{
    Picture? Thumbnail { set; }

    void SetSelect(bool isSelected);

    void SetLock(bool isLocked);

    Observable<Unit> OnClickCellAsObservable();
}

public sealed class CProfileHeroCellView : View, IProfileHeroCellView
{
    [Child("btn_Hero")] private Button m_CellButton = null!;
    [Child("tex_Thumb")] private Image m_ThumbnailImage = null!;
    [Child("trs_Select")] private SceneObject m_Select = null!;
    [Child("trs_Dimmed")] private SceneObject m_Lock = null!;

    public Picture? Thumbnail
    {
        set => m_ThumbnailImage.Picture = value;
    }

    public void SetSelect(bool isSelected) => m_Select.SetActive(isSelected);

    public void SetLock(bool isLocked) => m_Lock.SetActive(isLocked);

    public Observable<Unit> OnClickCellAsObservable() => m_CellButton.Clicked;
}
