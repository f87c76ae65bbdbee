using Kav.Battle.Rules;
using Kav.Features.Bridge;
using Kav.Features.Lab.Rules;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Lab;

public sealed class Data_PanelLabActorList : ISetData
{
    /// <summary>Who gets the choice: one of the lab's pages, or the soul dive.</summary>
    public CConstants.BelowHudPanelTag parent_panel;
    public ACTOR_TYPE actor_type;

    /// <summary>The hero whom the opener shows, and who is marked in the list.</summary>
    public long actor_idx;
}

/// <summary>All heroes or all personas, each with its partner; a tap hands one to the screen that asked.</summary>
public sealed class Panel_Lab_ActorList : UiBase, ILabActorList
{
    private List<GridModel_BridgeCell> currentViewModels = [];

    private GenericRecyclingGrid svg_Actor_New = null!;
    private Label txt_Title = null!;
    private Button btn_Bg = null!;
    private Button btn_Close = null!;

    public CConstants.BelowHudPanelTag ParentPanel { get; private set; }

    public Panel_SoulDive? SoulDivePanel =>
        ParentPanel == CConstants.BelowHudPanelTag.LabSoulDive ? UiManager.Instance.GetPanel<Panel_SoulDive>() : null;

    public Panel_Lab_Main? LabPanel => ParentPanel == CConstants.BelowHudPanelTag.LabSoulDive ? null : Panel_Lab_Main.Current;

    private static CUserInfo User => CUserInfo.Instance;

    /// <param name="x">How far to the right of its usual place the list stands.</param>
    public static void Open(Data_PanelLabActorList data, float x = 0) =>
        UiManager.Instance.OpenPanel<Panel_Lab_ActorList>(data).Object.Get<UiRect>()!.AnchoredPosition = new Vector2(x, 0);

    public override void SetData(ISetData data)
    {
        var wish = (Data_PanelLabActorList)data;
        var isPersona = wish.actor_type == ACTOR_TYPE.PERSONA;

        ParentPanel = wish.parent_panel;
        txt_Title.Text = Words.Of(isPersona ? "LAB_PERSONAS" : "LAB_HEROES");
        currentViewModels = isPersona
            ? [.. LabOrder.Personas().Select(ModelOf)]
            : [.. LabOrder.Heroes().Select(hero => ModelOf(hero, wish.actor_idx))];
        svg_Actor_New.Refresh(currentViewModels.Count);
    }

    public override bool IsWindow => true;

    public override void OnEscape() => btn_Close.Click();

    public void OnHeroTapped(CUserHeroVO hero)
    {
        var persona = User.GetUserPersonaByHeroIdx(hero.HeroIdx)
            ?? User.GetUserPersonaByHeroIdx(CUserInfo.NoHero)
            ?? SoulLink.Proposal(hero.HeroIdx);

        SoulDivePanel?.InitSoulDive(hero.HeroIdx, persona?.PersonaIdx ?? 0);
        LabPanel?.ShowActor(ACTOR_TYPE.HERO, hero.HeroIdx);
        Close();
    }

    public void OnPersonaTapped(CUserPersonaVO persona)
    {
        SoulDivePanel?.UpdateData(persona.PersonaIdx, isUpdate: false, isChangePersona: true);
        LabPanel?.ShowActor(ACTOR_TYPE.PERSONA, persona.PersonaIdx);
        Close();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Bg.Action = btn_Close.Action = Close;
        svg_Actor_New.Init<GridItem_BridgeCell>(index => currentViewModels[index]);
    }

    private static GridModel_BridgeCell ModelOf(CUserHeroVO hero, long shownIdx)
    {
        hero.isAdventurePlayed = false;

        var model = ModelOf(LabActor.Of(hero), hero, User.GetUserPersonaByHeroIdx(hero.HeroIdx));
        model.heroModel!.isSelected = hero.HeroIdx == shownIdx;
        return model;
    }

    private static GridModel_BridgeCell ModelOf(CUserPersonaVO persona) =>
        ModelOf(LabActor.Of(persona), User.GetUserHero(persona.HeroIdx), persona);

    private static GridModel_BridgeCell ModelOf(LabActor listed, CUserHeroVO? hero, CUserPersonaVO? persona) => new()
    {
        isLab = true,
        actor = listed.Kind,
        isDeploied = listed.IsDeployed,
        heroModel = hero is null ? null : new GridModel_HeroCell { heroVO = hero },
        personaModel = persona is null ? null : new GridModel_PersonaCell { personaVO = persona },
    };

    private void Close() => UiManager.Instance.DestroyPanel(Name);
}
