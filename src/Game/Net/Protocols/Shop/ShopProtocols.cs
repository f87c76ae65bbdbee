using Kav.MockServer;

namespace Kav;

/// <summary>Buys one of the shop's offers. The sender books what was paid and what was bought.</summary>
[CKavProtocol(CProtocolConstants.CMD_PURCHASE_PRODUCT, typeof(CPurchaseProductProtocolResponse))]
public sealed class CPurchaseProductProtocol : CProtocolBase<CPurchaseProductProtocolParameter, CPurchaseProductProtocolResponse>
{
    protected override CPurchaseProductProtocolResponse ReceiveMock(MockCommonServer server, CPurchaseProductProtocolParameter request)
    {
        var product = Tables.ProductTable12[request.pid] ?? throw new NotFoundProductException();
        server.Pay(new MockChangedResource(product.payment_type, product.payment_qty));
        server.Grant(new MockChangedResource(product.purchase_type, product.purchase_qty));

        return new()
        {
            purchase_type = (int)product.purchase_type,
            purchase_qty = product.purchase_qty,
            payment_type = (int)product.payment_type,
            payment_qty = product.payment_qty,
            fuels_charge_remaintime = server.GetFuelsChargeRemainTime(),
        };
    }
}

public sealed class CPurchaseProductProtocolParameter : ProtocolParameterBase<CPurchaseProductProtocolResponse>
{
    public int pid;
}

public sealed class CPurchaseProductProtocolResponse : IProtocolResponse
{
    public int purchase_type;
    public int purchase_qty;
    public int payment_type;
    public int payment_qty;
    public int fuels_charge_remaintime;
}

/// <summary>Lists what a device's store sells for money.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_PRODUCT_LIST, typeof(CGetProductListProtocolResponse))]
public sealed class CGetProductListProtocol : CProtocolBase<CGetProductListProtocolParameter, CGetProductListProtocolResponse>
{
    protected override CGetProductListProtocolResponse ReceiveMock(MockCommonServer server, CGetProductListProtocolParameter request) =>
        new() { product_list = [.. Tables.ProductIAPTable.Values.Select(Describe((ROUTING_OS_TYPE)request.os_type))] };

    private static Func<ProductIAPTableData, ProductDetailPacket> Describe(ROUTING_OS_TYPE store)
    {
        if (store is not (ROUTING_OS_TYPE.IOS or ROUTING_OS_TYPE.AOS))
            throw new NotFoundProductException();

        return row => new()
        {
            product_id = row.product_id,
            product_key = store == ROUTING_OS_TYPE.IOS ? row.product_key_ios : row.product_key_android,
            name = row.name,
            description = row.description,
            pre_money = row.pre_money,
            money = row.money,
            more_rate = row.more_rate,
            purchase_type = row.purchase_type,
            purchase_qty = row.purchase_qty,
        };
    }
}

public sealed class CGetProductListProtocolParameter : ProtocolParameterBase<CGetProductListProtocolResponse>
{
    public int os_type;
}

public sealed class CGetProductListProtocolResponse : IProtocolResponse
{
    public ProductDetailPacket[] product_list = [];
}
