/*
 * Turns the chosen unit's recorded operations or its stats into a flat sequence of rows for the
 * right pane. A row that can be opened carries a key, and what lies below it is produced while
 * isOpenedHash holds that key. Refresh asks for the rows anew, so a change to the set is all that
 * opening or closing takes.
 */
using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.DevTools.Cheats;

// What the two tabs list.
public sealed partial class DebugSkillOperation
{
    private const int ValuesInARow = 3;

    /// <summary>The open records and stat groups. Records are kept themselves, since their places shift when a trace is full.</summary>
    private readonly HashSet<object> isOpenedHash = [StatGroup.All];

    private IEnumerable<Line> OperationLinesOf(CharacterEntity unit) => (unit.Trace?.debugRecordList ?? []).SelectMany(LinesOf);

    /// <summary>
    /// A parent comes before its children. A nested record without children gets no key and so no
    /// button, while one at depth 0 gets a key even when childless.
    /// </summary>
    private IEnumerable<Line> LinesOf(DebugSkillOperationData record) =>
        (isOpenedHash.Contains(record) ? record.childList.SelectMany(LinesOf) : [])
        .Prepend(new Line(record.dataStr, record.depth == 0 || record.childList.Count > 0 ? record : null, record.depth));

    private IEnumerable<Line> StatLinesOf(CharacterEntity unit)
    {
        var (stats, own) = (unit.statContainer, unit.baseDataContainer);

        return
        [
            .. Section("All", stats, StatGroup.All),
            .. Section($"Character: {own.baseData.name} Lv:{own.actor_level}", stats, StatGroup.Base),
            .. unit.personaDataContainer is { } persona
                ? Section($"Persona: {persona.baseData.name} Lv:{persona.actor_level}", stats, StatGroup.Persona)
                : [],
            .. Section("Buff", stats, StatGroup.PermanentFunctionFactor),
        ];
    }

    /// <summary>
    /// The key is a boxed enum, which the set compares by value, so an opened group stays open when
    /// another unit is chosen.
    /// </summary>
    private IEnumerable<Line> Section(string title, StatContainer stats, StatGroup group)
    {
        yield return new Line(title, group);

        if (!isOpenedHash.Contains(group))
            yield break;

        // Needs exactly six factors; with another number this row is left out.
        if (group == StatGroup.All && stats.synergyFactorArr is [var atk, var def, var hp, var heal, var acc, var eva])
            yield return new Line($"[SynergyMultiplier] atk:{atk} def:{def} hp:{hp} heal:{heal} acc:{acc} eva:{eva}");

        var amounts = Enum.GetValues<StatType>().Select(type => ($"{type}", (float)stats.GetStatInt(type, group)));
        var factors = Enum.GetValues<FunctionFactorType>().Select(type => ($"{type}", stats.GetFactorInt(type, group)));

        // Amounts and factors are cut up separately, so the factors begin on a new row: 7 amounts
        // fill rows of 3, 3 and 1.
        foreach (var row in amounts.Chunk(ValuesInARow).Concat(factors.Chunk(ValuesInARow)))
            yield return new Line("") { Values = row };
    }

    /// <summary>One row of the right pane. With a key it is a button, which opens and closes what the key stands for.</summary>
    private sealed record Line(string Text, object? Key = null, int Depth = 0)
    {
        public (string Name, float Value)[] Values { get; init; } = [];
    }
}
