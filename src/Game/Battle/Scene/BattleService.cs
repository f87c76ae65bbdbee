namespace Kav.Battle.Scene;

/// <summary>The door to a component of which each battle has one. It closes by itself when the component is destroyed.</summary>
internal static class BattleService<T> where T : Component
{
    public static T? Instance
    {
        get => GameLoop.IsRunning && GameLoop.Current.Find<Slot>()?.Service is { IsAlive: true } service ? service : null;
        set => GameLoop.Current.Service<Slot>().Service = value;
    }

    private sealed class Slot
    {
        public T? Service { get; set; }
    }
}
