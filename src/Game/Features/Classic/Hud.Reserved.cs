using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Hud;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CUserResourcePresenter
{
    public void ForceEffectImmediate(long amount)
    {
        CRewardModel.Current.IsForceRewardEffect = true;
        _forcedCount?.Kill();

        if (StartEffect(amount))
            _forcedCount = this.Count(View.GetUserResourceTextToNumber(), amount, USER_RESOURCE_TWEEN_DURATION, Clock.Scaled, Write);
        else
            Write(amount);
    }

    private Tween? _forcedCount;
}
