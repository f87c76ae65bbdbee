using Engine.Animation;
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

/// <summary>A hero or persona on show: the large portrait and the living figure, in the light of its element.</summary>
public sealed class ActorShowcase : Component
{
    private Image tex_Bust = null!;
    private FigureView fig_Actor = null!;

    [Child("sp_Lit")]
    private List<Image> _lights = null!;

    private Animator Animator => Object.Get<Animator>()!;

    /// <summary>Another actor than the last one makes an entrance.</summary>
    public void Show(LabActor? actor)
    {
        Object.SetActive(actor is not null);

        if (actor is null)
            return;

        var (figure, light) = (CLabUtils.FigureAddress(actor.Entity, actor.Row?.spine), ActorPlate.ColorOf(actor));

        if (figure == fig_Actor.Address)
            return;

        tex_Bust.Picture = UiUtil.LoadTexture($"bust/{actor.Row?.spine}");
        fig_Actor.Address = figure;
        fig_Actor.Figure.Play("idle");
        _lights.ForEach(lit => lit.Color = light.WithAlpha(lit.Alpha));
        Animator.Play("change", 0);
    }

    public void Flinch() => Object.Get<SequenceAssetBlender>()!.OnTouchHit();

    public void Cheer()
    {
        Animator.Play("level_up", 0);

        // Started anew at every press, the figure would never get its arms up.
        if (fig_Actor.Figure.Clip?.Name != "win" && fig_Actor.Figure.Play("win"))
            fig_Actor.Figure.Queue("idle");
    }
}

/// <summary>Who a hero or persona is: name, element, role, sign, squad mark and partner.</summary>
public sealed class ActorPlate : Component
{
    public Button btn_Slot = null!;

    private ZODIAC_TYPE _sign;

    private Label txt_Name = null!;
    private Image sp_Element = null!;
    private Image sp_ElementSign = null!;
    private Label? txt_Element = null!;
    private Image sp_Weapon = null!;
    private Label txt_Role = null!;
    private Button btn_Zodiac = null!;
    private Image sp_Zodiac = null!;
    private Label txt_Sign = null!;
    private SceneObject trs_DeployMsg = null!;
    private Animator trs_Partner = null!;
    private Image tex_Thumb = null!;
    private Label txt_Dive = null!;
    private Label txt_NoDive = null!;
    private Label? txt_Lv = null!;
    private Label? txt_Power = null!;

    public static Color ColorOf(LabActor actor) => Theme.Current.Color(ElementOf(actor));

    public void Show(LabActor actor)
    {
        var (element, role, partner) = (ElementOf(actor), CLabUtils.GetRoleString(actor.Row?.role ?? default), actor.Partner);

        txt_Name.Text = actor.Name;
        txt_Lv?.SetAmount(actor.Level);
        txt_Power?.SetAmount(actor.OwnPower);
        (sp_Element.Color, sp_ElementSign.Picture) = (ColorOf(actor), CLabUtils.CommonAtlas.GetSprite(element));
        txt_Element?.Text = Words.Of($"COMMON_ELEMENT_{element.ToUpperInvariant()}");
        sp_Weapon.Picture = CLabUtils.CommonAtlas.GetSprite(role);
        txt_Role.Text = role is null ? "" : Words.Of($"ACQUIRED_{role.ToUpperInvariant()}");
        Piece_ZodiacInfo.ShowSign(sp_Zodiac, txt_Sign, _sign = actor.Zodiac);
        trs_DeployMsg.SetActive(actor.IsDeployed);

        tex_Thumb.SetActive(partner is not null);
        txt_NoDive.SetActive(partner is null);
        txt_Dive.Text = partner?.Name ?? "";

        if (partner is not null)
            tex_Thumb.Picture = partner.Portrait;
    }

    public void PlayPartnerEffect() => trs_Partner.Play("Appear", 0);

    protected override void OnCreated() => btn_Zodiac.Action = () => Piece_ZodiacInfo.Open(_sign);

    private static string ElementOf(LabActor actor) => (actor.Row?.element ?? ELEMENT_TYPE_12.LIGHT).Word();
}

/// <summary>The icon, name, level and description of a skill.</summary>
public sealed class SkillCard : Component
{
    private Image tex_Skill_Thumb_A = null!;
    private Label txt_SkillName_A = null!;
    private Label txt_Lv_A = null!;
    private Label txt_SkillDesc_A = null!;

    /// <summary>Shows a skill; without one the card keeps what it shows.</summary>
    public void Show(SkillDataBasicTableData? skill)
    {
        if (skill is null)
            return;

        tex_Skill_Thumb_A.Picture = UiUtil.LoadSkillThumbnail(skill.icon);
        (txt_SkillName_A.Text, txt_SkillDesc_A.Text) = (skill.name, skill.description);
        txt_Lv_A.SetAmount(skill.level);
    }
}
