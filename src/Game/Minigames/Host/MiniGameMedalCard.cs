using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Minigames;

/// <summary>One card of the result: a zone's three medals, of which those up to the card's own come down one after the other.</summary>
public sealed class MiniGameMedalCard : Component
{
    [Child("sp_Bronze")]
    private Image bronzeIcon = null!;

    [Child("sp_Silver")]
    private Image silverIcon = null!;

    [Child("sp_Gold")]
    private Image goldIcon = null!;

    [Child("trs_NewBronze")]
    private UiRect? bronzeNewIcon = null!;

    [Child("trs_NewSilver")]
    private UiRect? silverNewIcon = null!;

    [Child("trs_NewGold")]
    private UiRect? goldNewIcon = null!;

    /// <param name="heldBefore">Medals above this one are marked as new.</param>
    public void Show(IReadOnlyList<Picture> medals, int heldBefore)
    {
        (bronzeIcon.Picture, silverIcon.Picture, goldIcon.Picture) = (medals[0], medals[1], medals[2]);
        bronzeNewIcon?.Object.SetActive(heldBefore < 1);
        silverNewIcon?.Object.SetActive(heldBefore < 2);
        goldNewIcon?.Object.SetActive(heldBefore < 3);
        Object.SetActive(true);
        Object.Get<Animator>()!.Play("UI_MG_Collection_Result", 0);
    }
}
