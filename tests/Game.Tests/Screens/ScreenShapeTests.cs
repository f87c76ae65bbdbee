using Engine.Hosting;
using Kav.DevTools.Samples;

namespace Game.Tests.Screens;

public sealed class ScreenShapeTests
{
    private static readonly (int Width, int Height)[] Windows = [(1024, 768), (1280, 800), (2560, 1080), (3840, 1080)];

    // They only tell something, and go by themselves or at any press.
    private static readonly string[] WithoutButtons =
    [
        "battle_resultintro", "CutEventFrame", "panel_loading", "panel_login", "panel_scanloading", "pop_capsuleresult",
        "popup_battleintro", "popup_campaignnotice", "popup_firsttimeacquiredhero", "popup_firsttimeacquiredpersona", "ui_userresource",
    ];

    public static TheoryData<string> Keys() => [.. TypeFinder.Make<IScreenSample>().Select(sample => sample.Key)];

    [Theory]
    [MemberData(nameof(Keys))]
    public void What_can_be_pressed_at_16_to_9_can_be_pressed_in_a_window_of_any_shape(string key)
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();
        TypeFinder.Make<IScreenSample>().Find(sample => sample.Key == key)!.Open().Forget();
        game.Pilot.Run(6);

        // What scrolls may lie elsewhere.
        var buttons = SceneManager.Current.FindAll<UiComponent>()
            .Where(button => button is IClickHandler && button.Object.InParents<ScrollView>() is null && CanBePressed(button)).ToList();

        Assert.True(buttons.Count > 0 || WithoutButtons.Contains(key), "Nothing can be pressed.");

        foreach (var (width, height) in Windows)
        {
            Canvas.FitTo(width, height);
            game.Pilot.Frames(2);

            Assert.All(buttons.Where(button => button is { IsAlive: true, Object.ActiveInHierarchy: true }), button =>
                Assert.True(CanBePressed(button), $"{button.Object.Path} at {width} x {height}"));
        }
    }

    /// <summary>Whether it lies in the picture whole, and nothing covers it.</summary>
    private static bool CanBePressed(UiComponent button)
    {
        var (all, seen) = (button.Rect.CanvasBounds, Sight.VisiblePart(button.Object));

        return seen is { Width: > 0, Height: > 0 } && Vector2.Distance(all.Min, seen.Min) < 1 && Vector2.Distance(all.Max, seen.Max) < 1
            && Sight.OpenPoint(button.Object) is not null;
    }
}
