using Engine.Hosting;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

/// <summary>The bar above a list of heroes or personas: a window of filters by element, weapon and link, and the sort.</summary>
public sealed class ActorFilter : Component, IStoryKeys
{
    public SceneObject trs_WeaponFilter = null!;
    public SceneObject trs_LinkFilter = null!;
    public SortBar trs_ActorSort = null!;

    [Child("tgl_Element")]
    private Dictionary<ELEMENT_TYPE_12, Toggle> _elements = null!;

    [Child("tgl_Weapon")]
    private Dictionary<HERO_WEAPON_TYPE_12, Toggle> _weapons = null!;

    [Child("tgl_Link")]
    private Dictionary<SOUL_DIVE_TYPE, Toggle> _links = null!;

    private Toggle tgl_Filter = null!;
    private SceneObject trs_FilterWindow = null!;
    private Button btn_FilterBg = null!;

    public bool IsOpen { set => tgl_Filter.IsOn = value; }

    // Setting a filter is not announced.
    public ELEMENT_TYPE_12 Element { get => _elements.Chosen(); set => _elements.Choose(value); }

    public HERO_WEAPON_TYPE_12 Weapon { get => _weapons.Chosen(); set => _weapons.Choose(value); }

    public SOUL_DIVE_TYPE Link { get => _links.Chosen(); set => _links.Choose(value); }

    /// <summary>Fires when the player has chosen another filter. The sort has a stream of its own.</summary>
    public Observable<Unit> Changed => Observable.Merge(
        _elements.Choices().AsUnitObservable(), _weapons.Choices().AsUnitObservable(), _links.Choices().AsUnitObservable());

    // The back key closes the window, and not the page that it lies on.
    bool IStoryKeys.TryUse(Key key)
    {
        if (key != Key.Escape || !tgl_Filter.IsOn || Sight.OpenPoint(trs_FilterWindow) is null)
            return false;

        IsOpen = false;
        return true;
    }

    protected override void OnCreated()
    {
        tgl_Filter.ConnectWithPanel(trs_FilterWindow);
        tgl_Filter.ConnectWithPanel(btn_FilterBg.Object);
        btn_FilterBg.Action = () => IsOpen = false;
    }
}
