using Engine.Animation;

namespace Kav.Features.Lobby;

/// <summary>A card of the lobby: one picture with a name, or two above each other.</summary>
public sealed class GridItem_LobbyCell : UiBase
{
    public const int Whole = -1;
    public const int UpperHalf = 0;
    public const int LowerHalf = 1;

    [Child("MenuRoot")]
    public Animator animator = null!;

    [Child("trs_SingleCell")]
    private Group_LobbyMenu _single = null!;

    [Child("grp_DualMenu")]
    private List<Group_DualMenu> list_DualMenu = null!;

    private SceneObject trs_SingleCell = null!;
    private SceneObject trs_DualCell = null!;

    public Group_LobbyMenu Face(int subIndex) => subIndex == Whole ? _single : list_DualMenu[subIndex];

    public void Show(Data_GridItemLobbyCell card)
    {
        trs_SingleCell.SetActive(!card.isDual);
        trs_DualCell.SetActive(card.isDual);
        animator.SetBool("IsSingle", !card.isDual);

        if (card.isDual)
        {
            Show(card, UpperHalf, card.isNew, "Open_Dual0");
            Show(card, LowerHalf, card.isDualNew, "Open_Dual1");
        }
        else
        {
            _single.sp_Image.Picture = card.btnImage;
            Show(card, Whole, card.isNew, "Open_Single");
        }
    }

    /// <summary>Answers a tap that opens it.</summary>
    public void PlaySelect(int subIndex)
    {
        animator.SetInteger("SubIndex", subIndex);
        animator.SetTrigger("IsSelect");
    }

    /// <param name="light">1 in the middle of the row, 0 from the next place on.</param>
    public void Light(float light, float titleSize)
    {
        for (var subIndex = Whole; subIndex <= LowerHalf; subIndex++)
            Face(subIndex).Light(light, titleSize);
    }

    /// <summary>Shows "Press to enter", as bright as the card is lit, or hides it.</summary>
    public void Invite(bool invites)
    {
        for (var subIndex = Whole; subIndex <= LowerHalf; subIndex++)
            Face(subIndex).Invite(invites);
    }

    private void Show(Data_GridItemLobbyCell card, int subIndex, bool isNew, string opening)
    {
        var state = card.LockOf(subIndex);
        Face(subIndex).Show(card.ContentOf(subIndex), state, isNew);

        if (state == CellLockState.UnLocking)
            animator.Play(opening);
    }
}

/// <summary>The face of a card.</summary>
public class Group_LobbyMenu
{
    public Button btn_Menu = null!;
    public Image sp_Image = null!;

    private readonly (Color Top, Color Bottom) _plain = (Theme.Current.Color("white"), Theme.Current.Color("soft"));
    private readonly (Color Top, Color Bottom) _lit = (Theme.Current.Color("goldhi"), Theme.Current.Color("gold"));

    private Label txt_Name = null!;
    private Label txt_SubTitle = null!;
    private Label txt_Lock = null!;
    private SceneObject sp_Shade = null!;
    private Image sp_Gold = null!;
    private SceneObject trs_Dim = null!;
    private SceneObject trs_New = null!;
    private SceneObject trs_Works = null!;
    private UiGroup trs_Enter = null!;

    public void Show(ContentType content, CellLockState state, bool isNew)
    {
        txt_Name.Text = CardWords.Name(content);
        txt_SubTitle.Text = CardWords.Note(content);
        txt_Lock.Text = CardWords.Condition(content);
        sp_Shade.SetActive(txt_Lock.HasContent);
        trs_Dim.SetActive(state != CellLockState.UnLock);
        trs_New.SetActive(isNew);
        trs_Works.SetActive(!Panel_LobbyNew.IsBuilt(content));
        trs_Enter.SetActive(state == CellLockState.UnLock && Panel_LobbyNew.IsBuilt(content));
    }

    public void Light(float light, float titleSize)
    {
        sp_Gold.Alpha = light;
        txt_Name.FontSize = titleSize;
        txt_Name.Color = Color.Lerp(_plain.Top, _lit.Top, light);
        txt_Name.BottomColor = Color.Lerp(_plain.Bottom, _lit.Bottom, light);
    }

    public void Invite(bool invites) => trs_Enter.Alpha = invites ? sp_Gold.Alpha : 0;
}

/// <summary>One half of the split card. Its picture is the template's.</summary>
public sealed class Group_DualMenu : Group_LobbyMenu;
