namespace Kav.Features.GrowthGoals;

/// <summary>Follows the player's resources and publishes what they allow: level-ups, fabricator draws and minigame tickets.</summary>
public sealed partial class CGrowthGoalManager
{
    private readonly Subject<List<GrowthGoalLevelUpInfo>> m_UpdateLvUpHero = new();
    private readonly Subject<List<GrowthGoalLevelUpInfo>> m_UpdateLvUpPersona = new();
    private readonly Subject<List<GrowthGoalLevelUpInfo>> m_UpdateLvUpPersonaSkill = new();
    private readonly Subject<List<GrowthGoalProduceInfo>> m_UpdateProduceSoul = new();
    private readonly Subject<List<GrowthGoalProduceInfo>> m_UpdateProduceHeroGear = new();
    private readonly Subject<List<GrowthGoalPortalEnteranceInfo>> m_UpdatePortalTicket = new();

    private HashSet<long> m_FormationedIdxsDic = [];
    private IDisposable? m_Disposable;
    private IDisposable? m_ScanDisposable;
    private bool m_IsInitFabricator;
    private int m_current_scan_id;
    private Task _askingForPrices = Task.CompletedTask;
    private int _setUps;

    public CGrowthGoalManager() => MessageBroker.Receive<SessionEnded>().Subscribe(_ => StopFollowing());

    public static CGrowthGoalManager Instance => GameLoop.Current.Service<CGrowthGoalManager>();

    /// <summary>Soul Pieces for one persona draw; 0 until the server has told it.</summary>
    public int PersonaQty { get; set; }

    /// <summary>Gear Boxes for one gear draw; 0 until the server has told it.</summary>
    public int HeroEquipQty { get; set; }

    public int PersonaType { private get; set; }

    public int HeroEquipType { private get; set; }

    public Observable<List<GrowthGoalLevelUpInfo>> UpdateLevelUpHeroAsObservable => m_UpdateLvUpHero;

    public Observable<List<GrowthGoalLevelUpInfo>> UpdateLevelUpPersonaAsObservable => m_UpdateLvUpPersona;

    public Observable<List<GrowthGoalLevelUpInfo>> UpdateLevelUpPersonaSkillAsObservable => m_UpdateLvUpPersonaSkill;

    public Observable<List<GrowthGoalProduceInfo>> UpdateProduceSoulAsObservable => m_UpdateProduceSoul;

    public Observable<List<GrowthGoalProduceInfo>> UpdateProduceHeroGearAsObservable => m_UpdateProduceHeroGear;

    public Observable<List<GrowthGoalPortalEnteranceInfo>> UpdatePortalTicketAsObservable => m_UpdatePortalTicket;

    private static CUserInfo User => CUserInfo.Instance;

    private IEnumerable<CUserHeroVO> m_SortedHeroes => User.UserHeroes.OrderByDescending(hero => RankOf(hero.HeroIdx));

    private IEnumerable<CUserPersonaVO> m_SortedPersonas => User.UserPersonas.OrderByDescending(persona => RankOf(persona.HeroIdx));

    /// <summary>Starts anew, as on every entry to the lobby. Resources are followed once the fabricator's prices are there.</summary>
    public void SetData()
    {
        StopFollowing();
        UpdateActorSort();
        FollowResources(_setUps).Forget();
    }

    /// <summary>Follows the tickets of this scanner until the player is back in the lobby.</summary>
    public void SetScanData(int scan_id)
    {
        m_ScanDisposable?.Dispose();
        m_current_scan_id = scan_id;
        m_ScanDisposable = User.GetScannerInfoById(scan_id)?.TicketCount.Subscribe(_ => CalculatePortalTicket());
    }

    /// <summary>Takes in the current formation, whose members are first in line for the player's resources.</summary>
    public void UpdateActorSort()
    {
        m_FormationedIdxsDic = [.. User.GetUserFormation(User.CurrentFormationIdx)?.HeroesIdx.Where(heroIdx => heroIdx > 0) ?? []];
        CalculateHeroesLevelUp();
        CalculatePersonasLevelUp();
        CalculateSkillLevelUp();
    }

    /// <summary>Asks for the prices of the draws, or joins the request that is under way.</summary>
    public Task InitFabricatorData() => _askingForPrices.IsCompleted ? _askingForPrices = AskForPrices() : _askingForPrices;

    private long RankOf(long heroIdx) => m_FormationedIdxsDic.Contains(heroIdx) ? heroIdx : 0;

    private void StopFollowing()
    {
        m_Disposable?.Dispose();
        m_ScanDisposable?.Dispose();
        _setUps++;
    }

    private async Task AskForPrices()
    {
        if (await CGameNetwork.Instance.SendUnasked(new CGetFabricatorInfoProtocolParameter())
            is not { resources: [var soul, _, var gear, ..] })
            return;

        (PersonaType, PersonaQty, HeroEquipType, HeroEquipQty) = (soul.type, soul.qty, gear.type, gear.qty);
        m_IsInitFabricator = true;
    }

    private async Task FollowResources(int setUp)
    {
        await InitFabricatorData();

        if (setUp != _setUps || CGameNetwork.Instance.IsEndingSession)
            return;

        m_Disposable = Disposable.Combine(
            Follow(User.SkillBooks, CalculateSkillLevelUp),
            Follow(User.DNAs, CalculateHeroesLevelUp),
            Follow(User.ObserveUpdateUserMaterialItem, CalculatePersonasLevelUp),
            User.Minerals.DistinctUntilChanged().Subscribe(_ => CalculateAllLevelUps()),
            Follow(User.EquipBoxes, CalculateProduceHeroGear),
            Follow(User.SpecialPieces, CalculateProduceSoul));
    }

    private IDisposable Follow<T>(Observable<T> source, Action calculate) => source.DistinctUntilChanged().Subscribe(_ =>
    {
        (m_HeroFlag, m_PersonaFlag) = (false, false);
        calculate();
    });

    // From the least important to the most, since each may store its goal over the one before.
    private void CalculateAllLevelUps()
    {
        CalculateSkillLevelUp();
        CalculatePersonasLevelUp();
        CalculateHeroesLevelUp();
    }
}
