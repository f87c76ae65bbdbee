using Kav.Features.Classic.Hud;
using Kav.Features.Collection;
using Kav.Features.Scanner;

namespace Kav.Features.Classic.Collection;

/// <summary>The older top bar of the collection map: the scanner's name, minerals and fuel, back, home and shop.</summary>
public sealed class CCollectionHudPresenter : CComponentPresenter<ICollectionHudView>, ISceneHud, ICollectionHud
{
    private readonly Subject<Unit> m_OnActionBack = new();

    /// <summary>Fires only where the way back is the lobby; to the campaign map the HUD leads by itself.</summary>
    public Observable<Unit> ObserveActionBack() => m_OnActionBack;

    public Observable<Unit> ObserveActionHome() => View.OnClickHomeAsObservable();

    public Observable<Unit> ObserveActionShop() => View.OnClickShopAsObservable();

    public void Setup(string title)
    {
        CUserInfo.Instance.Minerals.Subscribe(amount => View.Minerals = amount).AddTo(this);
        CUserInfo.Instance.Fuels.Subscribe(amount => View.Fuels = amount).AddTo(this);
        View.OnClickBackAsObservable().Subscribe(_ => GoBack()).AddTo(this);
        View.Title = title;
    }

    public void SetHudTitle(string space, string scanner) => View.Title = $"<color=#FFDB2C>{space} : </color>{scanner}";

    void ISceneHud.Setup()
    {
        Setup("Collection");
        ObserveActionBack().Merge(ObserveActionHome()).Subscribe(_ => CCollectionScene.EnterLobby()).AddTo(this);
        ObserveActionShop().Subscribe(_ => CCollectionScene.EnterShop()).AddTo(this);
    }

    private void GoBack()
    {
        if (CSceneModel.Current.TryGetParam(out CCollectionSceneConfig? visit) && visit is { fromLobby: false })
            ClassicWays.GoToCampaign();
        else
            m_OnActionBack.OnNext(Unit.Default);
    }
}

/// <summary>What the older collection HUD's presenter needs of its widgets.</summary>
public interface ICollectionHudView : IRoomHudView;

/// <summary>The widgets of the older collection HUD.</summary>
public sealed class CCollectionHudView : RoomHudView, ICollectionHudView;
