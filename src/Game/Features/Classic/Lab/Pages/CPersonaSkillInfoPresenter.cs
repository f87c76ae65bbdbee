using Engine.Animation;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Classic.Lab;

public interface IPersonaSkillInfoView
{
    SkillCard Card { get; }

    PriceTag Price { get; }

    void PlayLevelUp();
}

public sealed class CPersonaSkillInfoView : CBelowHudPanelView, IPersonaSkillInfoView
{
    private SkillCard trs_Skill = null!;
    private PriceTag trs_Price = null!;

    public SkillCard Card => trs_Skill;

    public PriceTag Price => trs_Price;

    public void PlayLevelUp() => Object.Get<Animator>()!.Play("Skill_LevelUp", 0);
}

/// <summary>One skill on a persona's page, with the price of its next level.</summary>
public sealed class CPersonaSkillInfoPresenter : CBelowHudPanelPresenter<IPersonaSkillInfoView>
{
    public void Setup(long personaIdx, long skillIdx)
    {
        ClearDisposable();
        View.Price.Buy.Action = () => LevelUp(personaIdx, skillIdx).Forget();
        View.Price.Short.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_SKILL_DONT_LEVELUP");
        View.Price.Done.Get<Button>()!.Action = () => CSystemMessagePopupPresenter.Open("SYSMSG_SKILL_MAXLEVEL");

        // The payment is booked after the skill has announced its new level, so the price must follow the stores by itself.
        Price.ObserveStores().Subscribe(_ => UpdateSkillData(skillIdx)).AddTo(this);
    }

    public void UpdateSkillData(long skillIdx)
    {
        if (CUserInfo.Instance.GetUserPersonaSkill(skillIdx) is not { } skill || GrowthPrices.RowOf(skill) is not { } row)
            return;

        View.Card.Show(row);
        View.Price.Show(GrowthPrices.NextLevel(skill));
    }

    private async Task LevelUp(long personaIdx, long skillIdx)
    {
        var request = new CApplyLevelupPersonaSkillProtocolParameter { persona_idx = personaIdx, pskill_idx = skillIdx, amount = 1 };

        if (await this.Spend(request) is null)
            return;

        Sounds.Play("grow.skill");
        View.PlayLevelUp();
    }
}
