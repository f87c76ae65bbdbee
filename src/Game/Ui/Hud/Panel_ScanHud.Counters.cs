using Kav.ScanRules;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Ui.Hud;

/// <summary>The counters to which the scanner's winnings fly. A type is a symbol's id; the jackpot counts as fuel.</summary>
public interface IScanCounters
{
    /// <summary>Where on the canvas the counter's icon is.</summary>
    Vector2 GetIconPosition(int type);

    void UpdateChangeResource(int type, long quantity, bool bigHit);

    /// <summary>The counter pulses until its gain arrives.</summary>
    void SetLoopEffect(int type);

    void SetJackpotEffect();
}

public sealed partial class Panel_ScanHud : IScanCounters
{
    private const int LevelUpSteps = 60;
    private const float NarrowMinerals = 210;
    private const float WideMinerals = 260;

    [Child("grp_Resources")]
    private Dictionary<int, Group_Resources> dic_Resources = null!;

    private Group_Resources Fuel => dic_Resources[(int)Fuels];

    private RollingCounter Capacity => field ??= new(Fuel.txt_FuelCapacity!, Fuel.ShowCapacity);

    /// <summary>The top of the canvas for a type that has no counter.</summary>
    public Vector2 GetIconPosition(int type) => Group(type)?.trs_Icon.CanvasBounds.Centre ?? new Vector2(0, Canvas.Height / 2f);

    public void UpdateChangeResource(int type, long quantity, bool bigHit) => Group(type)?.ShowGain(quantity, bigHit ? "5" : "3");

    public void SetLoopEffect(int type) => Group(type)?.Animator.Play("loop");

    public void SetJackpotEffect() => Fuel.Animator.Play("jackpot", 0);

    /// <summary>Shows the Captain level and its gauge; after a level-up, only when the flash has passed.</summary>
    public async Task UpdateScanProfile(bool isLevelUp)
    {
        if (isLevelUp)
        {
            Fuel.trs_LevelUpEffect?.SetActive(true);
            await this.FixedSteps(LevelUpSteps);
            Fuel.trs_LevelUpEffect?.SetActive(false);
        }

        Fuel.txt_ScanUserLevel?.SetAmount(User.Level.Value);
        Fuel.sp_Exp?.Amount = User.LevelProgress;
    }

    private void OnChangeFuels(long amount) => Fuel.ShowFuel(amount, ResourceCounter.FuelSeconds(CScanConstans.GAMESTATUS.EFFECT));

    // A higher cap can set a full tank charging again.
    private void OnChangeFuelCapacity(long capacity)
    {
        Capacity.Show(capacity);
        OnChangeFuels(User.Fuels.CurrentValue);
    }

    private void FollowResources()
    {
        Follow(DNAs, User.DNAs);
        Follow(SpecialPieces, User.SpecialPieces);
        Follow(EquipBoxes, User.EquipBoxes);
        Follow(SkillBooks, User.SkillBooks);
        Follow(Minerals, User.Minerals);
        Follow(Stars, User.Stars);
        Follow(Trophies, User.Trophies);
        User.Fuels.Subscribe(OnChangeFuels).AddTo(this);
        User.CurrentFuelMaxChargingAmount.Subscribe(OnChangeFuelCapacity).AddTo(this);

        // The whole row is one button.
        foreach (var group in dic_Resources.Values)
            group.btn_Bg.Enabled = false;

        void Follow(HUD_RESOURCE_TYPE type, Observable<long> amounts) =>
            amounts.Subscribe(amount => dic_Resources[(int)type].Counter.Show(amount)).AddTo(this);
    }

    private void ShowCounters(Data_PanelScanHud option)
    {
        trs_Resources.Object.SetActive(option.resources.Count > 0);
        dic_Resources[(int)Minerals].Body.Get<UiRect>()!.Width = option.isScan ? NarrowMinerals : WideMinerals;

        foreach (var (type, group) in dic_Resources)
            group.Body.SetActive(option.resources.Contains((HUD_RESOURCE_TYPE)type));
    }

    private Group_Resources? Group(int type) => CUserInfo.IsFuel(type) ? Fuel : dic_Resources.GetValueOrDefault(type);

    public sealed class Group_Resources : ResourceCounter
    {
        public Label? txt_ScanUserLevel;
        public Image? sp_Exp;
        public SceneObject? trs_LevelUpEffect;
    }
}
