using Kav.Features.Scanner;
using Kav.Minigames;

namespace Kav.DevTools.Minigames;

/// <summary>One minigame as the developer tools know it. Found by type.</summary>
/// <param name="name">What <c>--minigame</c> calls it.</param>
/// <param name="index">The number of its scene, as the scanners' table has it.</param>
public abstract class MiniGameEntry(string name, int index)
{
    public string Name => name;

    public int Index => index;

    /// <summary>The stages that its content really has, modes and zones from 0. A loop is running when this is asked.</summary>
    public abstract IEnumerable<(int Mode, int Zone)> Stages { get; }

    public static List<MiniGameEntry> All() => [.. TypeFinder.Make<MiniGameEntry>().OrderBy(game => game.Index)];

    public static MiniGameEntry Named(string name) =>
        All().Find(game => game.Name == name)
        ?? throw new FormatException($"There is no minigame '{name}'; there are {string.Join(", ", All().Select(game => game.Name))}.");

    /// <summary>Writes into the player's state what the collection map would for a zone without a medal.</summary>
    public static void Choose(int index, int mode, int zone)
    {
        var user = CUserInfo.Instance;

        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)zone, (uint)MiniGameZones.Count, nameof(zone));
        user.SetCurrentScannerIdx(Tables.ScannerTable.Values.First(scanner => scanner.game_id == index && scanner.game_type == mode).scan_id);
        user.SetCurrentCollectionIdx(zone);
        user.SetCurrentCollectionStatus(0);
        user.SetMiniGameIdx(index);
        user.SetMiniGameType(mode);
        user.SetMiniGameStage(zone);
    }

    /// <summary>Starts a round without login, ticket or map, and with a skill, lets a simple player play it.</summary>
    public SimplePlayer? StartAlone(int mode, int zone, PlayerSkill? skill = null)
    {
        UiBoot.RunStandalone();
        Choose(index, mode, zone);
        CMiniGameLoader.LoadAlone();
        return skill is { } given ? AddPlayer(given) : null;
    }

    /// <summary>Sets a simple player before the game whose scene is loaded. It goes with the scene.</summary>
    public SimplePlayer AddPlayer(PlayerSkill skill) => new SceneObject("Player").Add(MakePlayer(skill));

    protected abstract SimplePlayer MakePlayer(PlayerSkill skill);
}

/// <summary>How well a simple player plays.</summary>
public enum PlayerSkill
{
    Clumsy,
    Decent,
    Good,
}

/// <summary>Plays a minigame with nothing but pointer and keys, and watches for what must never happen in it.</summary>
public abstract class SimplePlayer : Component
{
    /// <summary>The first rule that it saw broken, such as a ball outside the field.</summary>
    public string? Fault { get; private set; }

    /// <summary>The simple player's slips come from here, so that they take nothing from the game's dice.</summary>
    protected Dice Luck { get; } = new(Dice.Effects.Range(0, long.MaxValue));

    protected static InputState Hands => InputState.Current;

    /// <summary>Looks at the frame that was just played, and feeds the input of the next. Not called once the result is up.</summary>
    protected abstract void Play();

    protected void Complain(string fault) => Fault ??= fault;

    protected sealed override void OnLateUpdate()
    {
        if (!CMiniGameLoader.isShowMiniGameResult && Time.Scale > 0)
            Play();
    }
}
