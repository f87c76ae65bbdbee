using Kav;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

/// <summary>Plays random but sensible commands, does with each reply what its screen does, and checks the books after every move.</summary>
public sealed partial class SeededPlayer(HeadlessGame game, int seed)
{
    private readonly Dice _dice = new(seed);

    public int CommandCount { get; private set; }

    public int RefusalCount { get; private set; }

    /// <summary>The kinds of request that have succeeded at least once.</summary>
    public HashSet<Type> Succeeded { get; } = [];

    private static CUserInfo User => CUserInfo.Instance;

    /// <exception cref="InvalidOperationException">The client and the server disagree, or the books do not add up.</exception>
    public void Play(int commands)
    {
        using var log = new LogRecorder();
        Action[] moves = [Fight, Fight, Adventure, Scan, Scan, Scan, Grow, Grow, TendGear, TendGear,
            Link, Draw, Shop, OpenBox, ReadMail, Dig, PlayMinigame, Idle];

        while (CommandCount < commands)
        {
            var move = _dice.Pick(moves);
            move();
            WatchFuelTimer();

            Require(log.Errors.Count == 0, $"{move.Method.Name} logged {string.Join('\n', log.Errors)}");
            RequireSoundBooks();
        }
    }

    /// <summary>Sends, lets the screen do its part, and compares the client with a fresh login. Null for a refusal.</summary>
    private T? Send<T>(IProtocolParameter<T> request, Action<T>? screen = null) where T : IProtocolResponse
    {
        var saved = File.ReadAllBytes(game.SavePath);
        var reply = game.Send(request);
        CommandCount++;

        if (reply.has_error)
        {
            RefusalCount++;
            Require(saved.AsSpan().SequenceEqual(File.ReadAllBytes(game.SavePath)), $"the refused {request} changed the save");
        }
        else
        {
            Succeeded.Add(request.GetType());
            screen?.Invoke(reply);
        }

        WatchFuelTimer();
        var (held, fresh) = (ModelText.Of(User), ReadByFreshLogin());
        Require(held.SequenceEqual(fresh),
            $"after {request}\nclient: {string.Join('\n', held.Except(fresh))}\nserver: {string.Join('\n', fresh.Except(held))}");
        return reply.has_error ? null : reply;
    }

    // A second server and a second client, on a copy of the file: what the player would find after a crash at this moment.
    private string[] ReadByFreshLogin()
    {
        var (client, server, network) = (User, game.Server, CPreferences.NetworkType);
        File.Copy(game.SavePath, game.SavePath + ".copy", overwrite: true);
        game.Loop.Provide(new MockCommonServer(new MockDatabase(game.SavePath + ".copy"), game.Calendar, new Dice(0)));
        CUserInfo.Reset();

        var player = OfflineSession.LogIn(skipTutorial: false);

        // A login in the middle of a minigame without a medal gives its ticket back.
        if (server.User.minigame_scan_id is > 0 and var scanId)
            player.GetScannerInfoById(scanId)!.AddTicketCount(-1);

        var fresh = ModelText.Of(player);
        game.Loop.Provide(client);
        game.Loop.Provide(server);
        CPreferences.SetNetworkType = network;
        return fresh;
    }

    private void WatchFuelTimer()
    {
        if (User.Fuels.CurrentValue < User.CurrentFuelMaxChargingAmount.Value && User.GetSpinChargingRemainTime() <= 2)
            game.Send(new CGetFuelsCountProtocolParameter());
    }

    /// <summary>Reads the inventory, which must differ from the last one by exactly what the server has announced.</summary>
    private void Refresh(IEnumerable<MockChangedResource> announced)
    {
        USER_RESOURCE_TYPE_12[] counted =
            [.. Enum.GetValues<USER_RESOURCE_TYPE_12>().Where(type => User.GetUserResourceReactive(type) is not null)];
        var expected = counted.Select(type => User.GetUserResource(type) + Announced(type)).ToArray();
        var gearCount = User.UserHeroGears.Count + Announced(USER_RESOURCE_TYPE_12.HeroGear);

        Succeeded.Add(typeof(CGetUserResourceInfoProtocolParameter));
        game.Send(new CGetUserResourceInfoProtocolParameter());
        Require(counted.Select(type => User.GetUserResource(type)).SequenceEqual(expected)
            && User.UserHeroGears.Count == gearCount, "an unannounced change");

        long Announced(USER_RESOURCE_TYPE_12 type) => announced.Where(line => line.type == type).Sum(line => line.qty);
    }

    private void RequireSoundBooks()
    {
        var paidForHeroes = Enumerable.Range(1, game.Server.User.fabricator_hero_count)
            .Sum(step => Tables.ProductLootboxPriceTable.Require(step).heroes_1_time_price_qty);
        var worn = User.UserHeroGears.Where(gear => gear.HeroIdx > 0).Select(gear => (gear.HeroIdx, gear.Category)).ToList();
        var linked = User.UserPersonas.Select(persona => persona.HeroIdx).Where(hero => hero > 0).ToList();

        Require(Enum.GetValues<USER_RESOURCE_TYPE_12>().All(type => User.GetUserResource(type) >= 0), "a negative amount");
        Require(User.UserMaterialItems.All(item => item.Quantity >= 0), "a negative stack");
        Require(User.Stars.CurrentValue + paidForHeroes == User.UserClearedStages.Sum(stage => stage.ClearLv), "stars from nothing");
        Require(User.Ge.CurrentValue == User.UserInfinityGadgets.Sum(gadget => gadget.Ge), "GE from nothing");
        Require(worn.Distinct().Count() == worn.Count && linked.Distinct().Count() == linked.Count, "two things in one slot");
        Require(User.UserHeroes.DistinctBy(hero => hero.HeroId).Count() == User.UserHeroes.Count, "a hero twice");
        Require(User.UserPersonas.DistinctBy(persona => persona.PersonaId).Count() == User.UserPersonas.Count, "a persona twice");
    }

    private void Require(bool condition, string complaint)
    {
        if (!condition)
            throw new InvalidOperationException($"Seed {seed}, command {CommandCount}: {complaint}");
    }

    private T Any<T>(IEnumerable<T> items) => _dice.Pick(items.ToList());

    private T[] Some<T>(IEnumerable<T> items, int most) => [.. items.OrderBy(_ => _dice.NextDouble()).Take(_dice.Range(1, most + 1))];
}
