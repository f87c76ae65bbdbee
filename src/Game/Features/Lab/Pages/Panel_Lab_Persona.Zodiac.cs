using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab;

// Drawing another sign for a price, and taking the draw back for nothing.
public sealed partial class Panel_Lab_Persona
{
    private const int ZodiacEffectMilliseconds = 1500;

    [Child("grp_ZodiacCost")]
    private CostLine m_ZodiacMaterialUI = null!;

    [Child("trs_ZodiacChangeEffect")]
    private SceneObject m_ZodiacChangeEffect = null!;

    [Child("trs_ZodiacRollBackEffect")]
    private SceneObject m_ZodiacRollBackEffect = null!;

    private Button btn_ZodiacChange = null!;
    private Button btn_ZodiacChange_Off = null!;
    private Button btn_ZodiacRollback = null!;
    private Button btn_Zodiac_Off = null!;
    private Button btn_Bg_SafeArea = null!;
    private Label txt_Zodiac = null!;
    private Image sp_RowSign = null!;
    private Label txt_RowSign = null!;

    public void UpdateDataZodiac()
    {
        var offer = GrowthPrices.SignOffer(m_CurrentVO);

        Piece_ZodiacInfo.ShowSign(sp_RowSign, txt_RowSign, (ZODIAC_TYPE)m_CurrentVO.Zodiac);
        m_ZodiacMaterialUI.Show(offer is SYNERGY_BTN_TYPE.CHANGE or SYNERGY_BTN_TYPE.CHANGE_OFF ? GrowthPrices.NewSign()[0] : default);
        btn_ZodiacChange.SetActive(offer == SYNERGY_BTN_TYPE.CHANGE);
        btn_ZodiacChange_Off.SetActive(offer == SYNERGY_BTN_TYPE.CHANGE_OFF);
        btn_ZodiacRollback.SetActive(offer == SYNERGY_BTN_TYPE.ROLLBACK);
        btn_Zodiac_Off.SetActive(offer is SYNERGY_BTN_TYPE.NONE or SYNERGY_BTN_TYPE.MAX_LEVEL);

        if (offer == SYNERGY_BTN_TYPE.MAX_LEVEL)
            txt_Zodiac.Text = Words.Of("LAB_PERSONA_ZODIACCHANGE_BUTTON_INACTIVE_NOCHANCE");
    }

    public void ChangeZodiacConfirm(ZODIAC_TYPE current) =>
        Ask(SYNERGY_POP_TYPE.CONFIRM, current, "LAB_COMMON_BUTTON_CHANGE", ChangeZodiacResoult);

    public void RollbackZodiacConfirm(ZODIAC_TYPE current) =>
        Ask(SYNERGY_POP_TYPE.ROLLBACK_CONFIRM, current, "LAB_COMMON_BUTTON_ROLLBACK", RollbackZodiacResoult);

    public Task ChangeZodiacResoult(ZODIAC_TYPE current) => TurnTheWheel(
        new CChangePersonaZodiacProtocolParameter { persona_idx = CurrentActorIdx },
        m_ZodiacChangeEffect, SYNERGY_POP_TYPE.CHANGE, current);

    public Task RollbackZodiacResoult(ZODIAC_TYPE current) => TurnTheWheel(
        new CRollbackPersonaZodiacProtocolParameter { persona_idx = CurrentActorIdx },
        m_ZodiacRollBackEffect, SYNERGY_POP_TYPE.ROLLBACK_CHANGE, current);

    private void InitZodiac()
    {
        btn_ZodiacChange.Action = LabCommands.Guarded(() => ChangeZodiacConfirm((ZODIAC_TYPE)m_CurrentVO.Zodiac));
        btn_ZodiacRollback.Action = LabCommands.Guarded(() => RollbackZodiacConfirm((ZODIAC_TYPE)m_CurrentVO.Zodiac));
        btn_ZodiacChange_Off.Action = () => Toast("UPGRADE_CHANGE_ZODIAC_SYSMSG_NOTENOUGHRESOURCE");
    }

    private void Ask(SYNERGY_POP_TYPE step, ZODIAC_TYPE current, string buttonKey, Func<ZODIAC_TYPE, Task> act) =>
        Piece_SoulDiveSynergy.Open(
            m_CurrentVO,
            step,
            current,
            (ZODIAC_TYPE)m_CurrentVO.ZodiacBack,
            new ButtonInfo(Words.Of(buttonKey), () => act(current).Forget()),
            new ButtonInfo(Words.Of("LAB_COMMON_BUTTON_CLOSE")));

    private async Task TurnTheWheel<TResponse>(
        IProtocolParameter<TResponse> request, SceneObject effect, SYNERGY_POP_TYPE step, ZODIAC_TYPE before)
        where TResponse : ZodiacResponse
    {
        var persona = m_CurrentVO;

        if (await this.Buy(request) is not { changed_zodiac: > 0 } reply)
            return;

        // Only the effect needs the blocker: the dialogs have their veil, and the request its lock.
        btn_Bg_SafeArea.SetActive(true);
        effect.SetActive(true);
        Sounds.Play("grow.grade");
        await this.Delay(ZodiacEffectMilliseconds, Clock.Scaled);
        effect.SetActive(false);
        btn_Bg_SafeArea.SetActive(false);

        var check = new ButtonInfo(Words.Of("LAB_COMMON_BUTTON_CHECK"));

        // The player may have gone home meanwhile.
        if (Object.ActiveInHierarchy)
            Piece_SoulDiveSynergy.Open(persona, step, before, (ZODIAC_TYPE)reply.changed_zodiac, check);
    }
}
