namespace ContentBuilder.Sound.Music;

/// <summary>Lays chords under the hands: each voice moves as little as it can, no two close notes lie low, none rubs against a tune.</summary>
public static class Voicing
{
    private const double RubCost = 14;
    private const double OmissionCost = 6;

    public static int[] Next(Chord chord, int voices, int centre, int[]? before, int[] tunes)
    {
        var tones = chord.Colours.Select(tone => (chord.Root + tone) % 12).ToList();
        var quiet = tones.Where(tone => !tunes.Any(sung => (sung - tone) % 12 is 1 or 11)).ToList();
        var best = Array.Empty<int>();
        var lowestCost = double.MaxValue;

        Try(tones, 0);

        // Another octave may do. If not, the chord leaves out the note beside which a tune stands.
        if (quiet.Count >= 2)
            Try(quiet, OmissionCost);

        return best;

        void Try(List<int> colours, double extra)
        {
            foreach (var order in Turns([.. colours.Take(voices)]))
            {
                for (var start = centre - 14; start <= centre + 2; start++)
                {
                    if ((start - order[0]) % 12 != 0)
                        continue;

                    var notes = Stack(start, order, voices);

                    foreach (var candidate in new[] { notes, Open(notes) })
                    {
                        var cost = Cost(candidate, centre, before) + RubCost * Rubs(candidate, tunes) + extra;

                        if (cost < lowestCost)
                            (lowestCost, best) = (cost, candidate);
                    }
                }
            }
        }
    }

    /// <summary>All orders in which the chord's notes can follow one another upwards.</summary>
    private static IEnumerable<int[]> Turns(int[] notes)
    {
        if (notes.Length <= 1)
            return [notes];

        return notes.SelectMany((first, index) =>
            Turns([.. notes.Where((_, other) => other != index)]).Select(rest => (int[])[first, .. rest]));
    }

    private static int[] Stack(int start, int[] order, int voices)
    {
        var notes = new int[voices];
        notes[0] = start;

        for (var i = 1; i < voices; i++)
        {
            notes[i] = notes[i - 1] + 1;

            while ((notes[i] - order[i % order.Length]) % 12 != 0)
                notes[i]++;
        }

        return notes;
    }

    private static int[] Open(int[] notes)
    {
        if (notes.Length < 3)
            return notes;

        var open = notes.ToArray();
        open[^2] -= 12;
        return [.. open.Order()];
    }

    /// <summary>A half tone hurts, and so it does over octaves; turned round, as a seventh, it is a colour.</summary>
    private static int Rubs(int[] notes, int[] tunes) =>
        notes.Sum(note => tunes.Count(sung => Math.Abs(sung - note) % 12 == 1));

    private static double Cost(int[] notes, int centre, int[]? before)
    {
        var cost = Math.Abs(notes.Average() - centre) * 1.6 + Math.Max(0, notes[^1] - notes[0] - 14) * 2.5;
        cost += Math.Max(0, notes[^1] - centre - 9) * 3 + Math.Max(0, centre - 12 - notes[0]) * 3;

        for (var i = 1; i < notes.Length; i++)
        {
            var gap = notes[i] - notes[i - 1];

            if (gap == 0)
                return double.MaxValue;

            if (gap <= 2)
                cost += notes[i] < 60 ? 9 : gap == 1 ? 3 : 0.5;

            if (gap < 5 && notes[i - 1] < 50)
                cost += 8;

            if (gap > 12)
                cost += 4;
        }

        if (notes.Length >= 3 && notes[^1] - notes[^2] <= 1)
            cost += 5;

        if (before is { } old && old.Length == notes.Length)
        {
            for (var i = 0; i < notes.Length; i++)
                cost += Math.Abs(notes[i] - old[i]) * (i == notes.Length - 1 ? 0.9 : 0.6);
        }

        return cost;
    }
}
