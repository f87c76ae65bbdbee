using Kav.Features.Classic;
using Kav.Features.Classic.Cargo;
using Kav.Features.Classic.Lab;
using Kav.Features.Lab.Rules;

namespace Kav.DevTools.Samples;

/// <summary>A sample that stocks the player, enters the older lab, and then opens something in it.</summary>
public abstract class ClassicLabSample(string key, Action<CLabMainPresenter>? then = null) : IScreenSample
{
    private const int Gears = 36;

    public string Key => key;

    protected static CUserHeroGearVO WornGear => CUserInfo.Instance.UserHeroGears.First(gear => gear.HeroIdx != CUserInfo.NoHero);

    /// <summary>Spare and worn gear, free heroes and personas, boxes, and enough to pay for a good many levels.</summary>
    public static void Stock()
    {
        if (CUserInfo.Instance.UserHeroGears.Count < Gears)
            LabPlayers.Stock();

        SampleHold.Stock(Gears);
    }

    public Task Open()
    {
        Stock();
        CSceneBase.UseNewUiSystem = false;
        var hud = LabEntrance.Open();
        hud.ObserveActionShop().Subscribe(static _ => ClassicWays.OpenShop()).AddTo(hud);
        then?.Invoke(SceneManager.Current.FindFirst<CLabMainPresenter>()!);
        return Task.CompletedTask;
    }
}

internal sealed class ClassicLabListSample() : ClassicLabSample("ui_labmain");

internal sealed class ClassicHeroSample() : ClassicLabSample("ui_labherodetail", _ =>
    CLabHeroDetailPanelPresenter.Open(new() { heroIdx = WornGear.HeroIdx, heroes = LabOrder.Heroes() }));

internal sealed class ClassicPersonaSample() : ClassicLabSample("ui_labpersonadetail", _ =>
    CLabPersonaDetailPanelPresenter.Open(new() { personaIdx = LabOrder.Personas().First().PersonaIdx, personas = LabOrder.Personas() }));

internal sealed class ClassicSoulDiveSample() : ClassicLabSample("ui_labsouldivedetail", _ =>
    CLabSoulDiveDetailPanelPresenter.Open(new()
    {
        // As in the lab itself, the dive opens only for a hero who has a persona to choose.
        heroIdx = LabOrder.Heroes().First(hero => LabOrder.Personas().Any(persona => persona.Element == hero.Element)).HeroIdx,
    }));

internal sealed class ClassicLinkQuestionSample() : ClassicLabSample("pop_souldiveconfirm", _ => CSoulDiveConfirmPopupPresenter.Open(new()
{
    heroIdx = WornGear.HeroIdx,
    personaIdx = LabOrder.Personas().Last().PersonaIdx,
    bundleKey = SoulLink.Question(SOUL_DIVE_STATUS.PERSONA),
}));

internal sealed class ClassicRenameSample()
    : ClassicLabSample("pop_changeheroname", _ => CChangeHeroNamePopupPresenter.Open(WornGear.HeroIdx));

internal sealed class ClassicCargoListSample() : ClassicLabSample("ui_cargolist", list => list.OnLoadList(LabListType.GEARS_ALL));

internal sealed class ClassicDecompositionSample() : ClassicLabSample("ui_decomposition", list =>
{
    list.OnLoadList(LabListType.GEARS_ALL);
    list.View.CargoUI.ActiveDecompositionUI = true;
});

internal sealed class ClassicCargoPopupSample() : ClassicLabSample("pop_cargo", _ => CCargoPopupPresenter.Open());

internal sealed class ClassicGearListSample() : ClassicLabSample("pop_herogearlist", _ => CLabMainPresenter.TestOpenDetailsHeroGearList());

/// <summary>The card of a worn gear with all three buttons, which no screen asks for.</summary>
internal sealed class ClassicGearInfoSample() : ClassicLabSample("pop_herogearinfo", _ => CHeroGearInfoPopupPresenter.Open(
    new()
    {
        HeroGearVO = WornGear,
        HeroIdx = WornGear.HeroIdx,
        Category = (HERO_GEAR_CATEGORY_TYPE_12)WornGear.Category,
        ButtonMask = HeroGearInfoPopupButtonMask.Remove | HeroGearInfoPopupButtonMask.Levelup | HeroGearInfoPopupButtonMask.Change,
    },
    CConstants.PopupOptions.Additive));

internal sealed class ClassicUpgradePopupSample()
    : ClassicLabSample("pop_herogearupgrade", _ => CHeroGearUpgradePopupPresenter.Open(WornGear));

internal sealed class ClassicUpgradePanelSample() : ClassicLabSample("ui_herogearupgrade", _ =>
    CHeroGearUpgradePanelPresenter.Open(CUserInfo.Instance.UserHeroGears.First(gear => gear.Category == ITEM_MOUNT_CATEGORY_TYPE.WEAPON)));
