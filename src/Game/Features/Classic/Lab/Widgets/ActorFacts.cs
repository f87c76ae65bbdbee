using Kav.Battle.Rules;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Classic.Lab;

/// <summary>Name, element and weapon of a hero or persona, and whichever of portrait, level, power and partner its template has.</summary>
public sealed class ActorFacts : Component
{
    private Label txt_Name = null!;
    private Image sp_Element = null!;
    private Image sp_ElementSign = null!;
    private SceneObject trs_Weapon = null!;
    private Image sp_WeaponSign = null!;
    private Label? txt_Element = null!;
    private Label? txt_Weapon = null!;
    private Label? txt_Level = null!;
    private Label? txt_Power = null!;
    private Image? tex_Portrait = null!;
    private Image? sp_ElementFrame = null!;
    private SceneObject? trs_Partner = null!;
    private Image? tex_Partner = null!;

    public static string ElementKey(ELEMENT_TYPE_12 element) =>
        $"COMMON_ELEMENT_{(element.Index() >= 0 ? element : ELEMENT_TYPE_12.FIRE).Word().ToUpperInvariant()}";

    public void Show(LabActor actor)
    {
        if (actor.Row is not { } row)
            return;

        var weapon = CLabUtils.GetWeaponString(row.weapon);

        txt_Name.Text = actor.Name;
        txt_Level?.SetAmount(actor.Level);
        txt_Power?.SetAmount(actor.OwnPower);
        tex_Portrait?.Picture = actor.Portrait;

        (sp_Element.Color, sp_ElementSign.Picture) = (ActorPlate.ColorOf(actor), CLabUtils.CommonAtlas.GetSprite(row.element.Word()));
        sp_ElementFrame?.Color = sp_Element.Color;
        txt_Element?.Text = Words.Of(ElementKey(row.element));

        trs_Weapon.SetActive(weapon is not null);
        sp_WeaponSign.Picture = CLabUtils.CommonAtlas.GetSprite(weapon);
        txt_Weapon?.Text = weapon ?? "";

        trs_Partner?.SetActive(actor.Partner is not null);
        tex_Partner?.Picture = actor.Partner?.Portrait;
    }
}

/// <summary>A hero's automatic skill or a persona's active one, and the passive skill.</summary>
public sealed class SkillPair : Component
{
    private SkillCard trs_ActiveSkill = null!;
    private SkillCard trs_PassiveSkill = null!;

    public void Show(LabActor actor)
    {
        trs_ActiveSkill.Show(actor.Skill);
        trs_PassiveSkill.Show(actor.PassiveSkill);
    }
}
