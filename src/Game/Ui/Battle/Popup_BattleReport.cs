using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>What each hero has dealt, taken and healed so far, as shares of the whole squad's.</summary>
public sealed class Popup_BattleReport : UiPopup
{
    /// <summary>The share that a bar shows for nothing, so that it is still seen as a bar.</summary>
    private const float EmptyBar = 0.05f;

    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private Label txt_PowerCount = null!;
    private ScrollItemContainer<ScrollItem_singleReport> stm_singleReport = null!;

    public static Popup_BattleReport Create()
    {
        var popup = UiManager.Instance.OpenPopup<Popup_BattleReport>();

        popup.Init();
        return popup;
    }

    /// <summary>Shows the running battle's figures of this moment.</summary>
    public void Init()
    {
        var battle = BattleManager.Instance;
        var dataList = battle.dmgHealStatisticDic.Values.ToList();
        var totals = new HeroHealDmgSumInfo
        {
            givDmgSum = dataList.Sum(hero => hero.givDmgSum),
            gotDmgSum = dataList.Sum(hero => hero.gotDmgSum),
            givHealSum = dataList.Sum(hero => hero.givHealSum),
        };

        // The tutorial's and the developers' squads have no power on record.
        var power = battle.SpawnHeroInfoArr.Sum(hero => hero?.combatPower ?? 0);
        txt_PowerCount.Text = power > Limits.SquadSize ? Words.Of("BATTLE_REPORT_POWER", power) : "";
        stm_singleReport.Init(() => dataList.Count, (index, row) => row.Show(dataList[index], totals));
        stm_singleReport.Refresh();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Background.Action = btn_Close.Action = () => UiManager.Instance.ClosePopupWithFade(this);
    }

    /// <summary>One hero with its persona, and three bars.</summary>
    public sealed class ScrollItem_singleReport : ScrollItemBase
    {
        private Actor grp_hero = null!;
        private Actor grp_persona = null!;
        private Slider sld_givDmg = null!;
        private Slider sld_gotDmg = null!;
        private Slider sld_givHeal = null!;
        private Label txt_givDmgVal = null!;
        private Label txt_gotDmgVal = null!;
        private Label txt_giveHealVal = null!;

        internal void Show(HeroHealDmgSumInfo hero, HeroHealDmgSumInfo totals)
        {
            grp_hero.Show(EntityType.Hero, Tables.HeroBasicTable[hero.heroId], hero.heroLv, hero.heroZodiac);
            grp_persona.Show(EntityType.Persona, Tables.PersonaBasicTable[hero.personaId], hero.personaLv, hero.personaZodiac);
            ShowBar(sld_givDmg, txt_givDmgVal, hero.givDmgSum, totals.givDmgSum);
            ShowBar(sld_gotDmg, txt_gotDmgVal, hero.gotDmgSum, totals.gotDmgSum);
            ShowBar(sld_givHeal, txt_giveHealVal, hero.givHealSum, totals.givHealSum);
        }

        private static void ShowBar(Slider bar, Label amount, int value, int total)
        {
            bar.Value = value == 0 ? EmptyBar : (float)value / total;
            bar.Fill!.Alpha = value == 0 ? 0.35f : 1;
            amount.SetAmount(value);
        }
    }

    /// <summary>The hero's or the persona's half of a row.</summary>
    public sealed class Actor
    {
        private Image tex_Thumb = null!;
        private Label txt_Name = null!;
        private Label txt_Lv = null!;
        private Image sp_Zodiac = null!;
        private Image sp_Weapon = null!;

        internal void Show(EntityType kind, ActorBasicTableData? row, int level, int zodiac)
        {
            tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(kind, UiUtil.ThumbnailSize, row?.icon ?? "Empty.png");
            (txt_Name.Text, txt_Lv.Text) = (row?.name ?? "", row is null ? "" : $"Lv {level}");
            sp_Zodiac.Picture = UiUtil.LoadTexture($"icon/{(ZODIAC_TYPE)zodiac}");
            sp_Weapon.Picture = UiUtil.LoadTexture($"icon/{row?.weapon}");
        }
    }
}

public sealed class Data_PopupBattleReport : ISetData;
