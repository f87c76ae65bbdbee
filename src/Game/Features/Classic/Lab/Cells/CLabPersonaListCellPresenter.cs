using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>The buttons of a persona cell's menu.</summary>
[Flags]
public enum PersonaCellMenuMask
{
    Info = 1,
    Inject = 2,
    Extract = 4,
    Replace = 8,
}

public interface ILabPersonaListCellView : ILabHeroListCellView
{
    bool Injected { set; }

    bool IsSelected { set; }

    PersonaCellMenuMask MenuMask { set; }

    Observable<Unit> OnClickMenuAsObservable(PersonaCellMenuMask entry);
}

public sealed class CLabPersonaListCellView : CLabHeroListCellView, ILabPersonaListCellView
{
    [Child("sp_Injected")]
    private SceneObject m_InjectedUI = null!;

    [Child("sp_Selected")]
    private SceneObject m_SelectUI = null!;

    [Child("btn_Entry")]
    private Dictionary<PersonaCellMenuMask, Button> _menu = null!;

    public bool Injected { set => m_InjectedUI.SetActive(value); }

    public bool IsSelected { set => m_SelectUI.SetActive(value); }

    public PersonaCellMenuMask MenuMask { set => _menu.ForAll(entry => entry.Value.SetActive(value.HasFlag(entry.Key))); }

    public Observable<Unit> OnClickMenuAsObservable(PersonaCellMenuMask entry) => _menu[entry].Clicked;
}

/// <summary>One owned persona in a list, with a menu of what could be done with it for one hero.</summary>
public sealed partial class CLabPersonaListCellPresenter : Presenter<ILabPersonaListCellView>, ILabListCell
{
    private CUserPersonaVO? m_CurrentVO;
    private long m_RelatedHeroIdx = CUserInfo.NoHero;

    public long PersonaIdx => m_CurrentVO?.PersonaIdx ?? 0;

    public ELEMENT_TYPE_12 ElementType => m_CurrentVO?.Element ?? ELEMENT_TYPE_12.NONE;

    public SceneObject CellObject => Object;

    public bool ShowMenu { set => View.ShowMenu = value; }

    public bool IsSelected { set => View.IsSelected = value; }

    private static CUserInfo User => CUserInfo.Instance;

    public void Setup(CUserPersonaVO persona, long relatedHeroIdx)
    {
        ClearDisposable();
        (m_CurrentVO, m_RelatedHeroIdx) = (persona, relatedHeroIdx);
        User.ObserveUpdateUserPersona.Where(changed => changed.PersonaIdx == PersonaIdx).Subscribe(_ => UpdateData()).AddTo(this);
        UpdateData();
    }

    public Observable<long> ObserveClickCell() => View.OnClickCellAsObservable().Select(_ => PersonaIdx);

    public Observable<long> ObserveClickInject() => ObserveMenu(PersonaCellMenuMask.Inject);

    public Observable<long> ObserveClickExtract() => ObserveMenu(PersonaCellMenuMask.Extract);

    public Observable<long> ObserveClickReplace() => ObserveMenu(PersonaCellMenuMask.Replace);

    public void UpdateData()
    {
        if (m_CurrentVO is not { } persona)
            return;

        SOUL_DIVE_STATUS? status = User.GetUserHero(m_RelatedHeroIdx) is { } hero ? SoulLink.Status(hero, persona) : null;

        View.Show(LabActor.Of(persona));
        View.Injected = status == SOUL_DIVE_STATUS.SOULDIVED;

        View.MenuMask = PersonaCellMenuMask.Info | status switch
        {
            null => 0,
            SOUL_DIVE_STATUS.NONE => PersonaCellMenuMask.Inject,
            SOUL_DIVE_STATUS.SOULDIVED => PersonaCellMenuMask.Extract,
            _ => PersonaCellMenuMask.Replace,
        };

        this.ShowIds($"{persona.PersonaId}/{User.GetUserHero(persona.HeroIdx)?.HeroId}".TrimEnd('/'));
    }

    private Observable<long> ObserveMenu(PersonaCellMenuMask entry) => View.OnClickMenuAsObservable(entry).Select(_ => PersonaIdx);
}
