namespace Kav.Features.Popups;

/// <summary>The three seconds in which somebody new steps out of the light.</summary>
public abstract class FirstAcquisitionPopup : UiPopup
{
    private const float ShowSeconds = 3;

    [Child("trs_Arrival")]
    private NewcomerStage _stage = null!;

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

    protected void Introduce(ActorBasicTableData? actor, Label name) => _stage.Introduce(actor, name);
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
