using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

/// <summary>How the screens of this lab are made, titled and stacked in the lobby.</summary>
public static class LabScreens
{
    /// <summary>The stack of open pages. A scene that has none gets one.</summary>
    public static LobbySceneHandler Lobby => SceneManager.Current.Active.RootNamed(nameof(LobbySceneHandler)).GetOrAdd<LobbySceneHandler>();

    public static string AddressOf(string template) => $"ui/classic/lab/{template}";

    /// <summary>Makes a page over the lab list, or on the panel layer while the top bar is the UI manager's.</summary>
    public static TPresenter Instantiate<TPresenter>(string template) where TPresenter : class => Template.Instantiate<TPresenter>(
        AddressOf(template),
        !CSceneBase.UseNewUiSystem && SceneManager.Current.FindFirst<CLabMainView>() is { } list
            ? list.LabCanvas
            : CBelowHudPanelModel.GetUIRoot());

    /// <summary>Opens the page of a hero or persona at the tab that another screen asks for.</summary>
    public static void OpenPage(LabActor actor, LAB_CATEGORY tab)
    {
        if (actor.Kind == ACTOR_TYPE.HERO)
        {
            CLabHeroDetailPanelPresenter.Open(new() { heroIdx = actor.Idx, heroes = LabOrder.Heroes() }).OnLoadRightContent(tab switch
            {
                LAB_CATEGORY.LEVEL => LabDetailMenuType.LEVEL_UP,
                LAB_CATEGORY.GEARS => LabDetailMenuType.EQUIP,
                _ => LabDetailMenuType.INFO,
            });
            return;
        }

        CLabPersonaDetailPanelPresenter.Open(new() { personaIdx = actor.Idx, personas = LabOrder.Personas() }).OnLoadRightContent(tab switch
        {
            LAB_CATEGORY.LEVEL => LabPersonaDetailMenuType.LEVEL_UP,
            LAB_CATEGORY.SKILL => LabPersonaDetailMenuType.SKILL,
            LAB_CATEGORY.GEARS => LabPersonaDetailMenuType.EQUIP,
            _ => LabPersonaDetailMenuType.INFO,
        });
    }

    /// <summary>Titles a page and makes it the one that the back button closes. It replaces a page of the same tag.</summary>
    public static void Stack(BelowHudPanelTag tag, SceneObject page, string title)
    {
        var lobby = Lobby;

        if (lobby.m_ActivePanelTag == tag)
            lobby.CloseActive();

        lobby.Push(tag, page);
        SetTitle(title, lobby.CloseActive);
    }

    /// <param name="back">What the UI manager's top bar does on back. The lab's own bar leaves that to whoever opened it.</param>
    public static void SetTitle(string title, Action? back = null)
    {
        if (CSceneBase.UseNewUiSystem)
            UiManager.Instance.SetHudTitle(title, back);
        else
            CLabHudPresenter.Current?.SetHudTitle(title);
    }
}
