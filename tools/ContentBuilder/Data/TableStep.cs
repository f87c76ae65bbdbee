namespace ContentBuilder.Data;

/// <summary>Writes every table as a JSON file into one bundle.</summary>
public sealed class TableStep : IBakeStep
{
    public IEnumerable<string> Code => ["src/Game/Tables", "src/Game/Framework/Json"];

    public IEnumerable<BakeJob> Plan(ContentSources content) => [new("tables", TableSet.Sources(content), output => Bake(content, output))];

    private static void Bake(ContentSources content, BakeOutput output)
    {
        var tables = TableSet.Build(content);

        foreach (var slot in Tables.GetTableInfoNew())
            output.AddText(slot.PackagedAddress, tables.Json(slot.Filename), bundle: "tables");
    }
}
