using Engine.Assets.Pictures;
using Kav.Battle.Units;

namespace Kav.Features.Classic.Capsule;

/// <summary>One persona that a search has found.</summary>
public sealed class CCapsulePersonaSoulPresenter : Presenter<ICapsulePersonaSoulView>
{
    /// <summary>A persona that the tables lack stays as the template has it.</summary>
    public void Setup(CGachaPersonaPacket packet)
    {
        if (Tables.PersonaBasicTable[packet.persona_id] is not { } persona)
        {
            CLogger.LogError("위인 데이터가 존재하지 않습니다. {0}", packet.persona_id);
            return;
        }

        (View.Name, View.IsNew) = (persona.name, packet.is_new);
        View.PersonaThumbnail = UiUtil.LoadCharacterThumbnail(EntityType.Persona, UiUtil.ThumbnailSize, persona.icon);
        View.SetGage(packet.pieces, 0);

        this.ShowIds($"{persona.actor_id}");
    }
}

/// <summary>What a found persona's presenter needs of its widgets.</summary>
public interface ICapsulePersonaSoulView
{
    Picture? PersonaThumbnail { set; }

    string Name { set; }

    /// <summary>A new persona wears a tag in the place of the gauge of its pieces.</summary>
    bool IsNew { set; }

    /// <summary>Fills the gauge. Without a <paramref name="max"/> it is empty and shows only the count.</summary>
    void SetGage(int current, int max);
}

/// <summary>The card of a found persona.</summary>
public sealed class CCapsulePersonaSoulView : View, ICapsulePersonaSoulView
{
    [Child("tex_Persona")]
    private Image m_PersonaThumbnailImage = null!;

    [Child("txt_Name")]
    private Label m_PersonaName = null!;

    [Child("sp_Gage")]
    private Image m_GageImage = null!;

    [Child("txt_Gage")]
    private Label m_GageText = null!;

    private SceneObject trs_New = null!;
    private SceneObject trs_Pieces = null!;

    public Picture? PersonaThumbnail { set => m_PersonaThumbnailImage.Picture = value; }

    string ICapsulePersonaSoulView.Name { set => m_PersonaName.Text = value; }

    public bool IsNew
    {
        set
        {
            trs_New.SetActive(value);
            trs_Pieces.SetActive(!value);
        }
    }

    public void SetGage(int current, int max) =>
        (m_GageImage.Amount, m_GageText.Text) = max == 0 ? (0, $"{current}") : ((float)current / max, $"{current}/{max}");
}
