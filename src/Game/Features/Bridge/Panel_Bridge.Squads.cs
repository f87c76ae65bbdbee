using Kav.Features.GrowthGoals;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Bridge;

// Filling all places at once: with the strongest heroes, with the last team, or with a squad that has won before.
public sealed partial class Panel_Bridge
{
    private static readonly Color UnknownScoreColor = Color.FromRgb(0x93E4F0);
    private static readonly Color KnownScoreColor = Color.FromRgb(0xFFF36E);

    private CBattleSquadPacket[] squadList = [];
    private GridModel_SquadCell[] squadModels = [];
    private bool _knowsSquads;

    private Button btn_Auto = null!;
    private Button btn_Squads = null!;
    private Button btn_CloseSquad = null!;
    private Button btn_SquadsVeil = null!;
    private SceneObject trs_Squads = null!;
    private SceneObject trs_EmptySquad = null!;
    private GenericRecyclingScrollRect svl_SquadList = null!;
    private Label txt_TeamCombatPower = null!;
    private Label txt_TeamDifficulty = null!;
    private Image sp_TeamPower = null!;

    private long DeployedPower => Board.Deployed.Sum(model => (long)model.Hero!.GetPower());

    /// <summary>The places that Auto fills, in order, when so many heroes have a persona.</summary>
    public static int[] AutoPlaces(int heroes) => heroes switch
    {
        1 => [3],
        2 => [0, 1],
        3 => [0, 1, 3],
        4 => [0, 1, 2, 4],
        _ => [0, 1, 2, 3, 4],
    };

    public void OnClickAuto()
    {
        var places = AutoPlaces(models.Count);
        var chosen = models.OrderByDescending(model => model.Hero!.GetPower(withPersona: false) + model.Persona!.GetPower())
            .Take(places.Length).OrderBy(model => model.Hero!.ActorData?.role);

        Board.ReleaseAll();

        foreach (var (model, place) in chosen.Zip(places))
            Board.Put(model, place);

        Refresh(isSort: true);
    }

    /// <summary>Deploys the current formation.</summary>
    public void OnLoadLastTeam() => LoadTeam(User.GetUserFormation(User.CurrentFormationIdx)?.HeroesIdx ?? []);

    public async Task GetSquadList()
    {
        var reply = await this.SendUnasked(new CGetBattleSquadListProtocolParameter());

        (_knowsSquads, squadList) = (reply is not null, reply?.squad_list ?? []);
        squadModels = [.. squadList.Select((squad, index) => new GridModel_SquadCell { rank = index + 1, squadPkt = squad })];
    }

    /// <summary>Gives the squad's heroes the personas that they had, and deploys them. A refusal leaves the places alone.</summary>
    public async Task SetSquad(CBattleSquadPacket squad)
    {
        using var busy = EventSystemScope.Lock();
        var pairs = squad.actor_pair_list.OfType<CActorPairPacket>().Select(pair => new[] { (int)pair.hero_idx, (int)pair.persona_idx });

        if (await this.Send(new CApplyBulkMountPersonaProtocolParameter { changed_hero_list = [.. pairs] }) is null)
            return;

        CGrowthGoalManager.Instance.UpdateActorSort();
        trs_Squads.SetActive(false);
        ResetModels();
        LoadTeam(squad.actor_pair_list.Select(pair => pair?.hero_idx ?? 0));
        Refresh(isSort: true);

        // The stored team has lost whoever gave up a persona, so this one takes its place at once.
        await ApplyFormation();
    }

    /// <summary>Whether these very heroes and personas, at these levels, stand in these places.</summary>
    public bool IsEqualBattleSquad(CBattleSquadPacket squad) =>
        squad.actor_pair_list.Length == DeployBoard.Places
        && squad.actor_pair_list.Index().All(each => (Board[each.Index], each.Item) switch
        {
            (null, null or { hero_idx: 0, persona_idx: 0 }) => true,
            ({ Hero: { } hero, Persona: { } persona }, { } pair) => (pair.hero_idx, pair.hero_level, pair.persona_idx, pair.persona_level)
                == (hero.HeroIdx, hero.Level, persona.PersonaIdx, persona.Level),
            _ => false,
        });

    public void UpdatePowerUI()
    {
        var (power, squad) = (DeployedPower, Array.Find(squadList, IsEqualBattleSquad));

        txt_TeamCombatPower.SetAmount(power);
        txt_TeamCombatPower.Color = sp_TeamPower.Color = Theme.Current.Color(power >= demandBattlePower ? "good" : "warn");
        sp_TeamPower.Amount = (float)power / Math.Max(demandBattlePower, 1);
        txt_TeamDifficulty.Color = squad is null ? UnknownScoreColor : KnownScoreColor;
        txt_TeamDifficulty.Text = squad is null ? Words.Of("BRIDGE_CHANGE_POINT_TO_DIFFICULTY_UNKNOWN") : $"{squad.battle_score:#,##0}";
        ShowDifficulty();
    }

    /// <summary>The back key closes the squads' window first, then the list of heroes.</summary>
    public override void OnEscape()
    {
        if (trs_Squads.ActiveSelf)
            trs_Squads.SetActive(false);
        else if (isSystemView)
            OnClickSystemOnOff(isOpenSystem: false);
        else if (IsShown)
            base.OnEscape();
    }

    private void BindSquads()
    {
        btn_Auto.Action = OnClickAuto;
        btn_Squads.Action = OpenSquads;
        btn_CloseSquad.Action = btn_SquadsVeil.Action = () => trs_Squads.SetActive(false);
        svl_SquadList.Init<GridItem_SquadCell>(index => squadModels[index]);
    }

    private void OpenSquads()
    {
        if (!_knowsSquads)
        {
            Refusal.Toast(Words.Of($"SERVER_ERROR_{ResultCodes.Unanswered}"));
            return;
        }

        CancelSelection();
        trs_Squads.SetActive(true);
        trs_EmptySquad.SetActive(squadModels.Length == 0);
        svl_SquadList.Reset(squadModels.Length);
        svl_SquadList.ScrollTo(0);
    }

    // A hero who is gone, or has no persona, leaves its place empty.
    private void LoadTeam(IEnumerable<long> heroIndexes)
    {
        _isLoadingTeam = true;

        foreach (var (place, heroIdx) in heroIndexes.Take(DeployBoard.Places).Index())
        {
            if (models.Find(model => model.Hero!.HeroIdx == heroIdx) is { } model)
                Board.Put(model, place);
        }

        _isLoadingTeam = false;
    }
}
