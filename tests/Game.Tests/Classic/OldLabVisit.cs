using Engine.Hosting;
using Kav.DevTools.Samples;
using Kav.Features.Classic.Lab;

namespace Game.Tests.Classic;

/// <summary>A well-stocked player in the older lab, who taps as a person would.</summary>
public sealed class OldLabVisit : IDisposable
{
    private const float SettleSeconds = 0.5f;

    /// <param name="prepare">Shapes the player before the lab opens.</param>
    public OldLabVisit(Action? prepare = null)
    {
        UiBoot.RunStandalone();
        ClassicLabSample.Stock();
        prepare?.Invoke();
        CSceneBase.UseNewUiSystem = false;
        LabEntrance.Open();
        Pilot.Run(SettleSeconds);
    }

    public HeadlessGame Game { get; } = new();

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public static T Open<T>() where T : Component => SceneManager.Current.FindFirst<T>()!;

    public void Tap(params string[] selectors)
    {
        foreach (var selector in selectors)
        {
            Pilot.Tap(selector);
            Pilot.Run(SettleSeconds);
        }
    }

    /// <summary>Scrolls to the cell of a gear, and taps it or a button on it.</summary>
    public void Tap(GearGrid grid, CUserHeroGearVO gear, string button = "btn_Gear")
    {
        var cell = grid.Cells.Single(cell => cell.HeroGearVO == gear).Object;

        cell.InParents<ScrollView>()!.Reveal(cell.Get<UiRect>()!);
        Pilot.Frames();
        Pilot.Tap(cell.FindByName<Button>(button)!);
        Pilot.Run(SettleSeconds);
    }

    public void Dispose() => Game.Dispose();
}
