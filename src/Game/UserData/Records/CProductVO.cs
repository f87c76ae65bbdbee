namespace Kav.UserData;

/// <summary>A product of the shop: what it gives and what it costs.</summary>
public sealed class CProductVO
{
    public long Idx;
    public string? Name;
    public int IconIndex;
    public CConstants.UserResourceType PurchaseType;
    public int PurchaseQty;
    public CConstants.UserResourceType PaymentType;
    public int PaymentQty;
    public bool IsHot;
}
