using System.Text.RegularExpressions;
using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.MockServer;

namespace Game.Tests.Screens;

// A hasty monkey begins something, and then goes on with the same click or key, whatever has come there in the meantime.
// That may lead him anywhere, but must not cost him anything that he has not had the time to see.
internal sealed partial class Monkey
{
    private const int PressesInARow = 100;
    private const int FramesBetweenPresses = 7;
    private const double ShortestLook = 0.5;

    private static readonly Key[] HastyKeys = [Key.Enter, Key.Enter, Key.Space, Key.Escape];

    private readonly HashSet<(SceneObject? Target, string Words)> _meant = [];
    private Key? _hastyKey;
    private (SceneObject? Target, string Words, double Since) _offer;
    private (string Words, double Seen)? _unmeant;
    private SortedDictionary<string, long>? _owned;
    private string? _accident;

    private static readonly ContentType[] Rooms = [ContentType.Lab, ContentType.Cargo, ContentType.Capsule, ContentType.Shop];

    /// <summary>Whether he presses on and on in place of making single moves.</summary>
    public bool IsHasty { get; private init; }

    /// <summary>One with a full purse, who begins at the title or in a room, as the seed has it.</summary>
    public static Monkey InHaste(int seed)
    {
        var save = seed % 2 == 0 ? SampleSave.Middle : SampleSave.Late;
        var room = seed / 2 % (Rooms.Length + 3);

        return new Monkey(seed, () => StockedSave.Write(save), room == 0 ? null : () => Enter(room - 1)) { IsHasty = true };
    }

    private static void Enter(int room)
    {
        OfflineSession.LogIn();
        LabPlayers.SkipGuides();
        UiBoot.RunStandalone();

        if (room < Rooms.Length)
            CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { destContent = Rooms[room], entryContent = ContentType.Lobby });
        else if (room == Rooms.Length)
            CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = CUserInfo.Instance.CurrentSpaceId });
        else
            CSceneModel.Current.SetNextScene(SceneType.Collection);
    }

    private static SortedDictionary<string, long> Owned()
    {
        var (user, records) = (MockCommonServer.Instance.User, MockCommonServer.Instance.Records);

        return new()
        {
            ["minerals"] = user.minerals,
            ["fuel"] = user.fuels,
            ["Soul Pieces"] = user.special_pieces,
            ["books"] = user.skill_books,
            ["Gear Boxes"] = user.equip_boxes,
            ["DNA"] = user.dnas,
            ["stars"] = user.star,
            ["tickets"] = records.userScannerRepository.Values.Sum(scanner => scanner.ticket_count),
            ["shots"] = records.userScannerEventRepository.Sum(run => run.point),
            ["materials"] = records.userMaterialItemRepository.Values.Sum(item => item.quantity),
            ["gear"] = records.userHeroGearRepository.Count,
            ["worn gear"] = records.userHeroGearRepository.Values.Count(gear => gear.hero_idx != CUserInfo.NoHero),
            ["locked gear"] = records.userHeroGearRepository.Values.Count(gear => gear.locked),
            ["linked personas"] = records.userPersonaRepository.Values.Count(persona => persona.hero_idx != CUserInfo.NoHero),
        };
    }

    private void Hurry()
    {
        var choices = InputLock.Current.IsLocked ? [] : Choices();

        if (choices.Count == 0)
            return;

        _lastChoiceAt = Time.Unscaled;
        _meant.Clear();
        (_hastyKey, _unmeant) = (null, null);

        var point = Choose(choices, "begin with");
        var isWalking = _dice.Next(3) == 0;

        _pilot.MoveTo(point);
        _meant.Add(Offered());
        _hastyKey = Key.Enter;
        _meant.Add(Offered());
        _hastyKey = null;
        _pilot.TapAt(point);

        if (isWalking)
            return;

        if (_dice.Next(2) == 0)
            _hastyKey = _dice.GetItems(HastyKeys, 1)[0];

        Note($"go on with {_hastyKey?.ToString() ?? "clicks"}");

        for (var press = 0; press < PressesInARow && _accident is null && !_loop.IsQuitting; press++)
        {
            for (var frame = 0; frame < FramesBetweenPresses; frame++)
            {
                _pilot.Frames();
                Look();
            }

            PressOn(point);
            Look();
        }
    }

    private void PressOn(Vector2 point)
    {
        var (target, words, since) = _offer;
        var seen = Time.Unscaled - since;
        var isTaken = false;

        using (UiEvents.Current.ClickedAny.Subscribe(_ => isTaken = true))
        using (_hastyKey is null ? null : target?.Get<Button>()?.Clicked.Subscribe(_ => isTaken = true))
        {
            if (_hastyKey is { } key)
                _pilot.Strike(key);
            else
                _pilot.TapAt(point);
        }

        if (!isTaken)
            return;

        if (seen >= ShortestLook)
            _meant.Add((target, words));

        _unmeant = _meant.Contains((target, words)) ? null : ($"{target?.Path} \"{words}\"", seen);
    }

    /// <summary>What the next press would hit. Prices may change there without changing what it means.</summary>
    private (SceneObject? Target, string Words) Offered()
    {
        var target = _hastyKey is null ? UiEvents.Nearest<IClickHandler>(HitTest.Top(InputState.Current.Pointer)) : UiManager.MainButton?.Object;

        return (target, target == null ? "" : Digits().Replace(string.Join('|', Sight.TextsOf(target)), ""));
    }

    /// <summary>Notes what the next press would hit and since when, and what the last one has cost.</summary>
    private void Look()
    {
        var (target, words) = Offered();

        if (target != _offer.Target || words != _offer.Words)
            _offer = (target, words, Time.Unscaled);

        var before = _owned;
        _owned = MockCommonServer.Instance.Records.userRepository.Count > 0 ? Owned() : null;

        if (_unmeant is { } press && before is not null && _owned?.FirstOrDefault(entry => entry.Value < before[entry.Key]) is { Key: { } lost })
            _accident = $"{before[lost] - _owned[lost]} {lost} went by a press on {press.Words}, which had been there for {press.Seen:F2} s";
    }

    [GeneratedRegex("[0-9][0-9,.]*")]
    private static partial Regex Digits();
}
