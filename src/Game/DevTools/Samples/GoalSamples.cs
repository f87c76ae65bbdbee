using Kav.Features.GrowthGoals;
using Kav.Features.Scanner;

namespace Kav.DevTools.Samples;

/// <summary>The scanner one mineral short of a hero's level-up; the first scan finds minerals.</summary>
internal sealed class GoalInReachSample : IScreenSample
{
    public string Key => "scanner_goals";

    public async Task Open()
    {
        await Enter(minerals: Tables.HeroLevelUpTable.Values.Min(level => level.mineral) - 1, others: 14);
        RiggedScans.Rig(ScanKind.Minerals);
    }

    public static Task Enter(long minerals, long others)
    {
        CollectionSample.Visited(CONTENT_BASE_TYPE.LAB_RENEGADES);
        CollectionSample.Visited(CONTENT_BASE_TYPE.FABRICATOR);

        return RiggedScans.EnterScanner(server =>
        {
            var user = server.User;
            user.minerals = minerals;
            (user.dnas, user.skill_books, user.special_pieces, user.equip_boxes) = (others, others, others, others);
        });
    }
}

internal sealed class GoalSummarySample : IScreenSample
{
    public string Key => Piece_VisualizingResource.Key;

    public async Task Open()
    {
        CUserInfo.Instance.SetMiniGameTicketCount(2);
        await GoalInReachSample.Enter(minerals: 5000, others: 250);
        CScanUIPresenter.Find()!.View.VisualizationController.OnClickInfoPopup();
    }
}
