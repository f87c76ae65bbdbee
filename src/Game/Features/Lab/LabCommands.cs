using Kav.Battle.Adventure;
using Kav.Features.GrowthGoals;
using Kav.Sound;

namespace Kav.Features.Lab;

/// <summary>How the lab's buttons reach the server.</summary>
public static class LabCommands
{
    /// <summary>Asks the player to give up a saved adventure. True if one waits; the caller then stops.</summary>
    public static bool StopsForAdventure() => CAdventureSaveManager.Instance.ShowSaveNoticeForReset();

    /// <summary>Wraps the action of a button that changes something, so that it runs only while no saved adventure waits.</summary>
    public static Action Guarded(Action action) => () =>
    {
        if (!StopsForAdventure())
            action();
    };

    /// <summary>Sends like <see cref="Spend"/>, but only while no saved adventure waits.</summary>
    public static async Task<TResponse?> Buy<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse => StopsForAdventure() ? null : await sender.Spend(request);

    /// <summary>Sends a command that costs something, with the input locked. Null if it was not sent, or refused, or lost.</summary>
    public static async Task<TResponse?> Spend<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse
    {
        using var busy = EventSystemScope.Lock();
        return await sender.Send(request);
    }

    /// <summary>Tells of a higher scanner level, and asks for the prices of the draws, which rise with it.</summary>
    public static void TellOfScanner(int rate)
    {
        CLabUtils.UpdateScanLevelUp(rate);
        CGrowthGoalManager.Instance.InitFabricatorData().Forget();
    }

    /// <summary>Puts gear on or takes it off, with the input locked. False if that was refused or lost.</summary>
    public static async Task<bool> ChangeGear(this ILifetime sender, CApplyMountHeroGearProtocolParameter request)
    {
        using var busy = EventSystemScope.Lock();

        if (await sender.Send(request) is null)
            return false;

        Sounds.Play(request.is_mount ? "grow.equip" : "grow.unequip");
        return true;
    }

    /// <summary>Puts the best spare gear on a hero, or says that there is none. Answers the indexes of what was put on.</summary>
    public static async Task<long[]> EquipBest(this ILifetime sender, long heroIdx)
    {
        long[] chosen = [.. AutoEquip.Choose(heroIdx).Select(gear => gear.HgearIdx)];

        if (chosen.Length > 0)
            return await sender.ChangeGear(new() { hero_idx = heroIdx, hgears_idx = chosen, is_mount = true, is_auto = true }) ? chosen : [];

        Refusal.Toast(Words.Of("LAB_AUTOEQUIP_NOTHING"));
        return [];
    }
}
