namespace Kav.Battle.Units;

/// <summary>What fighters ask of the screen above them.</summary>
public interface IBattleScreen
{
    /// <summary>Brings back the menus and hero cards that went away for a persona's skill.</summary>
    void HideExceptHeroCellRecover();

    /// <summary>At once, without a transition.</summary>
    void SetHudVisible(bool visible);

    /// <summary>Announces the hero's persona and its skill by name.</summary>
    /// <param name="hero">Null for a persona that acts alone, which is announced by the name of its model.</param>
    /// <param name="seconds">How long it stays at least.</param>
    void ShowPersonaCutIn(CharacterEntity? hero, string model, float seconds);

    /// <summary>Lays the template of that address over the battle for so many seconds.</summary>
    void ShowOverlay(string address, float seconds);
}

/// <summary>The door to the battle's screen. A battle needs none to be fought.</summary>
public static class BattleScreen
{
    public static IBattleScreen? Current
    {
        get => GameLoop.Current.Service<Slot>().Screen is var screen && Alive.Is(screen) ? screen : null;
        set => GameLoop.Current.Service<Slot>().Screen = value;
    }

    private sealed class Slot
    {
        public IBattleScreen? Screen { get; set; }
    }
}
