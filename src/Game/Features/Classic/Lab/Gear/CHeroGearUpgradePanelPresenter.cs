using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public interface IHeroGearUpgradePanelView
{
    GearUpgradeBench Bench { get; }

    (int Current, int Next) Levels { set; }

    /// <summary>The texts of a stat now, after the level-up, and of its gain.</summary>
    void ShowStat(STAT_CATEGORY_TYPE stat, string current, string change, string upgrade);
}

public sealed class CHeroGearUpgradePanelView : CBelowHudPanelView, IHeroGearUpgradePanelView
{
    [Child("txt_CurrentLevel")]
    private Label m_CurrentLevelText = null!;

    [Child("txt_NextLevel")]
    private Label m_NextLevelText = null!;

    [Child("grp_Stat")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _rows = null!;

    private GearUpgradeBench trs_Bench = null!;

    public GearUpgradeBench Bench => trs_Bench;

    public (int Current, int Next) Levels
    {
        set => (m_CurrentLevelText.Text, m_NextLevelText.Text) = ($"{value.Current}", $"{value.Next}");
    }

    public void ShowStat(STAT_CATEGORY_TYPE stat, string current, string change, string upgrade) =>
        (_rows[stat].Number, _rows[stat].Next, _rows[stat].Change) = (current, change, upgrade);
}

/// <summary>A whole page for levelling a gear up, with its health and attack as they are and as they will be.</summary>
public sealed partial class CHeroGearUpgradePanelPresenter : CBelowHudPanelPresenter<IHeroGearUpgradePanelView>
{
    private const string NoValue = "-";

    public static void Open(CUserHeroGearVO gear)
    {
        var page = LabScreens.Instantiate<CHeroGearUpgradePanelPresenter>("UI_HeroGearUpgrade");

        LabScreens.Stack(BelowHudPanelTag.HeroUpgrade, page.Object, Words.Of("CLASSIC_LAB_UPGRADE"));
        page.Setup(gear);
    }

    public void Setup(CUserHeroGearVO vo)
    {
        ClearDisposable();
        View.Bench.OnClickAutoSelectAsObservable().Subscribe(_ => AutoSelect()).AddTo(this);

        View.Bench.Setup(vo, gear =>
        {
            View.Levels = (gear.Level, Math.Min(gear.Level + 1, gear.MaxLevel));
            UpdateDataByChanageStats(gear.MainOption, gear.NextMainOption());
        });
    }

    /// <param name="after">Null at the top level.</param>
    public void UpdateDataByChanageStats(Dictionary<string, float> before, Dictionary<string, float>? after)
    {
        Show(STAT_CATEGORY_TYPE.MAX_HP, nameof(FunctionFactorType.max_hp_int));
        Show(STAT_CATEGORY_TYPE.ATK, nameof(FunctionFactorType.atk_power_int));

        void Show(STAT_CATEGORY_TYPE stat, string factor)
        {
            var (now, next) = ((int)before.GetValueOrDefault(factor), (int)(after?.GetValueOrDefault(factor) ?? 0));

            if (after is null)
                View.ShowStat(stat, NoValue, NoValue, NoValue);
            else
                View.ShowStat(stat, $"{now}", $"{next}", $"{next - now}");
        }
    }

    private void AutoSelect()
    {
        View.Bench.PlayGearUpgradeButtonEffect(LabButtonType.TO_LEVEL_UP);
        View.Bench.SelectAll(true);
    }
}
