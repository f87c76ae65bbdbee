using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>A cell of the lab's lists, whose menus are hidden all at once.</summary>
public interface ILabListCell
{
    ELEMENT_TYPE_12 ElementType { get; }

    SceneObject CellObject { get; }

    bool ShowMenu { set; }
}

public interface ILabHeroListCellView
{
    bool ShowMenu { set; }

    void Show(LabActor actor);

    Observable<Unit> OnClickCellAsObservable();
}

public class CLabHeroListCellView : View, ILabHeroListCellView
{
    [Child("btn_Cell")]
    private Button m_CellButton = null!;

    [Child("trs_Menu")]
    private SceneObject? m_MenuUI = null!;

    private ActorFacts trs_Face = null!;

    public bool ShowMenu { set => m_MenuUI?.SetActive(value); }

    public void Show(LabActor actor) => trs_Face.Show(actor);

    public Observable<Unit> OnClickCellAsObservable() => m_CellButton.Clicked;
}

/// <summary>One owned hero in a list. It follows its hero's record, and may be set up again for another.</summary>
public class CLabHeroListCellPresenter : Presenter<ILabHeroListCellView>, ILabListCell
{
    protected CUserHeroVO m_CurrentVO = null!;

    public long HeroIdx => m_CurrentVO.HeroIdx;

    public virtual ELEMENT_TYPE_12 ElementType => m_CurrentVO.Element;

    public SceneObject CellObject => Object;

    public bool ShowMenu { set => View.ShowMenu = value; }

    public void Setup(CUserHeroVO hero)
    {
        ClearDisposable();
        m_CurrentVO = hero;
        CUserInfo.Instance.ObserveUpdateUserHero.Where(changed => changed.HeroIdx == HeroIdx).Subscribe(_ => UpdateData()).AddTo(this);
        UpdateData();
    }

    public Observable<long> ObserveClickCell() => View.OnClickCellAsObservable().Select(_ => HeroIdx);

    public virtual void UpdateData() => View.Show(LabActor.Of(m_CurrentVO));
}

public interface ILabHeroListPerCellView : ILabHeroListCellView
{
    bool ShowSelectedFrame { set; }

    bool EquippedHero { set; }
}

public sealed class CLabHeroListPerCellView : CLabHeroListCellView, ILabHeroListPerCellView
{
    [Child("sp_Selected")]
    private SceneObject m_SelectedFrame = null!;

    [Child("sp_Equipped")]
    private SceneObject m_EquippedUI = null!;

    public bool ShowSelectedFrame { set => m_SelectedFrame.SetActive(value); }

    public bool EquippedHero { set => m_EquippedUI.SetActive(value); }
}

/// <summary>The compact cell of a hero, with a selection frame and a mark. It stands for the element of the hero's persona.</summary>
public sealed class CLabHeroListPerCellPresenter : CLabHeroListCellPresenter
{
    private CUserPersonaVO? m_PersonaVO;

    public override ELEMENT_TYPE_12 ElementType => m_PersonaVO?.Element ?? base.ElementType;

    public bool ShowSelectedFrame { set => ((ILabHeroListPerCellView)View).ShowSelectedFrame = value; }

    public bool EquippedHero { set => ((ILabHeroListPerCellView)View).EquippedHero = value; }

    public override void UpdateData()
    {
        m_PersonaVO = CUserInfo.Instance.GetUserPersonaByHeroIdx(HeroIdx);
        base.UpdateData();
        this.ShowIds($"{m_CurrentVO.HeroId}/{m_PersonaVO?.PersonaId}".TrimEnd('/'));
    }
}
