using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Minigames;

/// <summary>One card of the result: a zone's three medals, of which those up to the card's own come down one after the other.</summary>
public sealed class MiniGameMedalCard : Component
{
    private Image sp_Bronze = null!;
    private Image sp_Silver = null!;
    private Image sp_Gold = null!;
    private UiRect? trs_NewBronze = null!;
    private UiRect? trs_NewSilver = null!;
    private UiRect? trs_NewGold = null!;

    /// <param name="heldBefore">Medals above this one are marked as new.</param>
    public void Show(IReadOnlyList<Picture> medals, int heldBefore)
    {
        (sp_Bronze.Picture, sp_Silver.Picture, sp_Gold.Picture) = (medals[0], medals[1], medals[2]);
        trs_NewBronze?.Object.SetActive(heldBefore < 1);
        trs_NewSilver?.Object.SetActive(heldBefore < 2);
        trs_NewGold?.Object.SetActive(heldBefore < 3);
        Object.SetActive(true);
        Object.Get<Animator>()!.Play("UI_MG_Collection_Result", 0);
    }
}
