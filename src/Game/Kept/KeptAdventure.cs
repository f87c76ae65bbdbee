using System.Security.Cryptography;
using System.Text;
using Kav.Battle.Adventure;

namespace Kav.Kept;

/// <summary>
/// A change to the adventure that the server holds for the player. Another computer may have gone on with it, or begun a new one, so a
/// late change only follows on a state that this computer knows.
/// </summary>
internal abstract class KeptAdventure<TRequest, TResponse> : KeptKind<TRequest, TResponse, CBattlePlayLoadProtocolResponse>
    where TRequest : IProtocolParameter<TResponse>
    where TResponse : IProtocolResponse, new()
{
    /// <summary>A number that grows with each adventure finished anew.</summary>
    private static string Finished => $"{User.UserClearedStages.Where(stage => Tables.CampaignAdvStageTable13.IsAdventure(stage.StageId))
        .Sum(stage => 1 + stage.ClearedMissions.Length)}";

    protected override string SubjectOf(TRequest request) => "adventure";

    /// <summary>The save that the server holds once it has booked the request; empty for none.</summary>
    protected abstract string SaveAfter(TRequest request);

    protected abstract TResponse Booked(TRequest request);

    /// <summary>
    /// How many adventures have been finished, and then all saves that the server may hold: the last that it was known to, and what it has
    /// been sent since without an answer.
    /// </summary>
    protected override string? Note(TRequest request, string? earlier)
    {
        var saves = earlier?.Split(' ')[1..] ?? (User.BattlePlayData is { } held ? [MarkOf(held)] : null);

        return saves is null ? null : string.Join(' ', [Finished, .. saves, MarkOf(SaveAfter(request))]);
    }

    protected override ProtocolParameterBase<CBattlePlayLoadProtocolResponse> Question(TRequest request) =>
        new CBattlePlayLoadProtocolParameter();

    protected override async Task<TResponse?> Recall(TRequest request, CBattlePlayLoadProtocolResponse now, string? note)
    {
        if (now.save_data == SaveAfter(request))
            return Booked(request);

        // Older versions have noted nothing.
        var isDue = note?.Split(' ') is not [var finished, .. var saves]
            || (saves.Contains(MarkOf(now.save_data)) && (now.save_data.Length > 0 || finished == Finished));

        if (isDue)
            return null;

        CAdventureSaveManager.Instance.TakeUp(now);
        return new() { rsp_code = ResultCodes.Outdated };
    }

    private static string MarkOf(string save) =>
        save.Length == 0 ? "none" : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(save)).AsSpan(0, 8));
}

/// <summary>Where a won leg has led.</summary>
internal sealed class KeptAdventureSave : KeptAdventure<CBattlePlaySaveProtocolParameter, CBattlePlaySaveProtocolResponse>
{
    protected override string SaveAfter(CBattlePlaySaveProtocolParameter request) => request.save_data;

    protected override CBattlePlaySaveProtocolResponse Booked(CBattlePlaySaveProtocolParameter request) =>
        new() { is_saved = true, save_data = request.save_data };

    protected override string? Tell(CBattlePlaySaveProtocolParameter request, CBattlePlaySaveProtocolResponse reply) =>
        reply.is_saved ? Words.Of("LATE_REPORT_ADVENTURE") : null;
}

/// <summary>The end of an adventure, won or lost.</summary>
internal sealed class KeptAdventureEnd : KeptAdventure<CBattlePlayResetProtocolParameter, CBattlePlayResetProtocolResponse>
{
    public override bool IsGain => false;

    protected override string SaveAfter(CBattlePlayResetProtocolParameter request) => "";

    protected override CBattlePlayResetProtocolResponse Booked(CBattlePlayResetProtocolParameter request) => new();

    protected override string? Tell(CBattlePlayResetProtocolParameter request, CBattlePlayResetProtocolResponse reply) => null;
}
