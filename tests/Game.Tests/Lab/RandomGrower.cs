/*
 * Each random move in Play picks a hero and a persona, drives the shared LabVisit to a page, notes
 * what is shown there, acts, and then compares the screen and the server's records with those
 * notes. Most spending goes through Press, which checks the costs and counts the outcome, while
 * Expect turns a mismatch into an exception. Fight is the closing step: it reads the sheets of the
 * linked pairs, clears the screens and starts a battle with the same heroes. Since the screens are
 * gone after that, Play has to come before Fight.
 */
using Engine.Hosting;
using Kav;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Battles;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.MockServer;
using static Game.Tests.Lab.LabVisit;
using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Game.Tests.Lab;

/// <summary>
/// Presses the lab's buttons at random, now rich and now poor, and holds every number that the screen showed before a press against what
/// the offline server has after it. It throws at the first that differs.
/// </summary>
public sealed class RandomGrower(int seed) : IDisposable
{
    private const int FirstBattle = 18100004;
    /// <summary>
    /// A sign change is skipped when the next fuel charge is due in less than this.
    /// </summary>
    private const int SignSeconds = 10;

    /// <summary>
    /// Numbers returns its values in this order, so two of its arrays can be compared position by
    /// position.
    /// </summary>
    private static readonly string[] StatRows = ["grp_Stat@ATK", "grp_Stat@DEF", "grp_Stat@MAX_HP"];

    /// <summary>
    /// Maps a battle stat to the name of its row on the page. Healing power stands in the row HP,
    /// while the life total stands in MAX_HP.
    /// </summary>
    private static readonly Dictionary<StatType, string> Rows = new()
    {
        [StatType.atk_power] = "ATK",
        [StatType.def_power] = "DEF",
        [StatType.max_hp] = "MAX_HP",
        [StatType.acc] = "ACC",
        [StatType.eva] = "EVA",
        [StatType.heal_power] = "HP",
    };

    /// <summary>
    /// One seed feeds both the game and the dice, so the seed is what a failing run has to be
    /// repeated with.
    /// </summary>
    private readonly LabVisit _visit = new(seed);
    private readonly Random _dice = new(seed);

    /// <summary>
    /// Counts the presses in Press that bought something, once their cost has been checked. Sign
    /// rollbacks, soul dives and levels of worn gear do not pass through Press and are not counted.
    /// </summary>
    public int Bought { get; private set; }

    /// <summary>
    /// Counts the presses on a dimmed button, which must have taken nothing from the server's
    /// stores.
    /// </summary>
    public int Refused { get; private set; }

    /// <summary>
    /// Counts the dives whose button was there to press; a pair without that button is still
    /// checked, but not counted.
    /// </summary>
    public int Links { get; private set; }

    private CUserInfo User => _visit.User;

    private MockCommonServer Server => _visit.Game.Server;

    public void Play(int moves)
    {
        for (var move = 0; move < moves; move++)
        {
            // Both are drawn anew for each move, because ChangeFortune reloads the player and
            // replaces the records. The two draws are made even when the move needs neither, and
            // an empty list would throw here.
            var (hero, persona) = (Any(User.UserHeroes), Any(User.UserPersonas));

            switch (_dice.Next(9))
            {
                case 0: LevelUp(ACTOR_TYPE.HERO, hero.HeroIdx); break;
                case 1: LevelUp(ACTOR_TYPE.PERSONA, persona.PersonaIdx); break;
                case 2: RaiseSkill(persona); break;
                case 3: RaiseGear(persona); break;
                case 4: TurnSign(persona); break;
                case 5: Link(hero, persona); break;
                case 6: EquipBest(hero); break;
                case 7: RaiseWornGear(hero); break;
                default: ChangeFortune(); break;
            }
        }
    }

