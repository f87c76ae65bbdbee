namespace Engine.Tests.Reactive;

public sealed class StreamTests : EngineTest
{
    [Fact]
    public void An_amount_announces_every_set_and_a_value_only_changes()
    {
        var (amount, value) = (new Amount<int>(1), new Value<int>(1));
        var (amounts, values) = (new List<int>(), new List<int>());
        amount.Subscribe(amounts.Add);
        value.Subscribe(values.Add);

        foreach (var next in new[] { 1, 2, 2 })
            amount.Value = value.Value = next;

        Assert.Equal([1, 1, 2, 2], amounts);
        Assert.Equal([1, 2], values);
    }

    [Fact]
    public void A_handler_may_set_the_value_again_unsubscribe_or_throw_without_harming_the_others()
    {
        var value = new Value<int>();
        var bag = new CompositeDisposable();
        var seen = 0;
        value.Where(now => now == 1).Subscribe(_ => value.Value = 2);
        value.Where(now => now == 2).Subscribe(_ => bag.Clear()).AddTo(bag);
        value.Where(now => now == 3).Subscribe(_ => throw new FormatException("broken"));
        value.Subscribe(now => seen = now);

        value.Value = 1;
        Assert.Equal((2, 2), (value.Value, seen));
        Assert.Empty(bag);

        value.Value = 3;
        Assert.Equal(("broken", 3), (TakeError(), seen));
    }

    [Fact]
    public void A_timer_does_not_drift_at_an_odd_frame_rate()
    {
        var ticks = 0;
        using var timer = Game.Every(1000, Clock.Unscaled).Subscribe(_ => ticks++);

        Tick(1000, 0.07f);

        Assert.Equal(70, ticks);
    }

    [Fact]
    public void A_list_announces_each_change_after_it_has_happened()
    {
        var list = new ObservableList<string> { "a" };
        var heard = new List<string>();
        list.Changed.Subscribe(change => heard.Add($"{change.Kind} {change.Item} {string.Concat(list)}"));

        list.Add("b");
        list.Move(0, 1);
        list[0] = "c";
        list.Remove("a");

        Assert.Equal(["Added b ab", "Moved a ba", "Replaced c ca", "Removed a c"], heard);
    }
}
