using Kav.MockServer;

namespace Kav.Net;

/// <summary>One numbered command of the game server.</summary>
public interface IProtocol
{
    int Cmd { get; }

    Type ParameterType { get; }

    Type ResponseType { get; }

    /// <summary>Sends without waiting. Null stands for an empty parameter.</summary>
    void Send(IProtocolParameter? parameter = null);

    /// <summary>Sends, and gives the one reply, refusals too, after the player's state has taken it in.</summary>
    Observable<IProtocolResponse> SendAsObservableOnce(IProtocolParameter? parameter = null);

    /// <inheritdoc cref="SendAsObservableOnce"/>
    /// <param name="ownWords">What the sender tells the player itself.</param>
    Task<IProtocolResponse> Exchange(IProtocolParameter? parameter, SenderTells ownWords);

    /// <summary>What the offline server says to a request.</summary>
    Task<IProtocolResponse> AnswerMock(MockCommonServer server, IProtocolParameter parameter);
}

/// <summary>Which failures of a request its sender deals with, so that the command layer stays silent about them.</summary>
public enum SenderTells
{
    Nothing,

    /// <summary>That the server has turned the request down.</summary>
    Refusals,

    /// <summary>Refusals, and that no answer came or the server was busy, which then does not end the session.</summary>
    Outages,

    /// <summary>Whatever it may be, or nothing of it: the player has not asked, and the session goes on.</summary>
    AllOrNothing,
}

/// <summary>Marks a command class, by which it is found at start-up.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class CKavProtocolAttribute(int cmd, Type responseType) : Attribute
{
    public int Cmd => cmd;

    public Type ResponseType => responseType;
}

/// <summary>What a request carries.</summary>
public interface IProtocolParameter;

/// <summary>A request that is answered with a <typeparamref name="TResponse"/>.</summary>
public interface IProtocolParameter<TResponse> : IProtocolParameter where TResponse : IProtocolResponse;

/// <summary>A request of a player who is logged in.</summary>
public abstract class ProtocolParameterBase : IProtocolParameter
{
    /// <summary>Filled in when it is sent.</summary>
    public long useridx;

    /// <summary>
    /// The sequence number of a request that has had no answer yet. Sent again, it keeps the number, so that the server does it only once.
    /// </summary>
    internal int? unansweredSeq;
}

/// <inheritdoc cref="ProtocolParameterBase"/>
public abstract class ProtocolParameterBase<TResponse> : ProtocolParameterBase, IProtocolParameter<TResponse>
    where TResponse : IProtocolResponse;

/// <summary>What every reply carries: how it went.</summary>
public abstract class IProtocolResponse
{
    public int rsp_code;
    public string rsp_msg = "";

    [System.Text.Json.Serialization.JsonIgnore]
    public bool has_error => rsp_code != ResultCodes.Success;

    /// <summary>Whether a successful reply holds what nobody can go on without. One that does not counts as unreadable.</summary>
    public virtual bool IsComplete() => true;
}
