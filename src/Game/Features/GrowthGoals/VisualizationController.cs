using Kav.Features.GrowthGoals.Badges;
using Kav.Features.Scanner;

namespace Kav.Features.GrowthGoals;

/// <summary>The scanner's column of growth goals: hands each new list to its badge, and opens the summary.</summary>
public sealed class VisualizationController : MonoBase
{
    /// <summary>Seconds for which Dwindle's offer stays.</summary>
    public const float POPUP_DURATION = 5;

    /// <summary>A list with fewer goals is kept for the summary, but does not update the persona badge.</summary>
    private const int FewestPersonaGoals = 2;

    private CHeroLevelUpInfoPresenter heroInfo = null!;
    private CPersonaLevelUpInfoPresenter personaInfo = null!;
    private CFabricatorInfoPresenter fabricatorInfo = null!;
    private CScatterTicketInfoPresenter ticketInfo = null!;
    public Button infoButton = null!;

    private List<GrowthGoalLevelUpInfo>? heroLvUpList;
    private List<GrowthGoalLevelUpInfo>? personaLvUpList;
    private List<GrowthGoalLevelUpInfo>? personaSkillUpList;
    private List<GrowthGoalProduceInfo>? soulList;
    private List<GrowthGoalProduceInfo>? heroGearList;
    private int currentTicketCount = -1;
    private string scannerName = "";

    /// <summary>The kinds of goal that can come into reach.</summary>
    public enum ACCOMPLISH_TYPE
    {
        HERO,
        PERSONA,
        SOUL,
        HEROGEAR,
        PORTAL,
    }

    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>Follows the manager's lists for as long as the screen stands, and has the present ones worked out.</summary>
    public void Follow(CGrowthGoalManager goals)
    {
        goals.UpdateLevelUpHeroAsObservable.Subscribe(UpdateHeroLevelUpInfo).AddTo(this);
        goals.UpdateLevelUpPersonaAsObservable.Subscribe(UpdatePersonaLevelUpInfo).AddTo(this);
        goals.UpdateLevelUpPersonaSkillAsObservable.Subscribe(list => UpdatePersonaSkillUpInfo(list).Forget()).AddTo(this);
        goals.UpdateProduceSoulAsObservable.Subscribe(UpdateSoulInfo).AddTo(this);
        goals.UpdateProduceHeroGearAsObservable.Subscribe(UpdateHeroGearInfo).AddTo(this);

        goals.CalculateHeroesLevelUp();
        goals.CalculatePersonasLevelUp();
        goals.CalculateProduceHeroGear();
        goals.CalculateSkillLevelUp();
        goals.CalculateProduceSoul();
    }

    public void UpdateHeroLevelUpInfo(List<GrowthGoalLevelUpInfo> list)
    {
        if (list.Count == 0)
        {
            heroInfo.Object.SetActive(false);
            return;
        }

        if (heroLvUpList is null)
            heroInfo.Setup(list);
        else
            heroInfo.UpdateData(list);

        heroLvUpList = list;
    }

    public void UpdatePersonaLevelUpInfo(List<GrowthGoalLevelUpInfo> list)
    {
        personaLvUpList = list;
        HidePersonasWithoutGoals();

        if (list.Count < FewestPersonaGoals)
            return;

        if (personaInfo.HasLevelUpGoal)
            personaInfo.UpdateLevelUpInfo(list);
        else
            personaInfo.SetLevelUpInfo(list);
    }

    public async Task UpdatePersonaSkillUpInfo(List<GrowthGoalLevelUpInfo> list)
    {
        personaSkillUpList = list;
        HidePersonasWithoutGoals();

        if (list.Count < FewestPersonaGoals)
            return;

        if (!personaInfo.HasSkillGoal)
        {
            personaInfo.SetSkillUpInfo(list);
            return;
        }

        // New minerals bring the level-ups right after the skills, and those are to be shown first.
        if (GoalBadge.PayingSymbol == USER_RESOURCE_TYPE_12.Minerals)
            await this.NextFrame();

        if (list == personaSkillUpList)
            personaInfo.UpdateSkillUpInfo(list);
    }

    public void UpdateSoulInfo(List<GrowthGoalProduceInfo> list)
    {
        if (soulList is null)
            fabricatorInfo.SetSoul(list);
        else
            fabricatorInfo.UpdateSoul(list);

        soulList = list;
    }

    public void UpdateHeroGearInfo(List<GrowthGoalProduceInfo> list)
    {
        if (heroGearList is null)
            fabricatorInfo.SetHeroGear(list);
        else
            fabricatorInfo.UpdateHeroGear(list);

        heroGearList = list;
    }

    public void SetScatterTicketInfo()
    {
        (currentTicketCount, scannerName) = (User.MiniGameTicketCount, User.CurrentScannerName);
        ticketInfo.Setup(currentTicketCount, scannerName);
    }

    /// <summary>Adds the tickets of the scatter win that has just been shown.</summary>
    public void UpdateScatterTicketInfo()
    {
        if (Tables.ScannerTicketTable[CScanModel.Current.Scan_Result?.scanState.totalBet ?? 0] is not { } row)
            return;

        ticketInfo.UpdateInfo(row.ticket).Forget();

        // The way back from the lab does not pass the map, which otherwise keeps this count.
        User.SetMiniGameTicketCount(currentTicketCount += row.ticket);
    }

    public void OnClickInfoPopup()
    {
        if (GoalBadge.IsScanning)
            return;

        CLogger.Log("click info popup button");
        MascotAnnouncer.Dismiss();

        Piece_VisualizingResource.Open(new()
        {
            heroList = heroLvUpList,
            soulLvUpList = personaLvUpList,
            soulSkillUpList = personaSkillUpList,
            soulProduce = soulList?[0],
            heroGearProduce = heroGearList?[0],
            ticketCount = currentTicketCount,
            scannerName = scannerName,
        });
    }

    protected override void OnStarted() => infoButton.Action = OnClickInfoPopup;

    private void HidePersonasWithoutGoals()
    {
        if (personaLvUpList is [] && personaSkillUpList is [])
            personaInfo.Object.SetActive(false);
    }
}
