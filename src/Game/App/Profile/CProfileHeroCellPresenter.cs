namespace Kav.App;

/// <summary>One hero's face in a list. Its owner decides whether it is chosen or locked.</summary>
public sealed class CProfileHeroCellPresenter : Presenter
{
    private Button btn_Hero = null!;
    private Image tex_Thumb = null!;
    private SceneObject trs_Select = null!;
    private SceneObject trs_Dimmed = null!;
    private Action<CProfileHeroCellPresenter>? _onClick;

    public ActorBasicTableData heroData { get; private set; } = null!;

    public void Setup(ActorBasicTableData data, Action<CProfileHeroCellPresenter> onClick)
    {
        (heroData, _onClick) = (data, onClick);
        tex_Thumb.Picture = ProfileDialog.Portrait(data.icon);
    }

    public void SetSelect(bool isSelected) => trs_Select.SetActive(isSelected);

    public void SetLock(bool isLocked) => trs_Dimmed.SetActive(isLocked);

    protected override void OnCreated() => btn_Hero.Clicked.Subscribe(_ => _onClick?.Invoke(this)).AddTo(this);
}
