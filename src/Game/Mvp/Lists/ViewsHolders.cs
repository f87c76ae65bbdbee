namespace Ondrel;

/// <summary>What a cell of a list shows.</summary>
public interface IGridListModel;

/// <summary>What a cell of a grid shows.</summary>
public interface IGridCellModel;

/// <summary>One cell of a list. Its fields are bound to the children of its copy of the template.</summary>
public class BaseListViewsHolder : ListCell
{
    public virtual void OnCellActive(IGridListModel model) { }

    public virtual void OnCellDeactive() { }
}

/// <summary>One cell of a grid. Its fields are bound to the children of its copy of the template.</summary>
public class BaseCellViewsHolder : ListCell
{
    public virtual void OnCellActive(IGridCellModel model) { }

    public virtual void OnCellDeactive() { }
}
