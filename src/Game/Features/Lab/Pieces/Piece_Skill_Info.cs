using Engine.Animation;
using Kav.Battle.Adventure;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab;

public sealed class Data_PieceSkillInfo : ISetData
{
    public long persona_idx;
    public long skill_idx;
}

/// <summary>One skill of a persona as it is and as it will be, with the price of the step between.</summary>
public sealed class Piece_Skill_Info : UiPiece
{
    public const string Address = "ui/piece/piece_skill_info";

    private Data_PieceSkillInfo _shown = new();

    [Child("trs_Skill")]
    private SkillCard _now = null!;

    private PriceTag trs_Price = null!;
    private SceneObject trs_Arrow = null!;
    private SceneObject trs_02_Next = null!;
    private SceneObject trs_03_Max = null!;
    private Label txt_Lv_Next = null!;
    private Label txt_SkillDesc_Next = null!;
    private Button btn_MaxLevel = null!;

    private static CUserInfo User => CUserInfo.Instance;

    private Animator m_SkillLevelUpAnimator => Object.Get<Animator>()!;

    public override void SetData(ISetData data)
    {
        _shown = (Data_PieceSkillInfo)data;
        UpdateData(_shown.skill_idx);
    }

    public void UpdateData(long skillIdx)
    {
        if (User.GetUserPersonaSkill(skillIdx) is not { } skill || GrowthPrices.RowOf(skill) is not { } row)
            return;

        _now.Show(row);
        trs_Price.Show(UpdateNextSkillInfo(skill) ? GrowthPrices.NextLevel(skill) : null);
    }

    public void PlayLevelUpEffect()
    {
        CLabUtils.PlayEffect(m_SkillLevelUpAnimator, "Skill_LevelUp");
        Sounds.Play("grow.skill");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        trs_Price.Buy.Action = () => LevelUp().Forget();
        trs_Price.Short.Action = () => Refusal.Toast(Words.Of("SYSMSG_SKILL_DONT_LEVELUP"));
        btn_MaxLevel.Action = () => Refusal.Toast(Words.Of("SYSMSG_SKILL_MAXLEVEL"));

        // The payment is booked after the skill has announced its new level, so the price must follow the stores by itself.
        Price.ObserveStores().Merge(CAdventureSaveManager.Instance.NotifyLoadedStatus.AsUnitObservable())
            .Subscribe(_ => UpdateData(_shown.skill_idx)).AddTo(this);
    }

    /// <summary>Answers whether there is a next level.</summary>
    private bool UpdateNextSkillInfo(CUserPersonaSkillVO skill)
    {
        var next = GrowthPrices.NextRow(skill);

        trs_Arrow.SetActive(next is not null);
        trs_02_Next.SetActive(next is not null);
        trs_03_Max.SetActive(next is null);
        txt_Lv_Next.SetAmount(skill.Level + 1);
        txt_SkillDesc_Next.Text = next?.description ?? "";
        return next is not null;
    }

    private async Task LevelUp()
    {
        var request = new CApplyLevelupPersonaSkillProtocolParameter
        {
            persona_idx = _shown.persona_idx,
            pskill_idx = _shown.skill_idx,
            amount = 1,
        };

        if (await this.Buy(request) is not null)
            PlayLevelUpEffect();
    }
}
