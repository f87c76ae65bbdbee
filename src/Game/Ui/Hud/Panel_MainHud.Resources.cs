using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Ui.Hud;

// Which counters stand in the bar, what a tap on them does, and how they greet a gain.
public sealed partial class Panel_MainHud
{
    [Child("grp_Resources")]
    public Dictionary<int, Group_Resources> dic_Resources = null!;

    private static readonly Vector2 MineralBoxSize = new(260, 80);

    private SceneObject trs_Resources = null!;

    public void SetHudResources(ContentType contentType, List<HUD_RESOURCE_TYPE> resources)
    {
        trs_Resources.SetActive(resources.Count > 0);

        // Screens with many counters narrow this one.
        Group(Minerals).Body.Get<UiRect>()!.SizeDelta = MineralBoxSize;

        foreach (var (number, group) in dic_Resources)
        {
            var type = (HUD_RESOURCE_TYPE)number;
            group.Body.SetActive(resources.Contains(type));
            group.btn_Bg.Action = () => OnClickResourceInfo(resources);
            group.btn_Bg.Enabled = true;
            group.trs_PlusBtn?.SetActive(contentType == ContentType.Capsule);
            group.btn_Plus?.Action = () => OnClickResourceContentsLink(type);
        }

        if (contentType is not (ContentType.Campaign or ContentType.Warp))
            return;

        // There the stars lead to the fabricator, and nowhere before that is open.
        Group(Stars).btn_Bg.Action = OfferFabricator;
        Group(Stars).btn_Bg.Enabled = ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.FABRICATOR);
    }

    /// <summary>What the scanner finds can be fetched only once that is open.</summary>
    public void SetPlusBtnInteractable()
    {
        foreach (var type in (ReadOnlySpan<HUD_RESOURCE_TYPE>)[SpecialPieces, EquipBoxes, DNAs])
            Group(type).btn_Plus?.Interactable = ContentManager.Instance.IsOpenedContent(CONTENT_OPEN_TYPE.SCANNER);
    }

    public void UpdateScanProfile()
    {
        if (uiHudOption?.resources.Contains(FuelsWithTimer) != true)
            return;

        var fuel = Group(FuelsWithTimer);
        fuel.txt_ScanUserLevel_1?.SetAmount(User.Level.Value);
        fuel.sp_Exp_1?.Amount = User.LevelProgress;
    }

    public void OnClickResourceInfo(List<HUD_RESOURCE_TYPE> list) =>
        Piece_ResourceList.Open([.. list.Select(type => type == FuelsWithTimer ? Fuels : type)]);

    /// <summary>Where on the canvas a reward of this kind flies to.</summary>
    public Vector2 GetIconPosition(int type) => Group(type).trs_Icon.CanvasBounds.Centre;

    /// <summary>Where on the canvas a reward flies to, if a counter of that resource is to be seen; fuel has two kinds of them.</summary>
    public Vector2? FindRewardTarget(CConstants.UserResourceType type)
    {
        int[] counters = type == CConstants.UserResourceType.Fuels ? [(int)Fuels, (int)FuelsWithTimer] : [(int)type];

        return counters.Select(dic_Resources.GetValueOrDefault).FirstOrDefault(group => group is { Body.ActiveInHierarchy: true })
            ?.trs_Icon.CanvasBounds.Centre;
    }

    public void UpdateChangeResource(int type, long quantity, bool bigHit) => Group(type).ShowGain(quantity, bigHit ? "5" : "3");

    /// <summary>Shows a big gain, and ends when the counter has finished greeting it.</summary>
    public Task PlayChangeResource(int type, long quantity)
    {
        UpdateChangeResource(type, quantity, bigHit: true);
        return Group(type).Animator.PlayAsync("5");
    }

    public void SetLoopEffect(int type) => Group(type).Animator.Play("loop");

    public void SetJackpotEffect() => Group(Fuels).Animator.Play("jackpot");

    private Group_Resources Group(HUD_RESOURCE_TYPE type) => dic_Resources[(int)type];

    private Group_Resources Group(int type) => Group(CUserInfo.IsFuel(type) ? Fuels : (HUD_RESOURCE_TYPE)type);

    /// <summary>One counter of the bar.</summary>
    public sealed class Group_Resources : ResourceCounter
    {
        public Image tex_Icon = null!;
        public SceneObject? trs_PlusBtn;
        public Button? btn_Plus;
        public Label? txt_ScanUserLevel_1;
        public Image? sp_Exp_1;
        public Label? txt_ToSpend;
    }
}
