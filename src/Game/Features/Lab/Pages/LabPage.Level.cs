using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab.Rules;
using Kav.Sound;

namespace Kav.Features.Lab;

// The stats, and the level-up that raises them.
public abstract partial class LabPage
{
    /// <summary>Level-ups closer together than this are one run, whose sound climbs.</summary>
    private const double RunSeconds = 2;

    /// <summary>The stats that the next change is held against.</summary>
    private ActorStats? _baseline;
    private (int Length, double LastAt) _run = (0, double.NegativeInfinity);

    [Child("grp_Stat")]
    private Dictionary<STAT_CATEGORY_TYPE, StatRow> _rows = null!;

    private Label txt_LvNumber = null!;
    private Label txt_LvMax = null!;
    private Image sp_LvGauge = null!;
    private SkillCard trs_Skill = null!;
    private PriceTag trs_LevelPrice = null!;
    private Button btn_EasyUp = null!;

    /// <summary>Sends the level-up. Null if it was refused or lost.</summary>
    protected abstract Task<LevelUpResponse?> SendLevelUp();

    /// <summary>Tells the player that the next level costs more than they have.</summary>
    protected abstract void RefuseLevelUp();

    protected abstract void OpenWizard();

    /// <summary>Holds every price on the page against the player's stores.</summary>
    protected virtual void UpdatePrices() => trs_LevelPrice.Show(Actor?.LevelPrice);

    private void InitLevel()
    {
        trs_LevelPrice.Buy.Action = () => LevelUp().Forget();
        trs_LevelPrice.Short.Action = RefuseLevelUp;
        trs_LevelPrice.Done.Get<Button>()!.Action =
            () => Refusal.Toast(Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTUPTARGETLEVEL_LIMIT"));
        btn_EasyUp.Action = AskForWizard;
    }

    // It refuses everything while nobody's next level can be paid, so it may then be looked at.
    private void AskForWizard()
    {
        var canRaise = LabOrder.ByLevel(Kind).Any(idx => LabActor.Find(Kind, idx) is { LevelPrice.IsAffordable: true });

        if (!canRaise || !LabCommands.StopsForAdventure())
            OpenWizard();
    }

    private void UpdateDataInfo(LabActor actor, bool isUpdate)
    {
        var stats = StatsOf(actor, 0);
        ActorStats? next = actor.Level < actor.MaxLevel ? StatsOf(actor, 1) : null;

        txt_LvNumber.SetNumber(actor.Level);
        txt_LvMax.Text = $"/{actor.MaxLevel}";
        sp_LvGauge.Amount = (float)actor.Level / actor.MaxLevel;
        trs_Skill.Show(actor.Skill);
        _rows.Show(stats);

        foreach (var (category, row) in _rows)
        {
            row.Next = next?.Text(category);

            if (isUpdate && _baseline is { } before)
                row.PlayChange((int)before[category], (int)stats[category]);
        }

        if (isUpdate || _baseline is null)
            _baseline = stats;
    }

    // A hero's power counts the persona, as everywhere outside the soul dive.
    private ActorStats StatsOf(LabActor actor, int levelsAhead)
    {
        var stats = actor.Stats(levelsAhead);
        return Kind == ACTOR_TYPE.HERO ? stats with { Power = stats.Power + (actor.Partner?.OwnPower ?? 0) } : stats;
    }

    private async Task LevelUp()
    {
        var isRankUp = Actor is { IsBeforeRankUp: true };

        if (await SendLevelUp() is not { } reply)
            return;

        // His offer would lie over the cheer, and has as good as been taken up.
        MascotAnnouncer.Dismiss();
        _run = (Time.Unscaled - _run.LastAt < RunSeconds ? _run.Length + 1 : 0, Time.Unscaled);
        Sounds.PlayInRun(isRankUp ? "grow.rank" : "grow.level", isRankUp ? 0 : _run.Length);
        trs_Showcase.Cheer();
        CLabUtils.PlayEffect(Object.Get<Animator>()!, "LevelUp");

        if (reply.is_leader_levelup_change)
            LabCommands.TellOfScanner(reply.scan_more_rate);

        CLabUtils.UpdateLeaderLevel(reply.is_leader_levelup_change);
    }
}
