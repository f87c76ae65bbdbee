using System.Text.Json.Nodes;
using Kav.Framework.Json;
using Kav.MockServer;
using Kav.Net;

namespace TestServer;

// Accounts, tokens and commands, as a server that works does them.
public sealed partial class GameServer
{
    /// <summary>Each account has a save of its own, in which it is the first player.</summary>
    private const int UserIdx = 10001;

    private const int Guest = 99;
    private const int DaysUntilDeletion = 7;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("server-");
    private readonly List<Account> _accounts = [];

    /// <summary>Seconds of silence after which the client is asked for a heartbeat; 0 leaves that to the client.</summary>
    public int HeartbeatInterval { get; set; }

    /// <summary>Whether all accounts play on the loop's own offline server, so that a test can look into its save.</summary>
    public bool SharesOfflineSave { get; init; }

    /// <summary>Every pass code and token that has been handed out.</summary>
    public HashSet<string> Secrets { get; } = [];

    /// <summary>Makes an account, and answers its pass code.</summary>
    /// <param name="signIn">The token of the platform that it is linked with.</param>
    public string AddAccount(string userid, string signIn = "")
    {
        _accounts.Add(new(userid, NewSecret()) { SignIn = signIn });
        return _accounts[^1].Password;
    }

    /// <summary>From now on, commands are answered with 410 until the client has refreshed its token.</summary>
    public void ExpireTokens() => _accounts.ForEach(account => account.HasExpired = true);

    private static Reply Refusal(int code) => Reply.Envelope(null, code, "refused");

    private static Reply Identity(Account account) =>
        Reply.Envelope(new JsonObject { ["useridx"] = UserIdx, ["userid"] = account.UserId, ["password"] = account.Password });

    private static Reply WithTokens(Account account, Reply reply) => reply with
    {
        Headers = new() { ["X-KAV-Authentication"] = $"{account.AccessToken}", ["X-KAV-Refresh"] = $"{account.RefreshToken}" },
    };

    private void ForgetTokens() =>
        _accounts.ForEach(account => (account.AccessToken, account.RefreshToken) = (NewSecret(), NewSecret()));

    private string NewSecret()
    {
        var secret = $"secret-{Guid.NewGuid():N}";

        Secrets.Add(secret);
        return secret;
    }

    private Reply ByTheRules(Request request)
    {
        var named = _accounts.Find(account => account.UserId == request.Text("userid") && account.Password == request.Text("password"));

        return request.Path switch
        {
            "/routing" or "/api-server/routing" => Reply.Of($$"""{"err":0,"msg":"","zone":{{Zone.ToJsonString()}}}"""),
            "/auth/register" => Register(request.Text("platform_token")),
            "/auth/refresh" => Refresh(_accounts.Find(account => account.RefreshToken == request["Refresh"])),
            "/auth/before" or "/auth/login" or "/auth/reset" or "/auth/gdpr" when named is null => Refusal(721),
            "/auth/before" => Admit(named!, Reply.Envelope(new JsonObject
            {
                ["useridx"] = UserIdx,
                ["deleted_date"] = named!.DeletedAt,
                ["restricted_country"] = false,
                ["block_type"] = 0,
            })),
            "/auth/login" => LogIn(named!, request),
            "/auth/reset" => WithTokens(named!, Play(named!, 100142, request.Json)),
            "/auth/gdpr" => Reply.Envelope(new JsonObject
            {
                ["is_gdpr"] = (bool)request.Json["is_gdpr"]!,
                ["gdpr_agreement_date"] = $"{Time.UtcNow:yyyy-MM-dd HH:mm:ss}",
            }),
            "/command" => Command(request),
            _ => Reply.Of("{}"),
        };
    }

    private Reply Register(string token)
    {
        if (_accounts.Exists(account => account.SignIn == token))
            return Refusal(710);

        AddAccount($"guest{_accounts.Count + 1}", token);
        return Identity(_accounts[^1]);
    }

    private Reply Refresh(Account? account)
    {
        if (account is null)
            return Reply.Error(401);

        (account.AccessToken, account.HasExpired) = (NewSecret(), false);
        return Reply.Of("{}") with { Headers = new() { ["X-KAV-Authentication"] = account.AccessToken } };
    }

    private Reply Admit(Account account, Reply reply)
    {
        (account.AccessToken, account.RefreshToken, account.HasExpired) = (NewSecret(), NewSecret(), false);
        return WithTokens(account, reply);
    }

    private Reply LogIn(Account account, Request request)
    {
        account.Answered.Clear();
        (account.DeletedAt, account.Rules) = (null, null);

        return Admit(account, Play(account, 1, request.Json, record => record["heartbeat_interval"] = HeartbeatInterval));
    }

    private Reply Command(Request request)
    {
        var (cmd, seq, data) = ((int)request.Json["cmd"]!, (int)request.Json["seq"]!, request.Json["data"]!.AsObject());

        if (_accounts.Find(account => $"Bearer {account.AccessToken}" == request["Authorization"]) is not { } account)
            return Reply.Error(401);

        if (account.HasExpired)
            return Reply.Error(410);

        // A retry is answered from memory, or a lost answer would make the player pay twice.
        if (!account.Answered.TryGetValue(seq, out var reply))
            account.Answered[seq] = reply = cmd is >= 701 and <= 705 ? ChangeAccount(account, cmd, data) : Play(account, cmd, data);

        return reply;
    }

    private Reply ChangeAccount(Account account, int cmd, JsonObject data)
    {
        if (cmd == 705)
        {
            account.DeletedAt = $"{Time.UtcNow.AddDays(DaysUntilDeletion):yyyy-MM-dd HH:mm:ss}";
            return Reply.Envelope(new JsonObject { ["deleted_date"] = account.DeletedAt });
        }

        if ((string?)data["platform_token"] is not { Length: > 0 } token || (int)data["platform_type"]! == Guest)
            return Refusal(704);

        var owner = _accounts.Find(other => other.SignIn == token);

        switch (cmd)
        {
            case 702 or 704 when owner is null:
                return Refusal(711);

            case 702:
                return Reply.Envelope(new JsonObject { ["nickname"] = owner.UserId, ["level"] = 1 });

            case 704:
                return Identity(owner);

            case var _ when owner is not null:
                return Refusal(710);

            default:
                (account.SignIn, account.Password) = (token, NewSecret());
                return Identity(account);
        }
    }

    private Reply Play(Account account, int cmd, JsonObject data, Action<JsonObject>? amend = null)
    {
        var command = CGameNetwork.Instance.GetNetworkProtocol(cmd);
        var request = (IProtocolParameter)GameJson.Deserialize(data.ToJsonString(), command.ParameterType)!;

        account.Rules ??= SharesOfflineSave
            ? MockCommonServer.Instance
            : new(new(Path.Combine(_folder.FullName, $"{account.UserId}.kav")), Time.Source, Dice.Rules);

        var answer = command.AnswerMock(account.Rules, request).GetAwaiter().GetResult();
        var record = JsonNode.Parse(GameJson.Serialize(answer))!.AsObject();

        record.Remove("rsp_code");
        record.Remove("rsp_msg");
        amend?.Invoke(record);
        return Reply.Envelope(record, answer.rsp_code, answer.rsp_msg);
    }

    private sealed class Account(string userid, string password)
    {
        public readonly string UserId = userid;
        public readonly Dictionary<int, Reply> Answered = [];
        public string Password = password;
        public string SignIn = "";
        public string? AccessToken;
        public string? RefreshToken;
        public bool HasExpired;
        public string? DeletedAt;
        public MockCommonServer? Rules;
    }
}
