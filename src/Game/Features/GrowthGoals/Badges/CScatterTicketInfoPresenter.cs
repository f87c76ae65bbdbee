using Engine.Animation;

namespace Kav.Features.GrowthGoals.Badges;

/// <summary>The ticket badge: counts the minigame tickets of this scanner, and cheers each scatter win.</summary>
public sealed class CScatterTicketInfoPresenter : Presenter<CScatterTicketInfoView>
{
    private int currentTicketCount;

    public void Setup(int ticketCount, string scannerName)
    {
        View.Title = Words.Of("SCAN_VISUAL_PANEL_PORTAL", scannerName);
        View.SetCount(currentTicketCount = ticketCount);
    }

    /// <param name="ticketCount">The tickets that were just won.</param>
    public async Task UpdateInfo(int ticketCount)
    {
        await View.PlayAccomplishEffect();
        View.SetCount(currentTicketCount += ticketCount);
    }
}

/// <summary>A ticket that is lit while the player has one.</summary>
public sealed class CScatterTicketInfoView : GoalBadge
{
    private Label title = null!;
    private Animator resourceEffect = null!;

    public string Title { set => title.Text = value; }

    protected override (ContentType Room, Action Go) Way => (ContentType.Scanner, () => ScannerExits.ToCollection(hasNewTicket: false));

    public override void SetCount(int count)
    {
        base.SetCount(count);
        resourceEffect.Play(count > 0 ? "ready" : "idle");
    }

    public Task PlayAccomplishEffect()
    {
        resourceEffect.Play("ready_appear", 0);

        return Cheer(
            VisualizationController.ACCOMPLISH_TYPE.PORTAL,
            Words.Of("SCAN_VISUAL_PORTAL_BUBBLE"),
            Words.Or("SCAN_VISUAL_PORTAL_BTN", "OK"),
            canGo: true,
            () => ScannerExits.ToCollection(hasNewTicket: true));
    }
}
