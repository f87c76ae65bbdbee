using Engine.Hosting;
using Kav;
using Kav.Battle.Rules;
using Kav.Features.Lab.Wizard;
using Kav.Ui.Hud;
using static Game.Tests.Cargo.HoldVisit;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Cargo;

/// <summary>Plays cargo, loot boxes and wizards at random, and holds each number that they show against the server's books.</summary>
public sealed class HoldPlayer : IDisposable
{
    private const int Disks = 19800000;

    private readonly Random _dice;
    private readonly HoldVisit _visit;

    public HoldPlayer(int seed)
    {
        _dice = new Random(seed);

        _visit = new HoldVisit(gears: 24 + _dice.Next(120), seed, game =>
        {
            game.Give(Minerals, _dice.Next(3_000_000));
            game.Give(DNAs, _dice.Next(200_000));
        });
    }

    /// <summary>How often each kind of command went through.</summary>
    public SortedDictionary<string, int> Done { get; } = [];

    private CUserInfo User => _visit.User;

    /// <exception cref="InvalidOperationException">A number on the screen was not true.</exception>
    public void Play(int moves)
    {
        Func<bool>[] kinds = [LevelGear, BreakDown, OpenBox, RaiseHeroes, RaisePersonas];

        for (var move = 0; move < moves; move++)
        {
            var kind = kinds[move < kinds.Length ? move : _dice.Next(kinds.Length)];

            if (kind())
                Done[kind.Method.Name] = Done.GetValueOrDefault(kind.Method.Name) + 1;

            foreach (var ((type, itemId), amount) in Books())
                Same(amount, User.GetUserResource(type, itemId), $"{type} {itemId} after {kind.Method.Name}");

            Same(_visit.Game.Server.HeroGears.Count(), User.UserHeroGears.Count, "gears");
        }
    }

    public void Dispose() => _visit.Dispose();

    private static void Same(long expected, long actual, string what)
    {
        if (expected != actual)
            throw new InvalidOperationException($"{what}: {actual} instead of {expected}");
    }

