using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Sound;

namespace Kav.Features.Popups;

/// <summary>The full-screen picture of a hero or persona who has just joined: bust, figure, element and role.</summary>
public sealed class NewcomerStage : Component
{
    private Image tex_Silhouette = null!;
    private Image tex_Bust = null!;
    private FigureView fig_Newcomer = null!;
    private Image sp_Aura = null!;
    private UiRect trs_Traits = null!;
    private Image sp_Element = null!;
    private Image sp_ElementSign = null!;
    private Label txt_Element = null!;
    private Image sp_RoleSign = null!;
    private Label txt_Role = null!;

    private string? _cry;

    /// <summary>Somebody whom the tables do not know is welcomed all the same, since a flow waits behind this.</summary>
    public void Introduce(ActorBasicTableData? actor, Label name)
    {
        name.Text = actor?.name ?? Words.Of("ACQUIRED_UNKNOWN");
        tex_Silhouette.Picture = tex_Bust.Picture = UiUtil.LoadTexture($"bust/{actor?.spine}") ?? UiUtil.LoadTexture("mascot/blazing");
        trs_Traits.Object.SetActive(actor is not null);
        _cry = actor is null ? null : $"voice.{actor.spine}.skill";

        if (actor is null)
            return;

        var (element, role) = (actor.element.Word(), CLabUtils.GetRoleString(actor.role));

        fig_Newcomer.Address = $"figure/{actor.repository}";
        sp_Element.Color = Theme.Current.Color(element);
        sp_Aura.Color = sp_Element.Color.WithAlpha(sp_Aura.Alpha);
        sp_ElementSign.Show($"icon/{element}");
        sp_RoleSign.Picture = UiUtil.LoadTexture($"icon/{role}");
        (txt_Element.Text, txt_Role.Text) = (NameOf(element), role is null ? "" : NameOf(role));
    }

    /// <summary>The template calls it once the name stands.</summary>
    [TemplateMember]
    public void Greet()
    {
        if (_cry is null)
            return;

        Sounds.Play(_cry);
        fig_Newcomer.Figure.Play("win");
    }

    private static string NameOf(string word) => Words.Of($"ACQUIRED_{word.ToUpperInvariant()}");
}
