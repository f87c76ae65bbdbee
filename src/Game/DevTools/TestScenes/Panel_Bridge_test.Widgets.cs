/*
 * Declares the widgets that Open binds from the bridge's template through Binder.Bind. The fields
 * are empty until then, so nothing may use them earlier. ShowHeroes works with trs_System and
 * svl_trs_HeroList, and the rest are there to be bound for work on the layout. The nested groups
 * describe widgets that occur several times.
 */
using Kav.Features.Bridge;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.DevTools.TestScenes;

// The widgets that the bridge's template must have.
public sealed partial class Panel_Bridge_test
{
    /// <summary>
    /// The null! only quiets the compiler: a widget read before Bind is still null. A field without
    /// a Child attribute has nothing but its own name to tell which widget it means, so rename it
    /// only together with the template's object.
    /// </summary>
    public UiRect trs_HeroSetting = null!;
    public UiRect trs_Foward = null!;
    public UiRect trs_Back = null!;
    public UiRect trs_SpawnFX = null!;
    public UiRect trs_teamInfo = null!;
    public UiRect trs_NormalInfo = null!;
    public UiRect trs_NormalMission = null!;
    public UiRect trs_AdventureInfo = null!;
    public UiRect trs_GainStar = null!;
    public UiRect trs_GainTrophy = null!;
    public UiRect trs_EpicTip = null!;
    public UiRect trs_Attribute = null!;
    /// <summary>
    /// ShowHeroes turns this on before it fills the hero list.
    /// </summary>
    public UiRect trs_System = null!;
    public UiRect trs_HeroList = null!;
    public Label txt_TeamCombatPower = null!;
    public Label txt_TitleDesc = null!;
    public Label txt_StageCombatPower = null!;
    public Label txt_Battle = null!;
    public Label txt_Hero = null!;
    public Label txt_Persona = null!;
    public Label txt_Close = null!;
    public Button btn_Change = null!;
    public Button btn_Lab = null!;
    public Button btn_Map = null!;
    public Button btn_Summary = null!;
    public Button btn_Battle = null!;
    public Button btn_FilterWindow = null!;
    public Button btn_Tip = null!;
    public Button btn_Auto = null!;
    public Button btn_Deselect = null!;
    public Button btn_CloseBridgeList = null!;
    public Button btn_DeploymentBG = null!;
    public Toggle tgl_CharacterChange = null!;
    public Toggle tgl_FilterAttributeAll = null!;
    public Toggle tgl_FilterAttributeFire = null!;
    public Toggle tgl_FilterAttributeLight = null!;
    public Toggle tgl_FilterAttributeWater = null!;
    public Toggle tgl_FilterAttributeWind = null!;
    public Toggle tgl_FilterAttributeDarkness = null!;
    /// <summary>
    /// ShowHeroes gives it a cell template, then the adapter that reads models, and last the count
    /// to show. Refresh takes models.Count, so the models must be added before it.
    /// </summary>
    public GenericRecyclingScrollRect svl_trs_HeroList = null!;

    /// <summary>
    /// The collections start empty, not null, so looping over them before Bind does nothing instead
    /// of failing.
    /// </summary>
    [Child("grp_DeploySlot")] public List<Group_DeploySlot> list_DeploySlot = [];
    [Child("grp_Reward")] public List<Group_Reward> list_Reward = [];
    [Child("grp_AdventureReward")] public List<Group_AdventureReward> list_AdventureReward = [];
    [Child("trs_Star")] public List<UiRect> list_Star = [];
    [Child("trs_Trophy")] public List<UiRect> list_Trophy = [];
    /// <summary>
    /// Looked up by number and not by position, so a number without a widget throws when it is
    /// indexed.
    /// </summary>
    [Child("trs_AttributeOn")] public Dictionary<int, UiRect> dic_AttributeOn = [];
    /// <summary>
    /// Its item type belongs to the real Panel_Bridge, so a change to that type reaches this panel
    /// too.
    /// </summary>
    public ScrollItemContainer<Panel_Bridge.ScrollItem_normalMission> stm_normalMission = new();

    /// <summary>
    /// One entry of list_DeploySlot, with a toggle for each state of the slot beside the group
    /// tgg_SlotState.
    /// </summary>
    public sealed class Group_DeploySlot
    {
        public ToggleGroup tgg_SlotState = null!;
        public Toggle tgl_Empty = null!;
        public Toggle tgl_Deploy = null!;
        public Toggle tgl_Select = null!;
        public Toggle tgl_Ready = null!;
        public UiRect trs_Slot = null!;
        public UiRect trs_PersonaSlot = null!;
        public UiRect trs_HeroSlot = null!;
        public UiRect trs_Attribute = null!;
        public Image tex_PersonaImg = null!;
        public Image sp_Weapon = null!;
        public Image sp_Element = null!;
        public Label txt_Name = null!;
        public Label txt_Level = null!;
        public Button btn_SelectSlot = null!;
        public Button btn_Deployment = null!;
    }

    /// <summary>
    /// One entry of list_Reward. Its trs_Star is its own and is not among the panel's list_Star.
    /// </summary>
    public sealed class Group_Reward
    {
        public UiRect trs_Reward = null!;
        public UiRect trs_Cleared = null!;
        public UiRect trs_Star = null!;
        public Image sp_Reward = null!;
        public Label txt_Count = null!;
    }

    /// <summary>
    /// One entry of list_AdventureReward. Its rewards sit in a plain ScrollView, so the recycling
    /// adapter of the hero list does not serve it.
    /// </summary>
    public sealed class Group_AdventureReward
    {
        public Label txt_RewardRank = null!;
        public Label txt_Mission = null!;
        public ScrollView sv_RewardList = null!;
    }
}
