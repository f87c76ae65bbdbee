using Kav.Sound;

namespace Kav.Features.Classic.Capsule;

/// <summary>The personas that a search has found, in order.</summary>
public sealed class CCapsuleResultPopupConfig : CPopupConfig
{
    public CGachaPersonaPacket[] personas = [];
}

/// <summary>What the capsule result's presenter needs of its widgets.</summary>
public interface ICapsuleResultPopupView : IPopupView
{
    /// <summary>Lays out places for so many personas, and answers for how many there is room.</summary>
    int MakeRoom(int count);

    SceneObject InstantiateListCell(int index);
}

/// <summary>Ten places for personas, of which those in use stand in the middle.</summary>
public sealed class CCapsuleResultPopupView : FadingPopupView, ICapsuleResultPopupView
{
    [Child("stm_Soul")]
    private SceneObject m_PersonaSoulTemplate = null!;

    [Child("trs_Place")]
    private List<SceneObject> m_PersonaSoulPositions = null!;

    private SceneObject trs_SecondRow = null!;

    public int MakeRoom(int count)
    {
        foreach (var (index, place) in m_PersonaSoulPositions.Index())
            place.SetActive(index < count);

        trs_SecondRow.SetActive(trs_SecondRow.Children[0].ActiveSelf);
        return Math.Min(count, m_PersonaSoulPositions.Count);
    }

    public SceneObject InstantiateListCell(int index) => InstantiateUI(m_PersonaSoulTemplate, m_PersonaSoulPositions[index]);
}

/// <summary>Lets the personas of a search appear one by one, and closes by itself.</summary>
public sealed partial class CCapsuleResultPopupPresenter : CPopupPresenter<ICapsuleResultPopupView>
{
    private const int FirstMilliseconds = 1000;
    private const int NextMilliseconds = 500;
    private const int LastMilliseconds = 5000;

    public static void Open(CGachaPersonaPacket[] personas) => CPopupModel.Current.Open<CCapsuleResultPopupPresenter>(
        CConstants.PopupTag.CapsuleResult, blockLayerUse: false, config: new CCapsuleResultPopupConfig { personas = personas });

    protected override void Init() => Reveal(GetConfig<CCapsuleResultPopupConfig>().personas).Forget();

    private async Task Reveal(CGachaPersonaPacket[] personas)
    {
        var count = View.MakeRoom(personas.Length);
        await this.Delay(FirstMilliseconds, Clock.Scaled);

        foreach (var (index, persona) in personas.Take(count).Index())
        {
            View.InstantiateListCell(index).GetOrAdd<CCapsulePersonaSoulPresenter>().Setup(persona);
            Sounds.Play(persona.is_new ? "reward.epic" : "reward.common");
            await this.Delay(NextMilliseconds, Clock.Scaled);
        }

        await this.Delay(LastMilliseconds, Clock.Scaled);
        ClosePopup();
    }
}
