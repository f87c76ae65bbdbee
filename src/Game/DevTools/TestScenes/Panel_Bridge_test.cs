using Kav.Features.Bridge;
using Ondrel;

namespace Kav.DevTools.TestScenes;

/// <summary>The bridge's template with its widgets bound and none of its rules, for work on its layout.</summary>
public sealed partial class Panel_Bridge_test : UiBase
{
    private const float ListCellScale = 0.9f;

    public readonly List<GridModel_BridgeCell> models = [];

    /// <summary>Takes the place of the bridge's own view, so that there is no second template to keep in step.</summary>
    public static Panel_Bridge_test Open()
    {
        var layer = UiManager.Instance.dicCanvas[CanvasType.Panel];
        var root = Template.Instantiate(UiManager.AddressOf(Panel_Bridge.Key), layer, active: false);

        root.Get<Panel_Bridge>()!.Destroy();
        var panel = Binder.Bind(root.Add<Panel_Bridge_test>(), root);
        panel.OnShow();
        return panel;
    }

    /// <summary>Opens the hero list on these cells.</summary>
    public void ShowHeroes(IEnumerable<GridModel_BridgeCell> heroes)
    {
        models.AddRange(heroes);
        trs_System.Object.SetActive(true);
        Object.FindByName("trs_Doors")!.SetActive(false);
        svl_trs_HeroList.CellTemplate = Template.Instantiate(GridItem_BridgeCell.Address, svl_trs_HeroList.Content.Object, active: false);
        svl_trs_HeroList.CellTemplate.LocalScale = new Vector3(ListCellScale);
        svl_trs_HeroList.Init(new GenericScrollRect_trs_HeroList(this));
        svl_trs_HeroList.Refresh(models.Count);
    }

    private sealed class GenericScrollRect_trs_HeroList(Panel_Bridge_test parent) : IGenericRecyclingScrollRectImpl
    {
        public BaseListViewsHolder GetNewViewsHolder() => new GridItem_BridgeCell_ListViewsHolder();

        public void OnCellActive(BaseListViewsHolder holder) => holder.OnCellActive(parent.models[holder.Index]);

        public void OnCellDeactive(BaseListViewsHolder holder) => holder.OnCellDeactive();
    }
}
