namespace Soak.Presses;

/// <summary>What came of pressing, one after the other, all that can be pressed at one moment.</summary>
/// <param name="Offer">The names of all that could be pressed. Two moments that offer the same need not both be tried.</param>
/// <param name="Dead">Presses that nobody could tell from none.</param>
/// <param name="Leads">The others, each with what is on offer after it.</param>
internal sealed record Trial(string Offer, int Presses, List<Press> Dead, List<(Press Press, string Offer)> Leads)
{
    public static Trial Of(Moment moment)
    {
        var (presses, alone) = LeaveAlone(moment);
        var trial = new Trial(OfferOf(presses), presses.Count, [], []);

        foreach (var press in presses)
        {
            using var visit = new Visit(moment);
            var after = visit.Watch(press);

            if (after.Impression != alone.Impression)
            {
                visit.Settle();
                trial.Leads.Add((press, OfferOf(Press.All())));
            }
            else if (press.IsPromising || after.Taps != alone.Taps)
            {
                trial.Dead.Add(press);
            }
        }

        // What has just been pressed is open by now, and one thing of a row may be chosen already.
        trial.Dead.RemoveAll(press => press == moment.Way.LastOrDefault() || trial.Leads.Exists(lead => lead.Press.Name == press.Name));
        return trial;
    }

    private static string OfferOf(List<Press> presses) => string.Join(' ', presses.Select(press => press.Name).Distinct());

    private static (List<Press> Presses, Witness Alone) LeaveAlone(Moment moment)
    {
        using var visit = new Visit(moment);

        return (Press.All(), visit.Watch(null));
    }
}
