namespace ContentBuilder.Data.Cast;

/// <summary>Puts a skill's numbers into words, so that what the player reads cannot drift from what happens.</summary>
internal static class SkillWords
{
    public static string Active(Move move, YamlValue words)
    {
        string[] sentences =
        [
            move.Source["about"].Text(""),
            move.Damage > 0 ? Fill(words[move.Hits > 1 ? "hits" : "damage"], Amounts.Whole(move.Damage), move.Hits) : "",
            List(words["foes"], move.Foes, words),
            List(words[move.AimsAtAlly ? "weakest_ally" : "allies"], move.Allies, words),
            List(words["self"], move.Self, words),
            move.Source.Has("when") ? words["waits"].Text() : "",
        ];

        return string.Join(' ', sentences.Where(sentence => sentence.Length > 0));
    }

    public static string Passive(Move move, YamlValue words)
    {
        var when = new Phrase(move.Source["when"]);
        return when.Length == 0 ? List(words["always"], move.Self, words) : List(words[when.Verb], move.Self, words, when.Word(1));
    }

    public static string Sentence(Gift gift, YamlValue words)
    {
        var clause = Clause(gift, words);
        return $"{char.ToUpperInvariant(clause[0])}{clause[1..]}.";
    }

    private static string List(YamlValue frame, Gift[] gifts, YamlValue words, string number = "") =>
        gifts.Length == 0 ? "" : Fill(frame, string.Join(", ", gifts.Select(gift => Clause(gift, words))), number);

    private static string Clause(Gift gift, YamlValue words)
    {
        var what = Fill(gift.Effect?["says"] ?? words["heal"], Amounts.Whole(gift.Ticks ? gift.Percent * gift.Seconds : gift.Percent));
        return gift.Seconds > 0 ? Fill(words[gift.Ticks ? "ticking" : "lasting"], what, gift.Seconds) : what;
    }

    private static string Fill(YamlValue frame, params object[] values) => string.Format(frame.Text(), values);
}
