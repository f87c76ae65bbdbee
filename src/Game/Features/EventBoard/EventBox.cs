using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.EventBoard;

/// <summary>The reward box of one wall, in the row below the press.</summary>
public sealed class EventBox : UiComponent
{
    private Image sp_Closed = null!;
    private SceneObject trs_Reward = null!;
    private Label txt_Fuel = null!;

    public Picture? ClosedLook => sp_Closed.Picture;

    public void Play(string state) => Object.Get<Animator>()!.Play(state);

    /// <param name="fuel">Null for an event that the tables do not know.</param>
    public void ShowReward(int? fuel)
    {
        trs_Reward.SetActive(fuel is not null);
        txt_Fuel.SetNumber(fuel ?? 0);
    }
}
