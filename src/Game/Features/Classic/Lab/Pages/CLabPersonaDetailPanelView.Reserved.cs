namespace Kav.Features.Classic.Lab;

// Two lists beside the page, of personas and of what they can wear. Nothing fills them.
public sealed partial class CLabPersonaDetailPanelView
{
    [Child("trs_PersonaList")]
    private SceneObject m_LeftListTransform = null!;

    [Child("trs_EquipList")]
    private SceneObject m_CenterListTransform = null!;

    public List<TCell> GetPersonaListCells<TCell>() where TCell : class => m_LeftListTransform.AllInChildren<TCell>(includeInactive: true);

    public void ExpandPersonaList() => m_LeftListTransform.Children.ForAll(cell => cell.SetActive(true));

    public void ClearEquipList() => m_CenterListTransform.DestroyChildren();
}
