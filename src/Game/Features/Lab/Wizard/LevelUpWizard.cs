using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab.Wizard;

/// <summary>The wizard as the lab opens it: the target never goes beyond what can be paid, and a refused button says why.</summary>
public abstract class LevelUpWizard : EasyUpPiece
{
    private const float smoothTime = 0.15f;
    private const float nextItemDelay = 0.2f;

    private LevelTarget _target = null!;

    protected override void OnLoadSetUp()
    {
        _target = new LevelTarget(m_MinTargetLevel, Roster.LevelCap, level => BulkPrices.CanBeBought(CostOf(level)));

        if (ChangeLevelUnit == 0)
            ChangeLevelUnit = m_LevelChangeUnit.FirstOrDefault();

        // The level that everybody has costs nothing and brings nothing.
        _target.Raise(1);
        ShowTarget();
    }

    protected override void Plus() => Raise(ChangeLevelUnit);

    protected override void Max() => Raise(int.MaxValue);

    protected override void Minus()
    {
        if (_target.Lower(ChangeLevelUnit))
            ShowTarget();
        else
            Refusal.Toast(Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTDOWNTARGETLEVEL", Roster.Word));
    }

    protected override void TurnUnit(int direction) =>
        ChangeLevelUnit = LevelTarget.NextUnit(m_LevelChangeUnit, ChangeLevelUnit, direction);

    protected override void OnClickLevelUp() => LevelUp().Forget();

    protected override async Task AfterCard(ILifetime dealing)
    {
        var list = sv_EasyUp_ResultList;

        await dealing.NextFrame();
        await dealing.Tween((float)list.HorizontalPosition, 1, smoothTime, Clock.Scaled, to => list.HorizontalPosition = to, Ease.Linear);
        await dealing.DelaySeconds(nextItemDelay, Clock.Scaled);
    }

    private Price CostOf(int level) => Roster.CostOf(SelectedIndexes, level);

    private void ShowTarget() => ShowTarget(_target.Level, CostOf(_target.Level));

    private void Raise(int step)
    {
        var status = _target.Raise(step);

        if (status == EASYUP_STATUS.NONE)
        {
            ShowTarget();
            return;
        }

        var refusal = status == EASYUP_STATUS.LEVEL_LIMIT
            ? Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTUPTARGETLEVEL_LIMIT")
            : Words.Of("LAB_LEVELUPWIZARD_POPUP_SYSMSG_CANNOTUPTARGETLEVEL_NOTENOUGHRESOURCE");

        Refusal.Toast(_target.Level < Roster.LevelCap ? $"{refusal}\n{CostOf(_target.Level + 1).Shortfall}" : refusal);
    }

    private async Task LevelUp()
    {
        if (await ApplyBulkLevelup(ScannerNews) is { } reply)
            CLabUtils.UpdateLeaderLevel(reply.is_leader_levelup_change);

        static Action? ScannerNews(LevelUpResponse reply) =>
            reply.is_leader_levelup_change ? () => LabCommands.TellOfScanner(reply.scan_more_rate) : null;
    }
}
