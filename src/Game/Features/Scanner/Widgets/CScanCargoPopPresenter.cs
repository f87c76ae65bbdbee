namespace Kav.Features.Scanner.Widgets;

/// <summary>Three small counters that follow the player's Soul Pieces, Gear Boxes and Skill Books.</summary>
public sealed class CScanCargoPopPresenter : Presenter<CScanCargoPopView>
{
    public void Setup()
    {
        ClearDisposable();
        Add(CUserInfo.Instance.SpecialPieces.Subscribe(View.m_SpecialPiecesText.SetAmount));
        Add(CUserInfo.Instance.EquipBoxes.Subscribe(View.m_EquipBoxesText.SetAmount));
        Add(CUserInfo.Instance.SkillBooks.Subscribe(View.m_SkillBooksText.SetAmount));
    }
}

/// <summary>The labels of the three cargo counters.</summary>
public sealed class CScanCargoPopView : View
{
    public Label m_SpecialPiecesText = null!;
    public Label m_EquipBoxesText = null!;
    public Label m_SkillBooksText = null!;
}
