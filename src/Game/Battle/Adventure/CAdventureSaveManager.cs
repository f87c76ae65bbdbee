using System.Text.Json;
using Kav.Framework.Json;
using Kav.Kept;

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

    /// <summary>The campaign's stage whose adventure waits for its player. Null if none does, or while the server's save is not here.</summary>
    public CampaignStage13Data? WaitingStage =>
        CUserInfo.Instance.HasBattlePlayData && GetSaveData(AdventureSaveData_Minimap.Key, out AdventureSaveData_Minimap map)
            ? Tables.CampaignStageTable13[map.mainStageId]
            : null;

    /// <summary>What the server has yet to hear of the adventure: its latest save, or its end.</summary>
    private static IProtocolParameter? Unsent => KeptRequests.Current.Waiting
        .FirstOrDefault(request => request is CBattlePlaySaveProtocolParameter or CBattlePlayResetProtocolParameter);

    private static CBattlePlayLoadProtocolResponse? UnsentSave =>
        Unsent is CBattlePlaySaveProtocolParameter save ? new() { save_data = save.save_data } : null;

    public void AddSaveData<T>(string key, T record) => m_SaveDataSet[key] = GameJson.Serialize(record);

    public bool GetSaveData<T>(string key, out T? record) => TryRead(m_SaveDataSet, key, out record);

    public void RemoveSaveData(string key) => m_SaveDataSet.Remove(key);

    /// <summary>Sends the save. False if the server did not take it, of which the caller tells.</summary>
    public async Task<bool> SendSaveProtocol()
    {
        var request = MakeSave();
        var reply = await CGameNetwork.Instance.SendForCode(request, SenderTells.Outages);

        IsUnreadable &= reply.has_error;

        if (!reply.has_error && reply.save_data != request.save_data)
            Log.Warning("SendSaveProtocol[CMD_SAVE_BATTLE_PLAY] 저장 값이 다릅니다.");

        return reply is { has_error: false, is_saved: true };
    }

    /// <summary>The request that has the server keep the adventure as it stands.</summary>
    public CBattlePlaySaveProtocolParameter MakeSave() =>
        new() { save_data = NetFunction.Compress(JsonSerializer.Serialize(m_SaveDataSet, Indented)) };

    /// <summary>Fetches the waiting adventure ahead of time. Should that fail, <see cref="Fetch"/> does it when it is needed.</summary>
    public async Task SendLoadProtocol() =>
        Take(UnsentSave ?? await CGameNetwork.Instance.SendUnasked(new CBattlePlayLoadProtocolParameter()));

    /// <summary>Lets the adventure wait or be over as it was left here, whatever the server still holds.</summary>
    public void TakeUpUnsent()
    {
        if (Unsent is { } change)
            CUserInfo.Instance.HasBattlePlayData = change is CBattlePlaySaveProtocolParameter;
    }

    /// <summary>Lets the adventure wait or be over as another computer has left it.</summary>
    public void TakeUp(CBattlePlayLoadProtocolResponse held)
    {
        CUserInfo.Instance.HasBattlePlayData = held.save_data.Length > 0;
        Take(held);
    }

    /// <summary>Makes sure that the waiting adventure is here. False if it cannot be had; then the player has been told.</summary>
    public async Task<bool> Fetch()
    {
        using var busy = EventSystemScope.Lock();

        return IsLoaded || IsUnreadable || Take(UnsentSave ?? await CGameNetwork.Instance.Send(new CBattlePlayLoadProtocolParameter()));
    }

    /// <summary>Forgets an adventure that is over. A server that cannot be told now hears of it later.</summary>
    public async Task SendEnd()
    {
        using var busy = EventSystemScope.Lock();
        await CGameNetwork.Instance.SendUnasked(new CBattlePlayResetProtocolParameter());
        CUserInfo.Instance.HasBattlePlayData = false;
        Replace(null);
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

    private bool Take(CBattlePlayLoadProtocolResponse? reply)
    {
        if (reply is { save_data: { Length: > 0 } text })
        {
            var entries = Unpack(text);

            Replace(entries);
            IsUnreadable = entries is null;
        }
        else
        {
            CLogger.LogWarning("SendLoadProtocol[CMD_LOAD_BATTLE_PLAY] 저장 값이 없습니다.");

            // What was fetched before may be out of date: another computer can have played on.
            if (reply is null)
                Replace(null);
        }

        return reply is not null;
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