    private Dictionary<(USER_RESOURCE_TYPE_12 Type, int ItemId), long> Books() => new[] { Minerals, Fuels, DNAs, SkillBooks }
        .Select(type => (Type: type, ItemId: 0))
        .Concat(Tables.ItemData2Table.Values.Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.ETC)
            .Select(item => (MaterialItem, item.id)))
        .ToDictionary(key => key, key => _visit.Game.Server.CountUserResource(key.Item1, key.Item2));

    /// <summary>The presses must change the server's books by exactly these amounts, and by nothing else.</summary>
    private void Expect(IEnumerable<(USER_RESOURCE_TYPE_12 Type, int ItemId, long Change)> changes, params string[] presses)
    {
        var expected = Books();

        foreach (var (type, itemId, change) in changes)
            expected[(type, itemId)] += change;

        _visit.Tap(presses);

        foreach (var (key, amount) in Books())
            Same(expected[key], amount, $"{key} after {presses[0]}");
    }

    private bool LevelGear()
    {
        _visit.Tap("tgl_Gears");
        var gear = User.UserHeroGears[_dice.Next(User.UserHeroGears.Count)];
        _visit.TapEntry(entry => entry.hGearVO == gear);

        if (!Shows("btn_LevelUp_Gear"))
        {
            Expect([], "btn_LevelUp_Off_Gear");
            _visit.Pilot.Run(1.1f);
            return false;
        }

        var (level, power) = (gear.Level, NumberOf("txt_Cp"));
        var (minerals, disks) = (NumberOf("txt_MaterialCnt_Gear"), NumberOf("txt_ChargeItemCnt"));

        _visit.Pilot.Run(0.3f);
        Expect([(Minerals, 0, -minerals), (MaterialItem, Disks, -disks)], "btn_LevelUp_Gear");
        _visit.Pilot.Run(0.3f);
        Same(level + 1, NumberOf("txt_LvNumber_Gear"), "gear level");
        Same(CombatPowerUtil.GetByHeroGearIdx(gear.HgearIdx), NumberOf("txt_Cp"), "gear power");
        Same(NumberOf("txt_Cp") - power, long.Parse([.. TextOf("txt_Base_Cp").Where(char.IsDigit)]), "power gained");
        return true;
    }

    private bool BreakDown()
    {
        _visit.Tap("tgl_Gears", "tgl_Decomposition");

        if (_dice.Next(4) == 0)
            _visit.Tap("btn_AutoSelect");

        // A second tap on a gear takes it back; worn and locked ones refuse.
        for (var taps = _dice.Next(1, 6); taps > 0; taps--)
        {
            var gear = User.UserHeroGears[_dice.Next(User.UserHeroGears.Count)];
            _visit.TapEntry(entry => entry.hGearVO == gear, _visit.Cargo.Heap.Contains(gear) ? "btn_Remove" : null);
        }

        if (!Shows("btn_Decomposition"))
            return false;

        var (left, safe) = (User.UserHeroGears.Count - NumberOf("txt_Count_SelectedEquip"), CountSafe());
        var minerals = Shows("txt_MineralAmount") ? NumberOf("txt_MineralAmount") : 0;

        Expect([(Minerals, 0, minerals), (MaterialItem, Disks, NumberOf("txt_ShardAmount"))], "btn_Decomposition", "btn_Comp");
        Same(left, User.UserHeroGears.Count, "gears left");
        Same(safe, CountSafe(), "worn and locked gears");
        return true;

        int CountSafe() => User.UserHeroGears.Count(gear => gear.Locked || gear.HeroIdx != CUserInfo.NoHero);
    }

    private bool OpenBox()
    {
        var boxes = Tables.LootboxDataTable.Values.Where(box => User.GetUserResource(MaterialItem, box.id) > 0).ToList();

        if (boxes.Count == 0)
            return false;

        var box = boxes[_dice.Next(boxes.Count)];
        var isChoice = box.lootbox_type == (int)LOOTBOX_TYPE.SELECT;
        var before = Books();

        _visit.Tap("tgl_Mic");
        _visit.TapEntry(entry => entry.itemVO?.ItemId == box.id);
        _visit.Tap(["btn_Open", .. isChoice ? [$"btn_Item#{_dice.Next(1, 4)}"] : Array.Empty<string>()]);
        _visit.Tap([.. Enumerable.Repeat("btn_Increase", _dice.Next(3))]);

        if (!Shows("btn_OpenBox"))
        {
            _visit.Tap("btn_Close");
            return false;
        }

        var count = NumberOf("txt_Selected");

        before[(MaterialItem, box.id)] -= count;

        if (box.consume_type > 0)
            before[((USER_RESOURCE_TYPE_12)box.consume_type, 0)] -= box.consume_qty * count;

        _visit.Tap(isChoice ? ["btn_OpenBox", "btn_Get"] : ["btn_OpenBox"]);

        var result = CPopupModel.Current.GetOpenPopup(CConstants.PopupTag.ItemLootBoxResult)!.Get<CPopupPresenter>()!;

        foreach (var reward in result.GetConfig<Kav.Features.Lab.LootBoxes.CItemLootBoxResultPopupResultConfig>().rewardsInfo)
        {
            if (reward.consumer_type != (int)HeroGear)
                before[((USER_RESOURCE_TYPE_12)reward.consumer_type, reward.consumer_id)] += reward.consumer_qty;
        }

        foreach (var (key, amount) in Books())
            Same(before[key], amount, $"{key} after box {box.id}");

        _visit.Tap("btn_Done");
        return true;
    }

    private bool RaiseHeroes() => Raise(
        Piece_EasyUp_Hero.Open, () => [(Minerals, 0, -NumberOf("txt_Coin_Hero")), (DNAs, 0, -NumberOf("txt_Dna_LvUp"))], StatGroup.Base);

    private bool RaisePersonas() =>
        Raise(Piece_EasyUp_Persona.Open, () => [(Minerals, 0, -NumberOf("txt_Coin_Persona")), .. EchoesShown()], StatGroup.Persona);

    private static IEnumerable<(USER_RESOURCE_TYPE_12, int, long)> EchoesShown() =>
        UiManager.Instance.GetPiece(Piece_EasyUp_Persona.Key)!.Object.AllInChildren<GridItem_PersonaSoulItem>().Select(echo => (
            MaterialItem,
            Tables.ItemData2Table.Values.First(item => ItemLook.Of(item).Icon == echo.Object.InChildren<Image>()!.Picture).id,
            -long.Parse(echo.Object.InChildren<Label>()!.PlainText)));

    private bool Raise(Func<Task> open, Func<(USER_RESOURCE_TYPE_12, int, long)[]> price, StatGroup own)
    {
        _visit.EnterWizard(open, Enumerable.Range(0, 4).Select(_ => _dice.Next(User.UserPersonas.Count)).Distinct());

        string[] buttons = ["btn_Plus", "btn_Plus", "btn_Unit_Up", "btn_Minus", "btn_Plus"];

        if (Shows("btn_Plus"))
            _visit.Tap([.. _dice.GetItems(buttons, 4), _dice.Next(5) == 0 ? "btn_Max" : "btn_Plus"]);

        if (!Shows("btn_Plus") || price()[0].Item3 == 0)
        {
            _visit.Tap("btn_Close");
            return false;
        }

        var target = long.Parse(TextOf("txt_TargetLv")[4..]);

        // The cargo below has a button with the same words.
        Expect(price(), "btn_Comp#2");
        _visit.Pilot.Run(1.8f);

        foreach (var card in Sight.Find("sv_EasyUp_ResultList")!.AllInChildren<GridItem_EasyResultCell>())
            CheckCard(card.Object, target, own);

        while (Shows("btn_Comp"))
            _visit.Tap("btn_Comp");

        return true;
    }

    private static void CheckCard(SceneObject card, long target, StatGroup own)
    {
        var stats = own == StatGroup.Base
            ? GameStatForUI.CreateWithHeroIdx(card.InChildren<GridItem_HeroCell>()!.HeroIdx, withPersona: true)
            : GameStatForUI.CreateWithOnlyPersonaIdx(card.InChildren<GridItem_PersonaCell>()!.PersonaIdx);

        Same(Math.Max(target, Read("txt_BeforeLv")), Read("txt_AfterLv"), "level reached");
        Same((long)stats.GetStat(StatType.max_hp, own | StatGroup.PermanentFunctionFactor), Read("txt_HP"), "health");

        long Read(string name) => long.Parse(
            (name == "txt_HP" ? card : card.InChildren<ActorCell>()!.Object).FindByName<Label>(name)!.PlainText.Replace(",", ""));
    }
}
