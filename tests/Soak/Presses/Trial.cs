using Kav.Features.Lobby;

namespace Soak.Presses;

/// <summary>What came of pressing, one after the other, all that can be pressed at one moment.</summary>
/// <param name="Offer">The names of all that could be pressed. Two moments that offer the same need not both be tried.</param>
/// <param name="Dead">Presses that nobody could tell from none.</param>
/// <param name="Leads">The others, each with what is on offer after it.</param>
internal sealed record Trial(string Offer, int Presses, List<Press> Dead, List<(Press Press, string Offer)> Leads)
{
    private static readonly string[] Husks = ["panel_mainhud", nameof(Panel_LobbyNew)];

    public static Trial Of(Moment moment)
    {
        var (presses, alone) = LeaveAlone(moment);
        var trial = new Trial(OfferOf(presses), presses.Count, [], []);

        foreach (var press in presses)
        {
            using var visit = new Visit(moment);

            if (visit.Watch(press) != alone)
            {
                visit.Settle();
                var next = Press.All();
                trial.Leads.Add((press, IsNowhere(next) ? trial.Offer : OfferOf(next)));
            }
            else if (press.IsPromising)
            {
                trial.Dead.Add(press);
            }
        }

        // What has just been pressed is open by now, and one thing of a row may be chosen already.
        trial.Dead.RemoveAll(press => press == moment.Way.LastOrDefault() || trial.Leads.Exists(lead => lead.Press.Name == press.Name));
        return trial;
    }

    // A sample may stand in no scene. Whoever leaves it finds the top bar alone, or a lobby that nobody has filled.
    private static bool IsNowhere(List<Press> presses) => CSceneModel.Current.CurrentSceneType == SceneType.Init
        && presses.TrueForAll(static press => press.Stroke is not null || Husks.Any(press.Name.Contains));

    private static string OfferOf(List<Press> presses) => string.Join(' ', presses.Select(press => press.Name).Distinct());

    private static (List<Press> Presses, string Alone) LeaveAlone(Moment moment)
    {
        using var visit = new Visit(moment);

        return (Press.All(), visit.Watch(null));
    }
}
