using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Lab.Wizard;

// The command, and the cards that then arrive one after the other.
public abstract partial class EasyUpPiece
{
    private Lifetime? _dealing;

    protected ScrollView sv_EasyUp_ResultList = null!;

    /// <summary>Raises the selected actors to the target. Without success the wizard stays as it is, and the answer is null.</summary>
    /// <param name="done">What the last button does for a reply; with nothing to do it closes the box.</param>
    protected async Task<LevelUpResponse?> ApplyBulkLevelup(Func<LevelUpResponse, Action?> done)
    {
        using var busy = EventSystemScope.Lock();

        var before = _selected.ConvertAll(actor =>
            new SelectedActorInfo { index = actor.Index, level = actor.Level, before_stat = Roster.StatsOf(actor.Index) });

        if (await Roster.Raise(this, SelectedIndexes, TargetLevel) is not var (reply, raised))
            return null;

        // The box may have been given to another dialog meanwhile.
        if (!IsShown)
            return reply;

        LayOut(EASYUP_TYPE.RESULT);
        Describe(Words.Of("LAB_LEVELUPWIZARD_POPUP_DESC_STEP_3", Roster.Word));

        // The back key would close the box without any news.
        var news = m_PopupParent.popupInfo!.dismissed = done(reply);

        m_PopupParent.SetBtnAction([new(Words.Of("LAB_LEVELUPWIZARD_POPUP_BUTTON_CHECK"), news)]);

        // It stands where "Level up" did, and would skip the cards.
        m_PopupParent.list_BtnInfo[0].btn_Comp.IsBinding = true;
        OnLoadResult(_dealing = new Lifetime(this), raised, before).Forget();
        return reply;
    }

    /// <summary>The wait after each card.</summary>
    protected abstract Task AfterCard(ILifetime dealing);

    private async Task OnLoadResult(Lifetime dealing, long[] raised, List<SelectedActorInfo> before)
    {
        foreach (var (place, index) in raised.Index())
        {
            Template.Instantiate<GridItem_EasyResultCell>("ui/griditem/griditem_easyresultcell", sv_EasyUp_ResultList.Content.Object)
                .SetData(new Data_GridItemEasyResultCell { actor_type = Roster.Kind, actor_idx = index, selectedActorInfo = before });

            Sounds.PlayInRun("grow.level", place);
            await AfterCard(dealing);
        }
    }

    private void ClearResults()
    {
        _dealing?.Dispose();
        sv_EasyUp_ResultList.Content.Object.DestroyChildren();
    }
}
