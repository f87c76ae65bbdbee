using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.Campaign;

/// <summary>Whether a planet can be travelled to.</summary>
public enum WarpPlanetState
{
    On,
    Off,
}

/// <summary>One planet of the warp panel.</summary>
public sealed class CWarpPlanetPresenter : Presenter<IWarpPlanetView>
{
    private readonly Subject<(int SpaceId, WarpPlanetState State)> m_OnClickSpace = new();

    public int SpaceId { get; private set; }

    public WarpPlanetState State { get; set; } = WarpPlanetState.Off;

    public Observable<(int SpaceId, WarpPlanetState State)> ObserveClickSpace() => m_OnClickSpace;

    public void Setup(int spaceId, WarpPlanetState state)
    {
        (SpaceId, State) = (spaceId, state);
        View.Setup(spaceId, state);
        View.OnClickPlanetAsObservable().Subscribe(_ => m_OnClickSpace.OnNext((SpaceId, State))).AddTo(this);
    }

    public void SetSpaceOn()
    {
        State = WarpPlanetState.On;
        View.SetPlanetOn();
    }

    public void PlaySpaceAni(string ani) => View.PlayAnimation(ani);
}

public interface IWarpPlanetView
{
    SceneObject PlanetObject { get; }

    void Setup(int spaceId, WarpPlanetState state);

    void SetPlanetOn();

    Observable<Unit> OnClickPlanetAsObservable();

    void PlayAnimation(string ani);
}

/// <summary>A planet's two pictures and its lock; its states choose among them.</summary>
public sealed class CWarpPlanetView : View, IWarpPlanetView
{
    [Child("btn_Planet")] private Button m_PlanetButton = null!;
    [Child("sp_Planet")] private Image m_PlanetImg = null!;
    [Child("sp_PlanetDim")] private Image m_PlanetImgDim = null!;

    public SceneObject PlanetObject => Object;

    public static string AddressOf(int spaceId, WarpPlanetState state, bool isWon)
    {
        var light = state == WarpPlanetState.Off ? "_dim" : isWon ? "_lit" : "";

        return $"Assets/AddressableResources/Campaign/Prefabs/Warp/Planet/{spaceId}{light}.png";
    }

    public static Picture? PictureOf(int spaceId, WarpPlanetState state) =>
        UiUtil.LoadTexture(AddressOf(spaceId, state, CUserInfo.Instance.IsGreatLampLit(spaceId)));

    public void Setup(int spaceId, WarpPlanetState state)
    {
        (m_PlanetImg.Picture, m_PlanetImgDim.Picture) = (PictureOf(spaceId, WarpPlanetState.On), PictureOf(spaceId, WarpPlanetState.Off));
        PlayAnimation(state == WarpPlanetState.On ? "Warp_Planet_On" : "Warp_Planet_Locked");
    }

    public void SetPlanetOn() => PlayAnimation("Warp_Planet_On");

    public Observable<Unit> OnClickPlanetAsObservable() => m_PlanetButton.Clicked;

    public void PlayAnimation(string ani) => Object.Get<Animator>()!.Play(ani, 0);
}
