using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Battle.Adventure;

/// <summary>Keeps adventures: the running one on the server, and the roads of past ones on this device.</summary>
public sealed partial class CAdventureSaveManager : CSingleton<CAdventureSaveManager>
{
    private static readonly JsonSerializerOptions Indented = new(GameJson.Options) { WriteIndented = true };

    private readonly Subject<bool> m_UpdateLoadedStatus = new();
    private Dictionary<string, string> m_SaveDataSet = [];

    /// <summary>Whether the server's save has been fetched in this run. Saving does not count.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Whether the server's save came back as something that cannot be unpacked.</summary>
    public bool IsUnreadable { get; private set; }

    public Observable<bool> NotifyLoadedStatus => m_UpdateLoadedStatus;

    public void AddSaveData<T>(string key, T record) => m_SaveDataSet[key] = GameJson.Serialize(record);

    public bool GetSaveData<T>(string key, out T? record) => TryRead(m_SaveDataSet, key, out record);

    public void RemoveSaveData(string key) => m_SaveDataSet.Remove(key);

    /// <summary>Sends the save. False if the server did not take it; the player has been told.</summary>
    public async Task<bool> SendSaveProtocol()
    {
        var text = NetFunction.Compress(JsonSerializer.Serialize(m_SaveDataSet, Indented));
        var reply = await CGameNetwork.Instance.Send(new CBattlePlaySaveProtocolParameter { save_data = text });

        IsUnreadable &= reply is null;

        if (reply is not null && reply.save_data != text)
            Log.Warning("SendSaveProtocol[CMD_SAVE_BATTLE_PLAY] 저장 값이 다릅니다.");

        return reply is { is_saved: true };
    }

    public async Task SendLoadProtocol()
    {
        if (await CGameNetwork.Instance.Send(new CBattlePlayLoadProtocolParameter()) is not { save_data: { Length: > 0 } text })
        {
            CLogger.LogWarning("SendLoadProtocol[CMD_LOAD_BATTLE_PLAY] 저장 값이 없습니다.");
            return;
        }

        var entries = Unpack(text);

        Replace(entries);
        IsUnreadable = entries is null;
    }

    /// <summary>Gives the running adventure up. False if the server still has it.</summary>
    public async Task<bool> SendResetProtocol()
    {
        using var busy = EventSystemScope.Lock();

        if (await CGameNetwork.Instance.Send(new CBattlePlayResetProtocolParameter()) is null)
            return false;

        Replace(null);
        return true;
    }

    private static Dictionary<string, string>? Unpack(string text)
    {
        var unpacked = "";

        try
        {
            unpacked = NetFunction.Decompress(text);
            return NetFunction.ToObject<Dictionary<string, string>>(unpacked);
        }
        catch (Exception fault) when (fault is FormatException or InvalidDataException or JsonException)
        {
            Log.Warning($"Load Adventure Failed decomp={unpacked} // {fault.Message}");
            return null;
        }
    }

    private static bool TryRead<T>(Dictionary<string, string> entries, string key, out T? record)
    {
        record = default;

        try
        {
            return entries.GetValueOrDefault(key) is { } json && (record = GameJson.Deserialize<T>(json)) is not null;
        }
        catch (JsonException fault)
        {
            Log.Warning(
                $"JsonConvert AdventureSaveManager GetSaveData failed KEY : {key}, Value : {entries.GetValueOrDefault(key)} // {fault.Message}");
            return false;
        }
    }

    private void Replace(Dictionary<string, string>? entries)
    {
        (m_SaveDataSet, IsLoaded, IsUnreadable) = (entries ?? [], entries is not null, false);
        m_UpdateLoadedStatus.OnNext(IsLoaded);
    }
}
