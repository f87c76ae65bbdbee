using Game.Tests.Screens;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Rules;

namespace Game.Tests.Classic;

/// <summary>Keeps a monkey in the older lab: whenever he has found the way out, he is put into another of its screens.</summary>
internal static class OldLabMonkey
{
    public static Monkey Make(int seed) => new(seed, start: () =>
    {
        OfflineSession.LogIn();
        UiBoot.RunStandalone();
    });

    /// <summary>Answers how often he has spent or gained minerals.</summary>
    /// <exception cref="InvalidOperationException">The game broke, or the player's data differs from the server's.</exception>
    public static int Play(Monkey monkey, int moves)
    {
        var (samples, dice, changes) = (TypeFinder.Make<IScreenSample>().OfType<ClassicLabSample>().ToArray(), new Random(monkey.Seed), 0);

        for (var move = 0; move < moves; move++)
        {
            if (CLabHudPresenter.Current == null && !EventSystemManager.IsLock)
            {
                CheckAgainstServer(monkey);
                samples[dice.Next(samples.Length)].Open().Forget();
            }

            var minerals = CUserInfo.Instance.Minerals.CurrentValue;

            monkey.Play(moves: 1);
            changes += minerals == CUserInfo.Instance.Minerals.CurrentValue ? 0 : 1;
        }

        return changes;
    }

    private static void CheckAgainstServer(Monkey monkey)
    {
        var known = Belongings();

        OfflineSession.Cheat(_ => { });

        if (known != Belongings())
            throw new InvalidOperationException($"Seed {monkey.Seed}: the player believed\n{known}\nbut the server has\n{Belongings()}");
    }

    private static string Belongings()
    {
        var user = CUserInfo.Instance;

        return string.Join(' ', [
            $"{user.Minerals.CurrentValue}",
            .. user.UserHeroes.Select(hero => $"{LabActor.Of(hero).Name}:{hero.Level}:{hero.GetPower()}"),
            .. user.UserHeroGears.Select(gear => $"{gear.HgearIdx}:{gear.Level}:{gear.HeroIdx}:{gear.Locked}"),
            .. user.UserMaterialItems.Where(item => item.Quantity > 0).Select(item => $"{item.ItemId}:{item.Quantity}").Order(),
        ]);
    }
}
