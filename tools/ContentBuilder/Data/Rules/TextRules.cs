using Kav.Assets.Data;

namespace ContentBuilder.Data.Rules;

/// <summary>Letters, gifts, guides, locks and comics that point to things that exist.</summary>
internal sealed class TextRules : TableRules
{
    private const string DefaultNickname = "SERVER_DEFAULT_NICKNAME";

    protected override void Check()
    {
        foreach (var text in Rows<ClientStringTableData>())
        {
            Require(text.value.Count('{') == text.value.Count('}'), text, $"A placeholder of {text.key} lacks a brace.");
            Require(text.key != DefaultNickname || text.value.Length <= Limits.LongestName,
                text, $"A captain's name has at most {Limits.LongestName} letters, as in the save.");
        }

        RequireCounting(Rows<CutInstallPrologueData>(), picture => picture.index, "The prologue's pictures");

        foreach (var content in Rows<ContentOpenTableData>())
        {
            var key = content.condition_value;

            if (content.condition == CONTENT_OPEN_CONDITION.STAGE_CLEAR)
                RequireRow(content, "campaign_stage_1.3", key);

            if (content.condition == CONTENT_OPEN_CONDITION.CONTENT_ENTER)
                Require(Enum.IsDefined((CONTENT_BASE_TYPE)key), content, $"There is no place {key}.");
        }

        foreach (var guide in Rows<ContentGuideTableData>().Where(guide => guide.detail_id != 0))
            RequireRow(guide, "content_guide_detail", $"{guide.detail_id}_1");

        foreach (var page in Rows<ContentGuideDetailTableData>())
        {
            var pictures = Assets.TryLoad<ContentGuideData>($"Assets/AddressableResources/ContentGuide/{page.detail_id}.asset");
            Require(pictures?.TryGetGuideSprite(page.index) is not null,
                page, "The game shows no page without a picture: draw it in art/paintings/guides.yaml and name it in records/guides.yaml.");
        }

        foreach (var comic in Rows<CutEventTable13Data>("cut_event_1.3"))
        {
            var isMinigame = Rows<CutEventTable13Data>("cut_event_minigame").Any(game => game.event_id == comic.event_id);
            RequireRow(comic, isMinigame ? "cut_event_integration_minigame" : "cut_event_integration_1.3", $"{comic.event_id}_1");
        }

        CheckGifts();
    }

    private void CheckGifts()
    {
        var gifts = Rows<MailboxItemTableData>();

        foreach (var letter in Rows<MailboxTableData>().Where(letter => gifts.Any(gift => gift.mail_id == letter.id)))
        {
            Require(int.TryParse(letter.send_date, out var sent) && int.TryParse(letter.item_expire_date, out var last) && last > sent,
                letter, "A letter with gifts needs a last day after its first, or it gives nothing.");
        }

        foreach (var gift in gifts)
            RequireReward(gift, gift.reward_type, gift.reward_id, gift.reward_qty);

        foreach (var gift in Rows<AttendanceRewardTableData>())
            RequireReward(gift, gift.reward_type, gift.reward_id, gift.reward_qty);
    }
}
