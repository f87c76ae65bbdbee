using System.Runtime.CompilerServices;

namespace Game.Tests.Screens;

public sealed class RoundTripTests
{
    [Fact]
    public void A_second_visit_to_every_place_lets_go_of_all_that_the_first_has_left_behind()
    {
        using var trip = new RoundTrip();
        var seen = new ConditionalWeakTable<SceneObject, string>();

        trip.Make((place, open) =>
        {
            open();

            foreach (var root in SceneManager.Current.All.Append(SceneManager.Current.Persistent).SelectMany(scene => scene.Roots))
                root.Tree().ToList().ForEach(part => seen.TryAdd(part, $"{root.Name} of the {place}"));
        });
        trip.Make();
        GC.Collect();

        Assert.Empty(seen.Where(part => !part.Key.IsAlive).Select(part => part.Value).Distinct());
    }
}
