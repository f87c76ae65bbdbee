using Kav.Features.Draws.Rules;

namespace Kav.Features.Draws;

// A draw whose show was cut short by the end of the game, and which is revealed at the next visit.
public sealed partial class Fabricator
{
    private async Task<bool> ShowUnseenDraw()
    {
        if (UnseenDraw.Take() is not { } unseen)
            return false;

        await CSceneModel.Current.Switching.For(this);
        await this.Until(() => !EventSystemManager.IsLock && !Ui.HasOpenPopups);

        if (!IsIdle)
            return false;

        SetIdle(toggleActions.Last(choice => choice.Draw == unseen.draw).Tab, unseen.draw);
        uiMachine.Object.SetActive(false);
        Ui.HideMainHUD();
        SetResult();
        await RunDraw(() =>
        {
            _records = unseen.results;
            return Task.FromResult(true);
        });
        return true;
    }
}
