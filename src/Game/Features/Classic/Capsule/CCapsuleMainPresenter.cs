using Kav.Features.Draws.Rules;
using Kav.Features.Lobby;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Capsule;

/// <summary>The older way to draw personas: choose one or ten and pull the handle. Draws and prices are the fabricator's.</summary>
public sealed class CCapsuleMainPresenter : CBelowHudPanelPresenter<ICapsuleMainView>
{
    private readonly DrawOffers _offers = new();
    private CapsuleGachaType m_CurrentGachaType;
    private bool m_NotifyHitEvent;

    private static CUserInfo User => CUserInfo.Instance;

    protected override void Init()
    {
        User.SpecialPieces.Subscribe(souls => View.HonldingSouls = souls).AddTo(this);
        View.OnChangeGachaTypeAsObservable()
            .Subscribe(type => (m_CurrentGachaType, View.GachaPersonaCount) = (type, (int)type)).AddTo(this);
        View.OnTriggerGachaAsObservable().Subscribe(_ => Search().Forget()).AddTo(this);
        View.ObserveHit().Subscribe(_ => m_NotifyHitEvent = true).AddTo(this);
        OpenConsole().Forget();
    }

    private static SelectedIndex DrawOf(CapsuleGachaType search) =>
        search == CapsuleGachaType.TEN ? SelectedIndex.Persona10 : SelectedIndex.Persona1;

    private static CGachaPersonaPacket ToPersona(FabricatorData result) => new()
    {
        persona_id = result.idx,
        persona_idx = User.UserPersonas.FirstOrDefault(persona => persona.PersonaId == result.idx)?.PersonaIdx ?? 0,
        pieces = result.Echoes()?.Count ?? 0,
        is_new = result.isNew,
    };

    // Without prices the console stays as the template has it: switched off.
    private async Task OpenConsole()
    {
        using var busy = EventSystemScope.Lock();

        if (!await _offers.Ask().For(this))
        {
            UiManager.Instance.ToastMessage(Words.Of("FABRICATOR_STATE_SILENT"));
            return;
        }

        (View.SearchOnePerSouls, View.SearchTenPerSouls) = (PriceOf(CapsuleGachaType.ONE), PriceOf(CapsuleGachaType.TEN));

        User.SpecialPieces.Subscribe(_ =>
        {
            View.EnabledSearchOne = View.EnabledDrag = CanPay(CapsuleGachaType.ONE);
            View.EnabledSearchTen = CanPay(CapsuleGachaType.TEN);
        }).AddTo(this);

        Rest(CapsuleGachaType.TEN);
    }

    private int PriceOf(CapsuleGachaType search) => _offers.PriceOf(DrawOf(search));

    private bool CanPay(CapsuleGachaType search) => User.SpecialPieces.CurrentValue >= PriceOf(search);

    /// <param name="wanted">Chosen if it can be paid for, else the smaller search, else none.</param>
    private void Rest(CapsuleGachaType wanted)
    {
        View.ActiveConsoleUI = View.ActiveHideUIForResult = true;
        View.GachaType = CanPay(wanted) ? wanted : CanPay(CapsuleGachaType.ONE) ? CapsuleGachaType.ONE : CapsuleGachaType.NONE;
        View.PlayIdleAnimation();
        View.InitDragUI();
    }

    private async Task Search()
    {
        (m_NotifyHitEvent, View.ActiveConsoleUI) = (false, false);
        Sounds.Play("fab.lever");
        View.PlayGachaAnimation();

        if (await Draw() is { } personas)
        {
            View.ActiveHideUIForResult = false;
            CCapsuleResultPopupPresenter.Open(personas);
            await this.Until(() => CPopupModel.Current.GetOpenPopup(PopupTag.CapsuleResult) == null);
        }

        Rest(m_CurrentGachaType);
    }

    /// <summary>Answers when the capsule has burst; with null at once, if the player has been told of a refusal.</summary>
    private async Task<CGachaPersonaPacket[]?> Draw()
    {
        using var busy = EventSystemScope.Lock();
        var results = await _offers.Draw(DrawOf(m_CurrentGachaType)).For(this);

        if (results is [])
            UiManager.Instance.ToastMessage(Words.Of("SYSMSG_FABRICATOR_NOTHING_DRAWN"));

        if (results is null or [])
            return null;

        await this.Until(() => m_NotifyHitEvent);
        return [.. results.Select(ToPersona)];
    }
}
