using System.Text.Json.Serialization;

namespace Game.Tests.Framework;

public sealed class JsonMappingTests
{
    [Theory]
    [InlineData("5", typeof(string), "5")]
    [InlineData("\"true\"", typeof(bool), true)]
    [InlineData("2.0", typeof(int), 2)]
    [InlineData("\"7\"", typeof(long?), 7L)]
    [InlineData("9007199254740993", typeof(long), 9007199254740993)]
    [InlineData("\"mONDAY\"", typeof(DayOfWeek), DayOfWeek.Monday)]
    [InlineData("2", typeof(DayOfWeek), DayOfWeek.Tuesday)]
    [InlineData("[1]", typeof(Dictionary<string, int>), null)]
    public void A_node_is_converted_to_the_type_asked_for(string json, Type type, object? expected) =>
        Assert.Equal(expected, JsonHelper.ToObject(JsonHelper.Parse(json), type));

    [Fact]
    public void An_object_fills_only_the_members_that_are_open_to_it()
    {
        var node = JsonHelper.Parse("""{"count": 9, "_marked": 1, "_hidden": 1, "Sum": 0, "Rows": [["1", 2], null]}""");
        var record = JsonHelper.ToObject<Record>(node)!;

        Assert.Equal((3, 11), (record.Count, record.Sum));
        Assert.Equal([[1, 2], null], record.Rows);
        Assert.Throws<InvalidCastException>(() => JsonHelper.ToObject<Record>(JsonHelper.Parse("""{"Count": null}""")));
        Assert.Equal([true, true, false], JsonHelper.Parse("[0.0, false, 0.5]")!.AsArray().Select(JsonHelper.IsEmptyOrDefault));
    }

    [Fact]
    public void Reactive_properties_are_found_made_filled_and_watched_without_their_types()
    {
        var (model, changes) = (new Watched(), 0);
        var readOnly = RxReflectionHelper.GetRxProperties(typeof(Watched), canWrite: false);
        var fuel = Assert.Single(RxReflectionHelper.GetRxProperties(typeof(Watched)));

        fuel.SetValue(model, fuel.CreateInstance());
        using var watch = fuel.AsUnitObservable(model).Subscribe(_ => changes++);
        fuel.SetRxValue(model, JsonHelper.Parse("12"));

        Assert.Equal([nameof(Watched.Level)], readOnly.Select(property => property.Name));
        Assert.Equal((12L, 1), (model.Fuel!.Value, changes));
        Assert.Equal(12L, fuel.GetRxValue(model));
    }

    private sealed class Record
    {
        public int Count = 3;

        [JsonInclude]
        private readonly int _marked = 100;

        private readonly int _hidden = 10;

        public int Sum => _marked + _hidden;

        public List<int[]?> Rows { get; set; } = [];
    }

    private sealed class Watched
    {
        public Value<int> Level { get; } = new();

        public Amount<long>? Fuel { get; set; }

        public ReadOnlyReactiveProperty<int> View => Level;

        public string Title { get; set; } = "";
    }
}
