namespace Kav.App;

/// <summary>A link from outside that opened the game.</summary>
public sealed record CAppLinkInfo(int Type, string Code)
{
    public const int APPLINK_TYPE_SHARE = 1;
    public const int APPLINK_TYPE_REQUEST = 2;
    public const int APPLINK_TYPE_FANPAGE = 3;

    public long UserIdx { get; init; }

    public override string ToString() => $"[AppLinkInfo] / type : {Type} / code : {Code} / useridx : {UserIdx}";
}
