using Kav.Battle.Rules;

namespace Kav.Ui.Hud;

/// <summary>One actor that was raised, and the records of all who were raised with it.</summary>
public sealed class Data_GridItemEasyResultCell : ISetData
{
    /// <summary>Anything but HERO counts as a persona.</summary>
    public ACTOR_TYPE actor_type;

    public long actor_idx;

    /// <summary>All of one kind: a hero and a persona can have the same index.</summary>
    public List<SelectedActorInfo> selectedActorInfo = [];
}

/// <summary>The card of a hero or persona after a level-up by the wizard: both levels, and what its three main stats have gained.</summary>
public sealed class GridItem_EasyResultCell : UiBase
{
    private const string GainColor = "good";

    private GridItem_HeroCell btn_HeroCell = null!;
    private GridItem_PersonaCell btn_PersonaCell = null!;
    private Label txt_ATK = null!;
    private Label txt_DEF = null!;
    private Label txt_HP = null!;
    private Label txt_Green_ATK = null!;
    private Label txt_Green_DEF = null!;
    private Label txt_Green_HP = null!;

    public override void SetData(ISetData data)
    {
        var result = (Data_GridItemEasyResultCell)data;
        var before = result.selectedActorInfo.First(actor => actor.index == result.actor_idx);
        var isHero = result.actor_type == ACTOR_TYPE.HERO;

        btn_HeroCell.SetActive(isHero);
        btn_PersonaCell.SetActive(!isHero);

        if (isHero)
            UpdateHeroData(before);
        else
            UpdatePersonaData(before);
    }

    private void UpdateHeroData(SelectedActorInfo before)
    {
        var hero = CUserInfo.Instance.GetUserHero(before.index);

        ShowStats(before.before_stat!, GameStatForUI.CreateWithHeroIdx(before.index, withPersona: true), StatGroup.Base);
        btn_HeroCell.SetData(new GridModel_HeroCell { heroVO = hero, bulkupLevelUpHeroInfo = before });
    }

    private void UpdatePersonaData(SelectedActorInfo before)
    {
        var persona = CUserInfo.Instance.GetUserPersona(before.index);

        ShowStats(before.before_stat!, GameStatForUI.CreateWithOnlyPersonaIdx(before.index), StatGroup.Persona);
        btn_PersonaCell.SetData(new GridModel_PersonaCell { personaVO = persona, bulkupLevelUpPersonaInfo = before });
    }

    private void ShowStats(GameStatForUI before, GameStatForUI after, StatGroup own)
    {
        Show(StatType.atk_power, txt_ATK, txt_Green_ATK);
        Show(StatType.def_power, txt_DEF, txt_Green_DEF);
        Show(StatType.max_hp, txt_HP, txt_Green_HP);

        void Show(StatType stat, Label value, Label gain)
        {
            var group = own | StatGroup.PermanentFunctionFactor;
            var now = (int)after.GetStat(stat, group);

            value.SetAmount(now);
            gain.Text = CMiscFunc.GenerateIncrementStat((int)before.GetStat(stat, group), now, GainColor);
        }
    }
}
