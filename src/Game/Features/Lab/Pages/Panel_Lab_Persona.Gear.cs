using Engine.Animation;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lab;

// The persona's one gear, of which each grade opens another stat line.
public sealed partial class Panel_Lab_Persona
{
    [Child("trs_GearStat")]
    private List<GridItem_PersonaGearStat> m_Stats = null!;

    [Child("btn_GearThumbnail")]
    private Button m_GearThumbnailButton = null!;

    private GridItem_PersonaGearCell_Equipped trs_GearCell = null!;
    private Label txt_GearName_1 = null!;
    private Label txt_GearGrade_1 = null!;
    private Label txt_GearsDesc = null!;
    private StatRow grp_GearPower = null!;
    private PriceTag trs_GearPrice = null!;

    public void UpdateDataGear()
    {
        var gear = m_CurrentVO.PersonaGear;
        var (item, lines) = (gear?.ItemData, gear?.ItemPersonaStatOperation.ToList() ?? []);

        trs_GearCell.UpdateData(gear);
        txt_GearName_1.Text = item?.name ?? "";
        txt_GearGrade_1.Text = item is null ? "" : CLabUtils.GetGradeColorText(item.grade);
        txt_GearsDesc.Text = item?.description ?? "";
        grp_GearPower.Number = CMiscFunc.ChangeNumberToString(item?.combat_power ?? 0);

        foreach (var (place, row) in m_Stats.Index())
        {
            row.SetActive(place < lines.Count);

            if (place >= lines.Count)
                continue;

            var isOpen = lines[place].IsOpenAt(gear!.Grade);
            row.SetData(new Data_GridItemPersonaGearStat { persona_stat = lines[place], persona_idx = CurrentActorIdx });
            row.trs_GearStat_Open.SetActive(isOpen);
            row.trs_GearStat_Close.SetActive(!isOpen);
        }
    }

    private void InitGear()
    {
        trs_GearPrice.Buy.Action = () => RankUpGear().Forget();
        trs_GearPrice.Short.Action = () => Toast("SYSMSG_PERSONA_EQUIPMENT_DONT_RANKUP");
        trs_GearPrice.Done.Get<Button>()!.Action = () => Toast("SYSMSG_PERSONA_EQUIPMENT_MAXGRADE");
        m_GearThumbnailButton.Action = OpenGearInfo;
    }

    private void UpdateGearPrice() => trs_GearPrice.Show(m_CurrentVO.PersonaGear is { } gear ? GrowthPrices.NextGrade(gear) : null);

    private void OpenGearInfo()
    {
        if (m_CurrentVO.PersonaGear is null)
            return;

        MakeWay(true);
        Ui.OpenPanel<Panel_PersonaGearInfo>(new Data_PanelPersonaGearInfo { persona_idx = CurrentActorIdx });
    }

    private async Task RankUpGear()
    {
        var gear = m_CurrentVO.PersonaGear!;
        var powerBefore = gear.ItemData?.combat_power ?? 0;

        if (await this.Buy(new CApplyRankupPersonaGearProtocolParameter { pgear_idx = gear.PgearIdx, amount = 1 }) is null)
            return;

        UpdateData(isUpdate: true);
        grp_GearPower.PlayChange(powerBefore, gear.ItemData?.combat_power ?? 0);
        trs_Showcase.Cheer();
        Sounds.Play("grow.rank");

        foreach (var (line, row) in gear.ItemPersonaStatOperation.Zip(m_Stats))
        {
            if (line.open_value == gear.Grade)
                CLabUtils.PlayEffect(row.Object.Get<Animator>()!, "GearLockOff");
        }
    }
}
