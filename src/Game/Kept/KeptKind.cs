namespace Kav.Kept;

/// <summary>
/// A kind of request that reports something earned. It is kept until a server has booked it, and one class like this is all that a new
/// kind takes.
/// </summary>
public abstract class KeptKind<TRequest, TResponse, TState> : IKeptKind
    where TRequest : IProtocolParameter<TResponse>
    where TResponse : IProtocolResponse, new()
    where TState : IProtocolResponse, new()
{
    public Type RequestType => typeof(TRequest);

    /// <summary>Whether a player would miss it while it waits.</summary>
    public virtual bool IsGain => true;

    protected static CUserInfo User => CUserInfo.Instance;

    protected static CGameNetwork Network => CGameNetwork.Instance;

    /// <summary>What <see cref="Recall"/> gives where the server does not tell how things stand.</summary>
    protected static TResponse NoAnswer => new() { rsp_code = ResultCodes.Unanswered };

    /// <summary>What it is about: a later request about the same takes its place. Null if nothing would be lost with it.</summary>
    protected abstract string? SubjectOf(TRequest request);

    /// <summary>Asks after a login how things stand.</summary>
    protected abstract ProtocolParameterBase<TState> Question(TRequest request);

    /// <summary>How things stood when it was made, as far as <see cref="Recall"/> will want to know.</summary>
    /// <param name="earlier">The note of the request whose place it takes, if that one never had an answer.</param>
    protected abstract string? Note(TRequest request, string? earlier);

    /// <summary>
    /// Decides, from what the server says now, whether it has booked the request already: with the answer that it would have given then,
    /// or null if it has yet to hear of it.
    /// </summary>
    protected abstract Task<TResponse?> Recall(TRequest request, TState now, string? note);

    /// <summary>Whether the server has said no.</summary>
    protected virtual bool IsRefusal(TResponse reply) => reply.has_error;

    /// <summary>What it has brought, in the player's words. Null for nothing.</summary>
    protected abstract string? Tell(TRequest request, TResponse reply);

    string? IKeptKind.SubjectOf(IProtocolParameter request) => SubjectOf((TRequest)request);

    string? IKeptKind.Note(IProtocolParameter request, string? earlier) => Note((TRequest)request, earlier);

    async Task<IProtocolResponse?> IKeptKind.Recall(IProtocolParameter request, string? note)
    {
        var now = await Network.Peek(Question((TRequest)request));

        if (ResultCodes.IsOutage(now.rsp_code))
            return NoAnswer;

        // A server that refuses the question decides alone.
        return now.has_error ? null : await Recall((TRequest)request, now, note);
    }

    bool IKeptKind.IsRefusal(IProtocolResponse reply) => IsRefusal((TResponse)reply);

    string? IKeptKind.Tell(IProtocolParameter request, IProtocolResponse reply) => Tell((TRequest)request, (TResponse)reply);
}

/// <summary>A <see cref="KeptKind{TRequest, TResponse, TState}"/> to those who know neither type.</summary>
internal interface IKeptKind
{
    Type RequestType { get; }

    bool IsGain { get; }

    string? SubjectOf(IProtocolParameter request);

    string? Note(IProtocolParameter request, string? earlier);

    Task<IProtocolResponse?> Recall(IProtocolParameter request, string? note);

    bool IsRefusal(IProtocolResponse reply);

    string? Tell(IProtocolParameter request, IProtocolResponse reply);
}
