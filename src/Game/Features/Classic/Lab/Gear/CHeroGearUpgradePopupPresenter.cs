using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CHeroGearUpgradePopupConfig : CPopupConfig
{
    public CUserHeroGearVO HeroGearVO = null!;
}

public interface IHeroGearUpgradePopupView : IPopupView
{
    GearUpgradeBench Bench { get; }

    string ChangeStats { set; }
}

public sealed class CHeroGearUpgradePopupView : FadingPopupView, IHeroGearUpgradePopupView
{
    [Child("txt_Changes")]
    private Label m_ChangeStatsText = null!;

    private GearUpgradeBench trs_Bench = null!;

    public GearUpgradeBench Bench => trs_Bench;

    public string ChangeStats { set => m_ChangeStatsText.Text = value; }
}

/// <summary>Levels a gear up, below a line for each of its stats as it is and as it will be.</summary>
public sealed class CHeroGearUpgradePopupPresenter : CPopupPresenter<IHeroGearUpgradePopupView>
{
    public static void Open(CUserHeroGearVO gear) => CPopupModel.Current.Open<CHeroGearUpgradePopupPresenter>(
        PopupTag.LabHeroGearUpgrade,
        PopupOptions.Additive,
        initTransform: false,
        config: new CHeroGearUpgradePopupConfig { HeroGearVO = gear });

    /// <param name="after">Null at the top level.</param>
    public void UpdateDataByChanageStats(Dictionary<string, float> before, Dictionary<string, float>? after) =>
        View.ChangeStats = string.Join('\n', before.Select(stat =>
        {
            var line = $"{RewardUtil.GetFunctionFactorNm(stat.Key)}: {StatLines.Value(stat.Key, (int)stat.Value)}";
            return after?.TryGetValue(stat.Key, out var next) == true
                ? $"{line} <color=#00E653>> {StatLines.Value(stat.Key, (int)next)}</color>"
                : line;
        }));

    protected override void Init() =>
        View.Bench.Setup(
            GetConfig<CHeroGearUpgradePopupConfig>().HeroGearVO, gear => UpdateDataByChanageStats(gear.MainOption, gear.NextMainOption()));
}