    /// <summary>Ends the visit in a battle, whose fighters must be made of what the pages and the soul dive showed.</summary>
    public int Fight()
    {
        // Only heroes with a persona qualify, since Promise reads the persona's page as well.
        var squad = User.UserHeroes.Where(hero => hero.HasPersona).Take(Limits.SquadSize).ToList();
        // The sheets are read from the running lab, so this has to be finished before the screens
        // are cleared below.
        var promised = squad.ConvertAll(Promise);
        var heroes = CBattleSceneConfig.GetSpawnHeroInfoByHeroIdxArr([.. squad.Indexes()]);

        _visit.Ui.Clear(isForceAll: true);
        var battle = new BareBattle(new() { StageId = FirstBattle, heroesInfoArr = heroes }).Field.Battle;
        _visit.Pilot.RunUntil(() => battle.HeroBySlotList.Count > 0);

        // Fighters and promises are paired by position, so the slots must keep the order of the
        // squad.
        foreach (var (fighter, (power, stats, critical)) in battle.HeroBySlotList.Zip(promised))
        {
            // Passive skills have had their say by now, and the lab does not count them.
            var bare = fighter!.statContainer.GetCopyOfInitialStat();

            foreach (var (factor, value) in fighter.itemFFactorDic ?? [])
                bare.AddPermanentFFactorValue(factor, value);

            Expect(fighter.combatPower == power, $"a power of {power} fights as {fighter.combatPower}");

            // Each of the two numbers on the pages is cut to a whole one, before the bond and the shade multiply them.
            foreach (var (stat, shown) in stats)
                Expect(Math.Abs(bare.GetStat(stat) - shown) < 3, $"{stat} of {shown} fights as {bare.GetStat(stat)}");

            // The factor is a hundred times the percentage: 1500 is held against a sum of 15% from
            // the two pages.
            var chance = bare.GetFactorInt(FunctionFactorType.critical_range_mul) / 100;
            Expect(Math.Abs(chance - critical) < 0.01f, $"a critical chance of {critical}% fights as {chance}%");
        }

        return squad.Count;
    }

    public void Dispose() => _visit.Dispose();

    private static long[] Numbers(string label) => [.. StatRows.Select(row => Number($"{row}/{label}"))];

    /// <summary>
    /// The fault text is built on every call, even when the check holds, so its expressions must be
    /// harmless to evaluate.
    /// </summary>
    private static void Expect(bool holds, string fault)
    {
        if (!holds)
            throw new InvalidOperationException($"The lab broke a promise: {fault}.");
    }

    /// <summary>
    /// Each call uses up one draw, so an added or removed call shifts all later moves of the same
    /// seed.
    /// </summary>
    private T Any<T>(IReadOnlyList<T> list) => list[_dice.Next(list.Count)];

    /// <summary>
    /// Foretells a fighter from the pages alone. The power is taken from the hero's page as it
    /// stands, the critical chances of both partners are added, and the other stats are combined by
    /// Together.
    /// </summary>
    private (long Power, Dictionary<StatType, float> Stats, float Critical) Promise(CUserHeroVO hero)
    {
        var persona = User.GetUserPersonaByHeroIdx(hero.HeroIdx)!;
        var ofPersona = ReadSheet(ACTOR_TYPE.PERSONA, persona.PersonaIdx);
        var ofHero = ReadSheet(ACTOR_TYPE.HERO, hero.HeroIdx);
        var bond = 1 + SoulLink.Bond(hero, persona).Percent / 100;
        var stats = Rows.ToDictionary(row => row.Key, row => Together(row.Key, ofHero[row.Value], ofPersona[row.Value]));

        return ((long)ofHero["TOTAL_POWER"], stats, ofHero["CRITICAL_RANGE"] + ofPersona["CRITICAL_RANGE"]);

        // The bond raises both partners but not the hero's gear; the shade raises all of it.
        float Together(StatType stat, float heroShare, float personaShare)
        {
            // Gear options are keyed by stat, such as atk_power_int, and gear without that option
            // adds 0.
            var gear = User.GetUserHeroGearsByHeroIdx(hero.HeroIdx).Sum(worn => worn.MainOption.GetValueOrDefault($"{stat}_int"));
            // Only lines open at the gear's present grade count; with none open the shade is 1 and
            // changes nothing.
            var shade = 1 + persona.PersonaGear!.ItemPersonaStatOperation
                .Where(line => line.function_factor == $"{stat}_mul" && line.IsOpenAt(persona.PersonaGear.Grade))
                .Sum(line => line.stat) / StatContainer.Whole;

            // The hero's number includes gear, which is taken out before the bond and put back
            // after it; the persona's already includes the shade, which is divided out first. With
            // hero 500, gear 100, persona 240, bond 1.1 and shade 1.2: (400 + 200) * 1.1 + 100 =
            // 760, times 1.2 = 912.
            return ((heroShare - gear + personaShare / shade) * bond + gear) * shade;
        }
    }

    /// <summary>The numbers of an actor's page and of its details, by row.</summary>
    private Dictionary<string, float> ReadSheet(ACTOR_TYPE kind, long idx)
    {
        _visit.Show(kind, idx);
        var sheet = new Dictionary<string, float> { ["TOTAL_POWER"] = Read("TOTAL_POWER") };
        _visit.Tap("tgl_Detail");

        foreach (var row in Rows.Values.Append("CRITICAL_RANGE"))
            sheet[row] = Read(row);

        // The same toggle closes the details again, because the next reading relies on its first
        // tap to open them.
        _visit.Tap("tgl_Detail");
        return sheet;

        static float Read(string row) => float.Parse(Text($"grp_Stat@{row}/txt_Number").TrimEnd('%'));
    }

