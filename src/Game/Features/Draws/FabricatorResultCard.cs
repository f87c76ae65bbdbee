using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Features.Draws.Rules;

namespace Kav.Features.Draws;

/// <summary>One result as a card: an item in the light of its grade, or the portrait of a hero or persona.</summary>
public sealed class FabricatorResultCard : Component
{
    private static readonly string[] effectName = ["Fx_Common", "Fx_Uncommon", "Fx_Rare", "Fx_Epic", "Fx_Legendary", "Fx_Iconic"];

    private List<Graphic> m_Tinted = null!;
    private SceneObject sp_Rays = null!;
    private Image tex_Portrait = null!;
    private Image tex_Icon = null!;
    private Image tex_Echo = null!;
    private Image sp_Grade_Mark = null!;
    private Label txt_Name = null!;
    private Label txt_Kind = null!;
    private Label txt_Count = null!;

    [Child("IMG_New")]
    private SceneObject newIcon = null!;

    public void ShowItem(FabricatorData record, ITEM_GRADE_TYPE grade)
    {
        Dress(record, tex_Icon, grade.Word(), $"{grade}");
        tex_Icon.Picture = UiUtil.LoadItemThumbnail(record.icon);
        sp_Grade_Mark.Picture = RewardUtil.GetGearGradeMark(grade);
        sp_Grade_Mark.SetActive(true);
        sp_Rays.SetActive(grade >= ITEM_GRADE_TYPE.EPIC);
        txt_Count.Text = record.itemCount > 0 ? $"{record.itemCount}" : "";
        newIcon.SetActive(record.isNew);
        ShowEffect(effectName[(int)grade - 1]);
    }

    public void ShowHero(FabricatorData record) => ShowNewcomer(record, EntityType.Hero, "ACQUIRED_HERO");

    public void ShowPersona(FabricatorData record)
    {
        if (record.isNew)
        {
            ShowNewcomer(record, EntityType.Persona, "ACQUIRED_PERSONA");
            newIcon.SetActive(true);
            return;
        }

        var echoes = record.Echoes();

        Dress(record, tex_Portrait, "ghost", echoes is null ? "" : Words.Of("FABRICATOR_RESULT_ECHOES", echoes.Value.Count));
        tex_Portrait.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Persona, UiUtil.ThumbnailSize, record.icon);
        tex_Echo.SetActive(echoes is not null);
        tex_Echo.Picture = echoes is null ? null : RewardUtil.GetRewardThumbnail((int)USER_RESOURCE_TYPE_12.PersonaPieces, record.idx);
        ShowEffect(effectName[0]);
    }

    public void Play(string state) => Object.Get<Animator>()!.Play(state, 0);

    private void ShowNewcomer(FabricatorData record, EntityType kind, string captionKey)
    {
        Dress(record, tex_Portrait, "gold", Words.Of(captionKey));
        tex_Portrait.Picture = UiUtil.LoadCharacterThumbnail(kind, UiUtil.ThumbnailSize, record.icon);
        sp_Rays.SetActive(true);
        ShowEffect("Fx_Newcomer");
    }

    private void Dress(FabricatorData record, Image picture, string colour, string caption)
    {
        (txt_Name.Text, txt_Kind.Text, txt_Kind.Color) = (record.name, caption, Theme.Current.Color(colour));
        m_Tinted.ForEach(graphic => graphic.Color = txt_Kind.Color);

        foreach (var image in (ReadOnlySpan<Image>)[tex_Icon, tex_Portrait, sp_Grade_Mark])
            image.SetActive(image == picture);
    }

    private void ShowEffect(string name) => Object.FindByName(name)!.SetActive(true);
}
