namespace Kav.Features.GrowthGoals;

/// <summary>The column of the scanner's screen that is kept for the growth goals. It shows none yet.</summary>
public sealed class VisualizationController : MonoBase
{
    /// <summary>The scanner's screen has been set up.</summary>
    public void SetScatterTicketInfo() { }

    /// <summary>A scatter win has been shown.</summary>
    public void UpdateScatterTicketInfo() { }
}
