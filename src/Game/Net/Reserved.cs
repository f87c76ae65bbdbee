namespace Kav.Net;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CGameNetwork
{
    public async Task<AjaxResponseResult> RefreshTokenAndCommand(int cmd, IProtocolParameter param, Type responseType)
    {
        await RefreshTokenOnly();
        return await Command(cmd, param, responseType);
    }

    public static long GetCurrentUnixTimestampMillis() => Time.Source.GetUtcNow().ToUnixTimeMilliseconds();
}
