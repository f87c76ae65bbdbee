using Kav.Features.Classic.Lab;
using static Kav.Framework.CConstants;

namespace Kav.DevTools.Samples;

/// <summary>Opens the older lab list below its own top bar, without the ship around it.</summary>
public static class LabEntrance
{
    /// <summary>Back closes the top page, and with none the lab, as home does. The shop button is left to the caller.</summary>
    public static CLabHudPresenter Open()
    {
        var lobby = LabScreens.Lobby;

        while (lobby.Count > 0)
            lobby.CloseActive();

        var hud = CLabHudPresenter.Open();
        var list = Template.Instantiate<CLabMainPresenter>(CLabMainPresenter.Address, CBelowHudPanelModel.GetUIRoot());

        lobby.Push(BelowHudPanelTag.LabMain, list.Object);
        list.Setup();
        list.Own(Disposable.Create(hud.Object.Destroy));

        hud.ObserveActionBack().Subscribe(_ => lobby.CloseActive()).AddTo(hud);

        hud.ObserveActionHome().Subscribe(_ =>
        {
            while (lobby.Count > 0)
                lobby.CloseActive();
        }).AddTo(hud);

        return hud;
    }
}
