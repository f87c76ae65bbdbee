namespace Kav.MockServer;

// Fuel comes back by the clock, and burning it is what raises the captain's level.
public sealed partial class MockCommonServer
{
    private const int TankIsFull = -1;
    private const int ExperienceShownAhead = 2000;

    // In UTC, so that summer time or a journey neither gives fuel nor holds it up.
    private double NowSeconds => (double)Now.UtcTicks / TimeSpan.TicksPerSecond;

    /// <summary>Credits the charges that are due, and answers the seconds until the next one, or -1 if the tank is full.</summary>
    public int GetFuelsChargeRemainTime()
    {
        CheckFuelsCharging();

        return User.fuels >= User.max_fuels
            ? TankIsFull
            : Math.Max(Config.fuels_charging_time - (int)(NowSeconds - User._fuels_last_charged_time), 0);
    }

    /// <summary>The fuel that the waiting level-up pays, and the new cap if it brings one; zeros if none waits.</summary>
    public (int Fuel, int MaxFuel) GetLevelUpReward()
    {
        if (!User.is_levelup || IsUserLevelUpRewardCollected(User.level))
            return default;

        var capacity = Tables.PlayerRankFuelTable.Require(User.rank).fuel_capacity;
        return (Tables.PlayerLvUpTable.Require(User.level).rewards, capacity > User.max_fuels ? capacity : 0);
    }

    public (int Fuel, int MaxFuel) CollectLevelUpReward()
    {
        var reward = GetLevelUpReward();
        User.is_levelup = false;

        if (reward == default)
            return reward;

        User.max_fuels = Math.Max(User.max_fuels, reward.MaxFuel);
        CheckFuelsCharging();
        Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, reward.Fuel));
        InsertUserLevelUpReward(User.level);
        return reward;
    }

    /// <summary>One call raises the level by one at most, so that each level's reward is seen; the rest counts at the next.</summary>
    public CExperiencePointPacket ObtainExp(long exp)
    {
        var user = User;
        var levels = Tables.PlayerLevelTable12;
        var isLevelUp = false;
        user.acc_exp += exp;

        if (levels[user.level + 1] is { } reached && user.acc_exp >= reached.acc_exp)
            (user.level, user.rank, user.is_levelup, isLevelUp) = (reached.level, reached.rank, true, true);

        if (levels[user.level + 1] is { } next)
        {
            (user.min_acc_exp, user.max_acc_exp) = (next.acc_exp - next.exp, next.acc_exp);
        }
        else
        {
            // At the top the gauge still moves, but never fills.
            user.min_acc_exp = levels.Require(user.level).acc_exp;
            var isNearlyFull = user.acc_exp + ExperienceShownAhead / 2 > 2 * user.min_acc_exp;
            user.max_acc_exp = isNearlyFull ? user.acc_exp + ExperienceShownAhead : 2 * user.min_acc_exp;
        }

        return new()
        {
            level = user.level,
            acc_exp = user.acc_exp,
            min_acc_exp = user.min_acc_exp,
            max_acc_exp = user.max_acc_exp,
            is_levelup = isLevelUp,
        };
    }

    private void CheckFuelsCharging()
    {
        var (user, now) = (User, NowSeconds);

        if (user._fuels_last_charged_time > 0 && user.fuels < user.max_fuels)
        {
            // One second early, so that a client whose countdown has just run out never asks in vain.
            var elapsed = (long)(now - user._fuels_last_charged_time) + 1;
            var (charges, rest) = Math.DivRem(elapsed, Config.fuels_charging_time);

            if (charges > 0)
            {
                user.fuels = Math.Min(user.fuels + Config.fuels_charge_once * charges, user.max_fuels);
                user._fuels_last_charged_time = now - rest;
            }
        }

        // A charge that began in the future means that the clock was set back.
        if (user.fuels >= user.max_fuels)
            user._fuels_last_charged_time = 0;
        else if (user._fuels_last_charged_time <= 0 || user._fuels_last_charged_time > now)
            user._fuels_last_charged_time = now;
    }
}
