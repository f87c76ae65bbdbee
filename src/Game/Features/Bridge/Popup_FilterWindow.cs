namespace Kav.Features.Bridge;

/// <summary>Chooses the weapons whose bearers the bridge lists.</summary>
public sealed class Popup_FilterWindow : UiPopup
{
    [Child("grp_WeaponType")] private Dictionary<int, Group_WeaponType> dic_WeaponType = [];
    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Button btn_Confirm = null!;
    private Button btn_SelectAll = null!;
    private Button btn_DeselectAll = null!;

    /// <summary>The chosen weapons, in the order in which they were chosen.</summary>
    public List<HERO_WEAPON_TYPE_12> selectWeaponFilters { get; private set; } = [];

    private static Panel_Bridge? Bridge => UiManager.Instance.GetPanel<Panel_Bridge>();

    /// <summary>Takes up the choice that the bridge has.</summary>
    public override void SetData(ISetData data)
    {
        selectWeaponFilters = [.. Bridge?.selectWeaponFilters ?? []];
        ShowChoice();
    }

    public void OnChangeFilter(HERO_WEAPON_TYPE_12 type, bool isOn)
    {
        selectWeaponFilters.Remove(type);

        if (isOn)
            selectWeaponFilters.Add(type);

        ShowWhatIsLeft();
    }

    public void OnSelectAllFilter(bool isOn)
    {
        selectWeaponFilters = isOn ? [.. dic_WeaponType.Keys.Select(key => (HERO_WEAPON_TYPE_12)key)] : [];
        ShowChoice();
    }

    /// <summary>However it is closed, the bridge gets the choice.</summary>
    public override Task OnHideAsync(float duration = 0, Action<UiBase>? finished = null)
    {
        Bridge?.SetWeaponFilters(selectWeaponFilters);

        return base.OnHideAsync(duration, finished);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = btn_Confirm.Action = Close;
        btn_SelectAll.Action = () => OnSelectAllFilter(isOn: true);
        btn_DeselectAll.Action = () => OnSelectAllFilter(isOn: false);

        foreach (var (key, group) in dic_WeaponType)
            group.tgl_Filter.Changed.Subscribe(isOn => OnChangeFilter((HERO_WEAPON_TYPE_12)key, isOn)).AddTo(this);
    }

    private void ShowChoice()
    {
        foreach (var (key, group) in dic_WeaponType)
            group.tgl_Filter.SetSilently(selectWeaponFilters.Contains((HERO_WEAPON_TYPE_12)key));

        ShowWhatIsLeft();
    }

    private void ShowWhatIsLeft()
    {
        btn_SelectAll.Interactable = selectWeaponFilters.Count < dic_WeaponType.Count;
        btn_DeselectAll.Interactable = selectWeaponFilters.Count > 0;
    }

    public sealed class Group_WeaponType
    {
        public Toggle tgl_Filter = null!;
    }
}

public sealed class Data_PopupFilterWindow : ISetData;
