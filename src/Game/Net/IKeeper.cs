namespace Kav.Net;

/// <summary>Sees to it that nothing earned is lost on its way to a real server. The game has one such class, found by type.</summary>
public interface IKeeper
{
    /// <summary>Takes a request over the road, and gives the answer.</summary>
    Task<AjaxResponseResult> Send(IServerRoad road, IProtocol command, IProtocolParameter request);
}
