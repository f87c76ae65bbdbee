using Kav.Features.Lab.Rules;
using static Kav.Features.Lab.SYNERGY_POP_TYPE;

namespace Kav.Features.Lab;

/// <summary>The steps of changing a persona's sign, and of taking the change back.</summary>
public enum SYNERGY_POP_TYPE
{
    NONE,
    CONFIRM,
    CHANGE,
    WARNING,
    ROLLBACK,
    ROLLBACK_CONFIRM,
    ROLLBACK_CHANGE,
    ROLLBACK_WARNING,
}

public sealed class Data_PieceSoulDiveSynergy : ISetData
{
    public SYNERGY_POP_TYPE pop_type;
    public ZODIAC_TYPE current_zodiac;

    /// <summary>The sign after a change, or the one that a rollback returns to.</summary>
    public ZODIAC_TYPE change_zodiac;

    /// <summary>Whose sign it is. The bond with its hero stands under each sign.</summary>
    public required CUserPersonaVO persona;
}

/// <summary>The body of the dialogs before and after a persona's sign changes.</summary>
public sealed class Piece_SoulDiveSynergy : UiPiece
{
    private static readonly Vector2 DialogSize = new(1060, 650);

    [Child("grp_Content")]
    private Dictionary<SYNERGY_POP_TYPE, Layout> m_ContentUI = null!;

    private SceneObject trs_ChangeZodiac = null!;
    private SceneObject trs_Rollback = null!;

    public static void Open(
        CUserPersonaVO persona, SYNERGY_POP_TYPE step, ZODIAC_TYPE current, ZODIAC_TYPE change, params List<ButtonInfo> buttons) =>
        UiManager.Instance.DisplayDialogWithPiece(new MessageBoxInfo
        {
            mb_Title = Words.Of(step < ROLLBACK ? "LAB_PERSONA_ZODIACCHANGE_POPUP_TITLE" : "LAB_PERSONA_ZODIACROLLBACK_POPUP_TITLE"),
            windowSize = DialogSize,
            str_PieceName = "piece_souldivesynergy",
            pieceData = new Data_PieceSoulDiveSynergy
            {
                pop_type = step, current_zodiac = current, change_zodiac = change, persona = persona,
            },
            mb_BtnInfos = buttons,
        });

    public override void SetData(ISetData data)
    {
        var step = (Data_PieceSoulDiveSynergy)data;

        if (!m_ContentUI.TryGetValue(step.pop_type, out var shown))
            return;

        trs_ChangeZodiac.SetActive(step.pop_type < ROLLBACK);
        trs_Rollback.SetActive(step.pop_type > ROLLBACK);

        foreach (var layout in m_ContentUI.Values)
            layout.txt_Detail.Object.Parent!.SetActive(layout == shown);

        shown.grp_Current?.Show(step.current_zodiac, step.persona);
        shown.grp_Change?.Show(step.change_zodiac, step.persona);
    }

    private sealed class Layout
    {
        public Label txt_Detail = null!;
        public Sign? grp_Current = null!;
        public Sign? grp_Change = null!;
    }

    private sealed class Sign
    {
        private Image sp_Zodiac = null!;
        private Label txt_Name = null!;
        private Label txt_Bond = null!;

        public void Show(ZODIAC_TYPE zodiac, CUserPersonaVO persona)
        {
            Piece_ZodiacInfo.ShowSign(sp_Zodiac, txt_Name, zodiac);
            txt_Bond.Text = CUserInfo.Instance.GetUserHero(persona.HeroIdx) is { } hero
                ? SoulLink.BondText(SoulLink.Bond(hero, persona, zodiac).Percent)
                : "";
        }
    }
}
