using Kav.Sound;
using static Kav.Ui.Framework.CConstants;

namespace Kav.Features.Classic.Capsule;

/// <summary>The older way to draw personas: choose one or ten and pull the handle. Draws and prices are the fabricator's.</summary>
public sealed class CCapsuleMainPresenter : CBelowHudPanelPresenter<ICapsuleMainView>
{
    /// <summary>Souls for one persona, until the server has named its price.</summary>
    private int SEARCH_ONE_PER_SOULS = 10;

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

    private static CGachaPersonaPacket ToPersona(CFabricatorPacket reward) => new()
    {
        persona_id = reward.id,
        persona_idx = User.UserPersonas.FirstOrDefault(persona => persona.PersonaId == reward.id)?.PersonaIdx ?? 0,
        pieces = reward.qty,
        is_new = reward.is_new,
    };

    // Without a price the console stays as the template has it: switched off.
    private async Task OpenConsole()
    {
        if (await this.SendLocked(new CGetFabricatorInfoProtocolParameter()) is not { } offers)
            return;

        SEARCH_ONE_PER_SOULS = offers.resources[(int)FabricatorDraw.OnePersona].qty;
        (View.SearchOnePerSouls, View.SearchTenPerSouls) = (PriceOf(CapsuleGachaType.ONE), PriceOf(CapsuleGachaType.TEN));

        User.SpecialPieces.Subscribe(_ =>
        {
            View.EnabledSearchOne = View.EnabledDrag = CanPay(CapsuleGachaType.ONE);
            View.EnabledSearchTen = CanPay(CapsuleGachaType.TEN);
        }).AddTo(this);

        Rest(CapsuleGachaType.TEN);
    }

    private int PriceOf(CapsuleGachaType search) => SEARCH_ONE_PER_SOULS * (int)search;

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
        var draw = m_CurrentGachaType == CapsuleGachaType.TEN ? FabricatorDraw.TenPersonas : FabricatorDraw.OnePersona;

        if (await this.Send(new CGetFabricatorRewardProtocolParameter { fabricator_idx = (int)draw }) is not { } reply)
            return null;

        await this.Send(new CGetUserResourceInfoProtocolParameter());
        await this.Until(() => m_NotifyHitEvent);
        return Array.ConvertAll(reply.rewards, ToPersona);
    }
}
