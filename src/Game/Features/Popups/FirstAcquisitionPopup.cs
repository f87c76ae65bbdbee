using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Sound;

namespace Kav.Features.Popups;

/// <summary>The three seconds in which somebody new steps out of the light.</summary>
public abstract class FirstAcquisitionPopup : UiPopup
{
    private const float ShowSeconds = 3;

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

    protected override string? OpeningSound => "reward.legendary";

    protected override string? ClosingSound => null;

    /// <summary>Ends when it starts to fade, or as soon as something else has closed it.</summary>
    protected static async Task Present<TPopup>(ISetData data)
        where TPopup : FirstAcquisitionPopup
    {
        var popup = UiManager.Instance.OpenPopup<TPopup>(data);
        var end = Time.Unscaled + ShowSeconds;

        await GameLoop.Current.Until(() => popup == null || Time.Unscaled >= end);

        if (popup != null)
            UiManager.Instance.ClosePopupWithFade(popup);
    }

    /// <summary>Somebody whom the tables do not know is welcomed all the same, since a flow waits behind this.</summary>
    protected void Introduce(ActorBasicTableData? actor, Label name)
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
    protected void Greet()
    {
        if (_cry is null)
            return;

        Sounds.Play(_cry);
        fig_Newcomer.Figure.Play("win");
    }

    private static string NameOf(string word) => Words.Of($"ACQUIRED_{word.ToUpperInvariant()}");
}

public sealed class Data_PopupFirstTimeAcquiredHero : ISetData
{
    public int heroID;
}

/// <summary>Presents a hero who has just joined.</summary>
public sealed class Popup_FirstTimeAcquiredHero : FirstAcquisitionPopup
{
    private Label txt_heroName = null!;

    public static Task Present(int heroId) => Present<Popup_FirstTimeAcquiredHero>(new Data_PopupFirstTimeAcquiredHero { heroID = heroId });

    public override void SetData(ISetData data) =>
        Introduce(Tables.HeroBasicTable[((Data_PopupFirstTimeAcquiredHero)data).heroID], txt_heroName);
}

public sealed class Data_PopupFirstTimeAcquiredPersona : ISetData
{
    public int personaID;
}

/// <summary>Presents a persona that has just joined.</summary>
public sealed class Popup_FirstTimeAcquiredPersona : FirstAcquisitionPopup
{
    private Label txt_PersonaName = null!;

    public static Task Present(int personaId) =>
        Present<Popup_FirstTimeAcquiredPersona>(new Data_PopupFirstTimeAcquiredPersona { personaID = personaId });

    public override void SetData(ISetData data) =>
        Introduce(Tables.PersonaBasicTable[((Data_PopupFirstTimeAcquiredPersona)data).personaID], txt_PersonaName);
}
