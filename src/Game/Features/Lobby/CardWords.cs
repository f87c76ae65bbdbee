namespace Kav.Features.Lobby;

/// <summary>What stands on a card, and what Dwindle has to say about it.</summary>
internal static class CardWords
{
    public static string Name(ContentType content) => Words.Of(Key("LOBBY_CARD", content));

    public static string Note(ContentType content) =>
        Panel_LobbyNew.IsBuilt(content) ? LobbyDoors.Current.Find(content)?.Note ?? "" : Words.Of(Key("LOBBY_WORKS", content));

    public static string Remark(ContentType content) => LobbyDoors.Current.Find(content)?.Remark ?? Words.Of(Key("LOBBY_SAY", content));

    /// <summary>Why a card that is not built stays shut.</summary>
    public static string Excuse(ContentType content) => Words.Of(Key("LOBBY_EXCUSE", content));

    /// <summary>What opens it, in two or three words.</summary>
    public static string Condition(ContentType content)
    {
        var rule = Tables.ContentOpenTable.FindByContentType(ContentManager.Instance.contentTypeToContentOpenType(content));

        return rule?.condition switch
        {
            _ when rule is null || ContentManager.Instance.IsOpenedContent(rule.type) => "",
            CONTENT_OPEN_CONDITION.STAGE_CLEAR =>
                Words.Of("LOBBY_LOCK_STAGE", Tables.CampaignStageTable13[rule.condition_value]?.title3),
            CONTENT_OPEN_CONDITION.CONTENT_ENTER =>
                Words.Of("LOBBY_LOCK_VISIT", Tables.ContentGuideTable.FindByContentType((CONTENT_BASE_TYPE)rule.condition_value)?.title),
            _ => "",
        };
    }

    private static string Key(string family, ContentType content) => $"{family}_{content.ToString().ToUpperInvariant()}";
}
