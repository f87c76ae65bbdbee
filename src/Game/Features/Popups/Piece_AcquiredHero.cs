using Kav.Battle.Units;

namespace Kav.Features.Popups;

public sealed class Data_PieceAcquiredHero : ISetData
{
    public long heroIdx;
}

/// <summary>The card of a hero whom a battle has brought aboard.</summary>
public sealed class Piece_AcquiredHero : UiPiece
{
    private static readonly Vector2 WindowSize = new(1100, 550);

    private Image tex_Thumb = null!;
    private Label txt_Name = null!;
    private Image sp_Zodiac = null!;
    private Label txt_Zodiac = null!;
    private Image sp_Weapon = null!;
    private Label txt_Weapon = null!;
    private Label txt_Skill = null!;
    private Label txt_About = null!;
    private Label txt_Persona = null!;

    /// <summary>Shows it in the message box, and ends when that has closed.</summary>
    public static async Task Present(long heroIdx)
    {
        var ui = UiManager.Instance;
        var confirm = new ButtonInfo(Words.Of("COMMON_CONFIRM_TEXT"));

        await ui.DisplayDialogWithPieceAsync(new MessageBoxInfo(Words.Of("GET_NEW_RENEGADES_TITLE"), "", WindowSize, confirm)
        {
            str_PieceName = "piece_acquiredhero",
            pieceData = new Data_PieceAcquiredHero { heroIdx = heroIdx },
        });

        await ui.Until(() => !ui.HasOpenedSystemPopup(Popup_MessageBox.Key));
    }

    public override void SetData(ISetData data)
    {
        if (CUserInfo.Instance.GetUserHero(((Data_PieceAcquiredHero)data).heroIdx) is not { ActorData: { } actor } hero)
            return;

        tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, actor.icon);
        (txt_Name.Text, txt_Weapon.Text) = (actor.name, CLabUtils.GetWeaponString(actor.weapon) ?? "");
        txt_Zodiac.Text = CLabUtils.GetZodiacClientString((ZODIAC_TYPE)hero.Zodiac);
        sp_Zodiac.Picture = UiUtil.LoadSpriteFromAtlas($"{(ZODIAC_TYPE)hero.Zodiac}", "Common");
        sp_Weapon.Picture = UiUtil.LoadHeroWeaponThumbnail(actor.weapon);

        // The show has presented the face, element and role already.
        var skill = Tables.SkillDataBasicTable[actor.auto_skill];
        (txt_Skill.Text, txt_About.Text) = (skill?.name ?? "", skill?.description ?? "");
        txt_Persona.Text = Words.Of(hero.HasPersona ? "ACQUIRED_READY" : "ACQUIRED_NEEDS_PERSONA");
    }
}
