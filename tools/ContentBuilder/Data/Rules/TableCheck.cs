using Kav.MockServer.Records;
using Kav.Ui.Framework;

namespace ContentBuilder.Data.Rules;

/// <summary>Runs every family of <see cref="TableRules"/> over the rows of all tables.</summary>
public sealed class TableCheck : IContentCheck
{
    public void Check(CheckContext context) => Run(TableSet.Build(context.Content), context);

    public static void Run(TableSet set, CheckContext context)
    {
        foreach (var rules in Discovery.All<TableRules>())
            context.Problems.Guard(Discovery.FileOf(rules), () => rules.Run(set, context));
    }
}

/// <summary>What the game takes for granted about one family of tables. Found by type.</summary>
public abstract class TableRules
{
    private CheckContext _context = null!;

    protected TableSet Set { get; private set; } = null!;

    protected AssetStore Assets => _context.Assets;

    internal void Run(TableSet set, CheckContext context)
    {
        (Set, _context) = (set, context);
        Check();
    }

    protected abstract void Check();

    protected IReadOnlyList<T> Rows<T>(string? file = null) => Set.Rows<T>(file);

    /// <summary>Blames the place in the sources that the row came from, unless the rule holds.</summary>
    protected bool Require(bool holds, object row, string reason)
    {
        if (!holds)
            _context.Report(Set.OriginOf(row), reason);

        return holds;
    }

    /// <summary>A key of another table.</summary>
    protected bool RequireRow(object row, string file, object key) => Require(Set.Has(file, key), row, $"{file} has no row {key}.");

    /// <summary>What a reward's type and id point to.</summary>
    protected void RequireReward(object row, int type, int id, int count, bool canBeActor = true)
    {
        Require(count > 0, row, "A reward must be at least one of something.");

        var file = (USER_RESOURCE_TYPE_12)type switch
        {
            USER_RESOURCE_TYPE_12.Hero when canBeActor => "hero_basic",
            USER_RESOURCE_TYPE_12.PersonaPieces when canBeActor => "persona_basic",
            USER_RESOURCE_TYPE_12.LootBox => "lootbox_data",
            USER_RESOURCE_TYPE_12.HeroGear or USER_RESOURCE_TYPE_12.MaterialItem => "item_data_2",
            _ => null,
        };

        if (file is not null)
            RequireRow(row, file, id);
        else
            RequireCurrency(row, (USER_RESOURCE_TYPE_12)type);
    }

    /// <summary>Something that a player can hold, with a name and an icon. "Add a currency" in src/Game/README.md says what it takes.</summary>
    protected void RequireCurrency(object row, USER_RESOURCE_TYPE_12 currency)
    {
        try
        {
            _ = new MockUserInfo().BalanceOf(currency);
        }
        catch (InvalidDataException)
        {
            Require(false, row, $"{currency} cannot be given or paid here.");
            return;
        }

        Require(ResourceBundle.NameKeyOf(currency) is { } key && Set.Has("client_string", key), row, $"{currency} has no name.");
        Require(Assets.Has($"reward/{(int)currency}"), row, $"{currency} has no icon 'reward/{(int)currency}'.");
    }

    /// <summary>Numbers that must run 1, 2, 3 in the order of their rows.</summary>
    protected void RequireCounting<T>(IEnumerable<T> rows, Func<T, int> number, string what)
        where T : notnull
    {
        foreach (var (index, row) in rows.Index())
        {
            if (!Require(number(row) == index + 1, row, $"{what} must run 1, 2, 3 without gaps: {index + 1} is next, not {number(row)}."))
                return;
        }
    }
}
