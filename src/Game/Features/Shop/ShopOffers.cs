namespace Kav.Features.Shop;

/// <summary>What the shop sells, and the buying itself. It knows no screen.</summary>
public static class ShopOffers
{
    private const float MostOfPurse = 0.5f;

    /// <summary>The dearest first.</summary>
    public static IEnumerable<ProductTable12Data> Products => Tables.ProductTable12.Values.OrderByDescending(row => row.payment_qty);

    /// <summary>A price in money is not the player's state to judge.</summary>
    public static bool CanPay(ProductTable12Data product) =>
        product.payment_type == USER_RESOURCE_TYPE_12.Credit
        || CUserInfo.Instance.CheckEnoughUserResource(product.payment_type, product.payment_qty);

    /// <summary>The share of the player's purse that the price would take, if that is most of it; null for any other price.</summary>
    public static float? DearShare(ProductTable12Data product)
    {
        var purse = CUserInfo.Instance.GetUserResource(product.payment_type);
        var share = purse > 0 ? (float)product.payment_qty / purse : 0;

        return share is > MostOfPurse and <= 1 ? share : null;
    }

    /// <summary>
    /// Buys, and books the price; the goods are for the caller to hand over. Null if it was refused or lost; then the player has been told.
    /// </summary>
    public static async Task<CPurchaseProductProtocolResponse?> Buy(ProductTable12Data product)
    {
        if (await CGameNetwork.Instance.Send(new CPurchaseProductProtocolParameter { pid = product.idx }) is not { } receipt)
            return null;

        var user = CUserInfo.Instance;

        user.FuelsChargingRemainTime(receipt.fuels_charge_remaintime);
        user.AddUserResource(receipt.payment_type, -receipt.payment_qty);

        if (CUserInfo.IsFuel(receipt.purchase_type))
            user.WaitingFuels += receipt.purchase_qty;

        return receipt;
    }
}
