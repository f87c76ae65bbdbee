using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.Features.Lab.Rules;

/// <summary>What keeps a loot box from being opened.</summary>
public enum DISABLED_STATUS_TYPE
{
    NONE = 0,

    /// <summary>The box lets the player choose, and they have not yet.</summary>
    SELECT = 1,

    RESOURCES = 2,
}

/// <summary>How many loot boxes of one kind are to be opened, for which reward, and at what price.</summary>
public sealed class LootBoxOrder(CGetLootboxInfoProtocolResponse box, long owned)
{
    public const int MostAtOnce = 99;

    public LOOTBOX_TYPE Kind => (LOOTBOX_TYPE)box.lootbox_type;

    /// <summary>The boxes owned, as far as they can be opened at once.</summary>
    public int Most => (int)Math.Clamp(owned, 1, MostAtOnce);

    /// <summary>Stays between 1 and <see cref="Most"/>.</summary>
    public int Count { get; set => field = Math.Clamp(value, 1, Most); } = 1;

    public CLootboxRewardPacket? Choice { get; set; }

    /// <summary>What opening the box is paid in; null for one that opens for free.</summary>
    public USER_RESOURCE_TYPE_12? Currency => (USER_RESOURCE_TYPE_12?)box.consumer?.consumer_type;

    public long Price => (long)(box.consumer?.consumer_qty ?? 0) * Count;

    /// <summary>Only five currencies open boxes. A box that asks for any other stays closed.</summary>
    public static bool Accepts(USER_RESOURCE_TYPE_12 currency) => currency is Minerals or Fuels or SkillBooks or DNAs or GE;

    /// <summary>What the player has to pay with.</summary>
    public long FundsOf(CUserInfo user) => Currency is { } currency && Accepts(currency) ? user.GetUserResource(currency) : 0;

    public DISABLED_STATUS_TYPE StatusFor(CUserInfo user)
    {
        if (Kind == LOOTBOX_TYPE.SELECT && Choice is null)
            return DISABLED_STATUS_TYPE.SELECT;

        return FundsOf(user) < Price ? DISABLED_STATUS_TYPE.RESOURCES : DISABLED_STATUS_TYPE.NONE;
    }
}
