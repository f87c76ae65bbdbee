using Game.Tests.Server;
using Kav.App;
using Kav.MockServer;

namespace Game.Tests.Journey;

// Kills: the game ends at a random moment without a farewell, and the journey goes on from what lies on the disk.
internal sealed partial class Traveller
{
    /// <summary>How much likelier a kill is in the scenes in which little time is spent.</summary>
    private const int RarePlaces = 8;

    private Memory? _eve;

    /// <summary>What the next login has to bring; null while nothing is known.</summary>
    private Memory? _past;

    /// <summary>The mean number of frames between two kills in the lobby, a battle or a scan. With 0 there are none.</summary>
    public int FramesPerKill { get; init; }

    /// <summary>How often the game was killed, by the kind of moment.</summary>
    public SortedDictionary<string, int> Kills { get; } = [];

    private static bool IsLoggedIn => CSceneModel.Current is { CurrentSceneType: > SceneType.Login } && Panel_Login.Opened == null;

    /// <summary>What the client holds. Until it is logged in, that is what the login owes.</summary>
    private Memory Remember() => IsLoggedIn
        ? new(_game.Files, [.. ModelText.Of(User).Where(line => !Is("fuel", line)).Order()], User.Fuels.CurrentValue)
        : new(_game.Files, _past?.Holdings ?? [], _past?.Fuel ?? 0);

    /// <summary>Does a part of the journey. If the game is killed meanwhile, it is started again, and the part is over.</summary>
    private void Live(Action part)
    {
        try
        {
            part();
        }
        catch (KilledException)
        {
            Live(() =>
            {
                Arrive();
                Rejoin();
            });
        }
    }

    private void EndFrame()
    {
        if (IsLoggedIn && _past is { } past)
        {
            _past = null;
            Compare(past, Remember());
        }

        if (FramesPerKill > 0)
            FaceDeath();
    }

    /// <summary>
    /// A login brings exactly what the client held. After a kill there may be more that had not been shown yet, such as a scan's finds or
    /// a draw, which has then been paid for. Map and scanner may stand where they were last used.
    /// </summary>
    private void Compare(Memory past, Memory present)
    {
        var (lost, gained) = (past.Holdings.Except(present.Holdings).ToList(), present.Holdings.Except(past.Holdings).ToList());
        var fuel = present.Fuel - past.Fuel;

        if (past.IsCutShort)
        {
            lost.RemoveAll(then => Is("place", then)
                || gained.Exists(now => HasGrown(then, now))
                || (Is("purse", then) && gained.Exists(now => !Is("purse", now))));
        }
        else if (gained.Count > 0 || fuel > Tables.ConfigTable12.Data.fuels_charge_once)
        {
            lost.Add("no more than that");
        }

        if (lost.Count > 0 || fuel < 0)
            throw Fault(string.Join('\n', [$"the client held {past.Fuel} fuel", .. lost, $"but a login brings {present.Fuel}", .. gained]));
    }

    private static bool Is(string kind, string line) => line.StartsWith($"{kind} ", StringComparison.Ordinal);

    /// <summary>Whether a line of amounts is the same one later, with none of them smaller.</summary>
    private static bool HasGrown(string then, string now)
    {
        var (old, young) = (then.Split(' '), now.Split(' '));

        // The second word is an item's kind, the scanner of a ticket (which comes back from a minigame), or the scanner that is looked at.
        return old[0] == young[0] && (old[0] is "purse" or "level" or "scanner" || (old[0] is "item" or "tickets" && old[1] == young[1]))
            && old.Zip(young).Skip(old[0] == "scanner" ? 2 : 1)
                .All(pair => !long.TryParse(pair.First, out var amount) || long.Parse(pair.Second) >= amount);
    }

    private void FaceDeath()
    {
        var danger = Scene is SceneType.Lobby or SceneType.Battle or SceneType.ScanNew ? 1 : RarePlaces;

        if (_eve is null && _dice.Next(FramesPerKill) >= danger)
            return;

        // Every other kill waits until something is being written.
        if (_eve is null && _dice.Next(2) == 0)
            Die(Remember());

        _eve ??= Remember();
        var files = _game.Files;

        // A frame writes first what the server has answered, then what the client makes of it, and the settings at its end.
        var written = files.Where(file => !file.Value.SequenceEqual(_eve.Files.GetValueOrDefault(file.Key) ?? []))
            .OrderBy(file => file.Key switch { MockDatabase.USERREPOSITORY_FILENAME => 0, Settings.FileName => 2, _ => 1 }).ToArray();

        if (written.Length == 0)
            return;

        var whole = _dice.Next(written.Length + 1);
        var isSaved = written.Take(whole).Any(file => file.Key == MockDatabase.USERREPOSITORY_FILENAME);
        var left = new SortedDictionary<string, byte[]>(_eve.Files);

        foreach (var (name, bytes) in written.Take(whole))
            left[name] = bytes;

        foreach (var (name, bytes) in written.Skip(whole).Take(1))
            left[$"{name}.tmp"] = bytes[.._dice.Next(bytes.Length)];

        Die((isSaved ? Remember() : _eve) with { Files = left });
    }

    private void Die(Memory left)
    {
        // By the rules, a tutorial that was cut short begins anew.
        _past = IsLoggedIn && !HasLearnt(left) ? null : left with { IsCutShort = true };

        var moment = $"in {Scene}{(_eve is null ? "" : " while saving")}";

        Kills[moment] = Kills.GetValueOrDefault(moment) + 1;
        Diary?.Invoke($"killed {moment}");
        _eve = null;
        _game.Quit();
        _game.Files = left.Files;
        throw new KilledException();
    }

    private static bool HasLearnt(Memory memory)
    {
        var lastLesson = $":{Tables.ConfigTable12.Data.tutorial_clear_check_stage_id},";

        return Array.Exists(memory.Holdings, line => Is("stage", line) && line.Contains(lastLesson));
    }

    /// <summary>What the client held at some moment, and what lay on the disk.</summary>
    private sealed record Memory(SortedDictionary<string, byte[]> Files, string[] Holdings, long Fuel, bool IsCutShort = false);

    private sealed class KilledException : Exception;
}
