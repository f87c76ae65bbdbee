using Engine.Hosting;
using Game.Tests.Screens;
using Kav.App;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Game.Tests.Classic;

/// <summary>Puts a monkey before a screen as its sample opens it, and lets him go wherever it leads.</summary>
internal static class SampleMonkey
{
    /// <summary>The samples of the older screens that no start of the game leads to.</summary>
    public static readonly string[] Secluded =
        ["panel_lobby", "ui_lobbymain", "panel_collectionmap", "popup_collect1", "popup_scanlevelup", "ui_scanbelow"];

    /// <exception cref="InvalidOperationException">The game broke.</exception>
    public static void Play(string sample, int seed, int moves)
    {
        using var monkey = new Monkey(seed, start: Open);

        monkey.Play(moves);

        void Open()
        {
            OfflineSession.LogIn();
            UiBoot.RunStandalone();
            CApplicationManager.Place();
            new Pilot(GameLoop.Current).Finish(TypeFinder.Make<IScreenSample>().Single(other => other.Key == sample).Open());
        }
    }
}
