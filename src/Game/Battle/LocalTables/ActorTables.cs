using Kav.Battle.Units;
using Kav.Framework.Sqlite;

namespace Kav.Battle.LocalTables;

/// <summary>The elements as the local database numbers and names them.</summary>
public enum ElementType { None, Fire, Water, Wind, Light, Dark, Max }

/// <summary>A local table whose rows have an id, a name and an element.</summary>
public abstract class LocalActorTable<TRow> : LocalTable<TRow> where TRow : LocalActorTable<TRow>, new()
{
    public int TID;
    public string Name = "";
    public ElementType Element;

    /// <summary>The rows' names for a tool that lists them; empty until it fills them in.</summary>
    public static List<string> GUI_Names { get; } = [];

    protected override string Columns => "TID,Name,Element";

    protected virtual string Fields => $"TID={TID}, Name={Name}, Element={Element}";

    public override TRow Create(ISQLiteQuery row) => new()
    {
        TID = ToInt32(row, nameof(TID)),
        Name = ToString(row, nameof(Name)),
        Element = row.IsNULL(nameof(Element)) ? ElementType.None : ToEnum<ElementType>(row, nameof(Element)),
    };

    public override string ToString() => $"{GetTableName()}[{Fields}]";
}

public sealed class Tbl_Hero : LocalActorTable<Tbl_Hero>;

public sealed class Tbl_Monster : LocalActorTable<Tbl_Monster>;

public sealed class Tbl_Persona : LocalActorTable<Tbl_Persona>;

/// <summary>Heroes, personas and monsters alike, with their models.</summary>
public sealed class Tbl_Character : LocalActorTable<Tbl_Character>
{
    private const int IdsOfAKind = 1_000_000;

    private static Dictionary<int, Tbl_Character> _byId = [];

    public string Model = "";
    public string Variation = "";

    protected override string Columns => $"{base.Columns},Model,Variation";

    protected override string Fields => $"{base.Fields}, Model={Model}, Variation={Variation}";

    public static Tbl_Character? GetData(int tid) => _byId.GetValueOrDefault(tid);

    public static string GetCharacterModelName(int tid) => GetData(tid)?.Model ?? "";

    /// <summary>The kind of actor that an id's millions stand for.</summary>
    public static EntityType GetCharacterEntityType(int tid) => (tid / IdsOfAKind) switch
    {
        11 => EntityType.Hero,
        12 => EntityType.Persona,
        13 => EntityType.Monster,
        _ => EntityType.None,
    };

    public override Tbl_Character Create(ISQLiteQuery row)
    {
        var character = base.Create(row);

        (character.Model, character.Variation) = (ToString(row, nameof(Model)), ToString(row, nameof(Variation)));
        return character;
    }

    protected override void Index(List<Tbl_Character> rows) => _byId = rows.ToDictionary(row => row.TID);
}