    /// <summary>What the server holds of everything that growth is paid with.</summary>
    private Dictionary<string, long> Stores() => Tables.ItemData2Table.Values.Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.ETC)
        .Select(item => (item.name, Server.CountUserResource(MaterialItem, item.id)))
        .Concat(Enum.GetValues<CAMPAIGN_REWARD_TYPE_13>().Where(type => type != CAMPAIGN_REWARD_TYPE_13.GE)
            .Select(type => (ResourceBundle.GetRewardName(type), Server.CountUserResource((USER_RESOURCE_TYPE_12)type))))
        .ToDictionary();

    /// <summary>Presses a button or its dimmed twin, whichever stands there, and answers whether something was bought.</summary>
    private bool Press(string button, string area)
    {
        // The stores are counted before the tap, as the payment is found by subtracting the later
        // count from this one.
        var (before, isOffered) = (Stores(), Shows(button));
        // The costs are compared as bare amounts without their names, so both sides are sorted:
        // 300 and 50 on the page match 50 and 300 taken.
        var shown = Sight.All($"{area}/txt_Cost").Select(cost => CMiscFunc.ChangeStringToLong(Sight.TextsOf(cost)[0])).Order().ToList();

        // With neither twin on the page there is nothing to press, and neither counter moves.
        if (!isOffered && !Shows($"{button}_Off"))
            return false;

        var shortfall = $"{area}/txt_Short";
        // If a dimmed button comes with a shortfall text, that text must contain the name of one
        // of the stores.
        Expect(isOffered || !Shows(shortfall) || before.Keys.Any(Text(shortfall).Contains), "nothing is named as short");
        _visit.Tap(isOffered ? button : $"{button}_Off");
        _visit.Confirm();

        // Fuel may have come in by the clock meanwhile.
        var paid = Stores().Where(store => store.Key != ResourceBundle.GetRewardName(Fuels) || store.Value < before[store.Key])
            .Select(store => before[store.Key] - store.Value).Where(amount => amount != 0).Order().ToList();

        // A dimmed button must cost nothing. A gain in a store other than fuel gives a negative
        // amount and fails the check too.
        Expect(paid.SequenceEqual(isOffered ? shown : []), $"{button} showed {string.Join(' ', shown)} and took {string.Join(' ', paid)}");
        (Bought, Refused) = isOffered ? (Bought + 1, Refused) : (Bought, Refused + 1);
        return isOffered;
    }

    private void LevelUp(ACTOR_TYPE kind, long idx)
    {
        _visit.Show(kind, idx);

        // One to seven presses, ended early at the highest level. A refused press does not end the
        // loop, so the next one must be refused in the same orderly way.
        for (var presses = _dice.Next(1, 8); presses > 0 && !Shows("btn_MaxLevel"); presses--)
        {
            // Read before the press, which redraws the page: after a purchase the numbers under
            // txt_Next must have moved to txt_Number, and after a refusal nothing may have
            // changed.
            var (level, now, next) = (Number("txt_LvNumber"), Numbers("txt_Number"), Numbers("txt_Next"));
            var gained = Press("btn_LevelUp", "trs_LevelPrice");
            var held = kind == ACTOR_TYPE.HERO ? Server.SelectUserHero(idx).level : Server.SelectUserPersona(idx).level;

            Expect(held == level + (gained ? 1 : 0) && Number("txt_LvNumber") == held, $"level {level} became {held}");
            Expect(Numbers("txt_Number").SequenceEqual(gained ? next : now), $"the stats of {kind} {idx} are not those foretold");
        }
    }

    private void RaiseSkill(CUserPersonaVO persona)
    {
        _visit.Show(ACTOR_TYPE.PERSONA, persona.PersonaIdx, LAB_CATEGORY.SKILL);
        // The foretold text must be kept now, since a purchase replaces it with that of the
        // following level.
        var foretold = Text("txt_SkillDesc_Next");

        if (Press("btn_LevelUp", "trs_Price"))
            Expect(Text("txt_SkillDesc_A") == foretold, $"the skill was to read '{foretold}'");
    }

    private void RaiseGear(CUserPersonaVO persona)
    {
        _visit.Show(ACTOR_TYPE.PERSONA, persona.PersonaIdx, LAB_CATEGORY.GEARS);
        var open = Sight.All("trs_GearStat_Open").Count;
        var gained = Press("btn_GradeUp", "trs_GearPrice");

        // Two open lines must become three after a purchase and stay two after a refusal.
        Expect(Sight.All("trs_GearStat_Open").Count == open + (gained ? 1 : 0), "a grade did not open one line");
        Expect(Number("grp_Stat@TOTAL_POWER/txt_Number") == persona.GetPower(), "the power is stale");
    }

    private void TurnSign(CUserPersonaVO persona)
    {
        _visit.Show(ACTOR_TYPE.PERSONA, persona.PersonaIdx);

        // Signs are paid in fuel, of which no charge must come in between the two counts.
        _visit.Game.Send(new CGetFuelsCountProtocolParameter());

        if (User.GetSpinChargingRemainTime() is > 0 and < SignSeconds)
            return;

        // Kept as plain values, because the change below alters what the persona reports.
        var (sign, back) = (persona.Zodiac, persona.ZodiacBack);

        if (Shows("btn_ZodiacRollback"))
        {
            _visit.Tap("btn_ZodiacRollback");
            _visit.Confirm();
        }
        else if (!Press("btn_ZodiacChange", "grp_ZodiacCost"))
        {
            return;
        }

        _visit.Pilot.WaitFor("grp_Change");
        var told = Text("grp_Change/txt_Name");
        _visit.Confirm();

        var held = Server.SelectUserPersona(persona.PersonaIdx).zodiac;
        // A back of 0 means there is no former sign, so any sign but the present one will do;
        // otherwise the persona must get exactly that former sign.
        Expect(held != sign && (back == 0 || held == back), $"sign {sign} became {held}");
        Expect(told == CLabUtils.GetZodiacClientString((ZODIAC_TYPE)held), $"the sign is not {told}");
    }

    private void Link(CUserHeroVO hero, CUserPersonaVO persona)
    {
        _visit.Try(hero.HeroIdx, persona.PersonaIdx);
        // The power is the one the dive screen foretells, and must be read before the dive is made
        // and left.
        var (power, bond) = (Number("txt_TotalPowerNum"), SoulLink.Bond(hero, persona).Percent);

        if (Shows("btn_SoulDive"))
        {
            _visit.Tap("btn_SoulDive");
            _visit.Confirm();
            Links++;
        }

        _visit.Tap("btn_Back");
        var held = Server.SelectUserPersona(persona.PersonaIdx);

        Expect(held.hero_idx == hero.HeroIdx && hero.GetPower() == power, $"the pair was to have a power of {power}");
        // The server keeps the whole multiplier in hundredths of a percent: 11000 / 100 - 100
        // gives a bond of 10%.
        Expect(Array.TrueForAll(held.synergy_buff, factor => Math.Abs(factor / 100f - 100 - bond) < 0.01f), $"the bond was to be {bond}%");
    }

    private void EquipBest(CUserHeroVO hero)
    {
        _visit.Show(ACTOR_TYPE.HERO, hero.HeroIdx, LAB_CATEGORY.GEARS);
        var before = hero.GetPower();
        _visit.Tap("btn_AutoEquipGear");

        // Equal power passes, as the best gear may already be worn.
        Expect(hero.GetPower() >= before && Number("grp_Stat@TOTAL_POWER/txt_Number") == hero.GetPower(), "the best gear is worse");
        // A second choice must find nothing to change, which shows that one press was enough.
        Expect(AutoEquip.Choose(hero.HeroIdx).Count == 0, "better gear was left lying");
    }

    private void RaiseWornGear(CUserHeroVO hero)
    {
        if (User.GetUserHeroGearsByHeroIdx(hero.HeroIdx).ToList() is not [_, ..] worn)
            return;

        var gear = Any(worn);
        // Taken before the level rises, so that the gear's new power can be added back: 5000 - 300
        // = 4700, and a gear then showing 340 must give a page of 5040.
        var withoutIt = hero.GetPower() - gear.GetPower();
        _visit.Show(ACTOR_TYPE.HERO, hero.HeroIdx, LAB_CATEGORY.GEARS);
        _visit.Tap($"grp_Slot@{gear.Category}/btn_Gear");

        if (Shows("btn_LevelUp_Gear"))
            _visit.Tap("btn_LevelUp_Gear");

        var shown = Number("txt_Cp");
        _visit.Tap("btn_Close_Gear");
        Expect(Number("grp_Stat@TOTAL_POWER/txt_Number") == withoutIt + shown, "the page has missed the level of its gear");
    }

    private void ChangeFortune()
    {
        var type = Any([Minerals, DNAs, SkillBooks, Fuels]);

        OfflineSession.Cheat(server =>
        {
            // The whole holding is paid away first, so the grant sets the store to the drawn
            // amount instead of adding to it.
            server.Pay(new MockChangedResource(type, server.CountUserResource(type)));
            server.Grant(new MockChangedResource(type, Any([25, 900, 40_000, 2_000_000])));
        });

        // Reading the player anew replaces every record, as a new login does, after which the lab would be entered anew.
        _visit.Lab.OnLoadActorPanel(ACTOR_TYPE.HERO, 0, isUpdate: false);
    }
}
