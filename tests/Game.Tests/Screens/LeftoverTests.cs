using Engine.Assets;
using Kav.DevTools.Samples;

namespace Game.Tests.Screens;

/// <summary>Covers every screen there is: one with a sample is filled by it, any other panel or popup is opened empty.</summary>
public sealed class LeftoverTests
{
    private const int LongestSeries = 40;

    public static TheoryData<string> Keys()
    {
        var views = TypeFinder.Of<UiBase>().Where(type => type.Assembly == typeof(UiBase).Assembly)
            .Select(type => type.Name.ToLowerInvariant());
        var windows = views.Where(key => key.Split('_')[0] is "panel" or "popup" && AssetStore.Current.Has(UiManager.AddressOf(key)));

        return [.. TypeFinder.Make<IScreenSample>().Select(sample => sample.Key.ToLowerInvariant()).Union(windows)];
    }

    [Theory]
    [MemberData(nameof(Keys))]
    public void A_screen_that_is_opened_and_closed_again_and_again_leaves_nothing_more_behind(string key)
    {
        using var game = new HeadlessGame();
        using var log = new LogRecorder();
        var ui = UiBoot.RunStandalone();

        ObservableTracker.EnableTracking = true;

        try
        {
            // The first visit may make what lasts the whole run, such as the HUD.
            var first = Visit();

            var left = Visit().Where(entry => entry.Value > first.GetValueOrDefault(entry.Key)).Select(entry => entry.Key).ToList();

            Assert.True(left.Count == 0, $"Every visit leaves more behind: {string.Join(", ", left)}");
            Assert.Empty(log.Errors);
        }
        finally
        {
            ObservableTracker.EnableTracking = false;
        }

        Dictionary<string, int> Visit()
        {
            for (var round = 0; round < 2; round++)
            {
                Open(key, ui);
                game.Pilot.Run(4);

                // Closing one popup may bring the next of a series.
                for (var closings = 0; closings == 0 || (ui.HasOpenPopups && closings < LongestSeries); closings++)
                {
                    Close(ui);
                    game.Pilot.Run(4);
                }
            }

            LeaveScene(ui);
            game.Pilot.Run(2);
            Assert.Equal(0, InputLock.Current.Count);
            Assert.False(ui.HasOpenPopups);
            return Census();
        }
    }

    private static void Open(string key, UiManager ui)
    {
        if (TypeFinder.Make<IScreenSample>().Find(sample => sample.Key.Equals(key, StringComparison.OrdinalIgnoreCase)) is { } sample)
            sample.Open().Forget();
        else if (key.StartsWith("popup", StringComparison.Ordinal))
            ui.OpenPopup(key);
        else
            ui.OpenPanel(key);
    }

    private static void Close(UiManager ui)
    {
        foreach (var popup in ui.Object.AllInChildren<UiPopup>())
            popup.Close();

        foreach (var panel in ui.GetPanels().Keys.ToList())
            ui.ClosePanel(panel);
    }

    private static void LeaveScene(UiManager ui)
    {
        ui.Clear(isForceAll: true);
        ui.ClearHudOptionStack();
        CPopupModel.Current.CloseAll();
        CBelowHudPanelModel.Current.CloseAll();
        SceneManager.Current.Load("Next", LoadMode.Single, static () => { });
    }

    /// <summary>
    /// Live objects by path and live subscriptions by kind. Sounds come and go by themselves, so only the UI and the scene count.
    /// </summary>
    private static Dictionary<string, int> Census()
    {
        var roots = SceneManager.Current.Active.Roots.Append(UiManager.Instance.Object);
        var names = roots.SelectMany(root => root.Tree()).Select(target => target.Path).ToList();

        // The tracker holds subscriptions weakly: without this, the count would depend on when the collector last came by.
        GC.Collect();
        ObservableTracker.ForEachActiveTask(subscription => names.Add($"subscription to {subscription.FormattedType}"));
        return names.CountBy(name => name).ToDictionary();
    }
}
