namespace ContentBuilder.Data.Text;

/// <summary>The guides and their pages, numbered like the places they explain.</summary>
internal static class GuideRows
{
    public static void Add(TableSet set)
    {
        foreach (var guide in set.Source("guides")["guides"].Members)
        {
            if (!Enum.TryParse<CONTENT_BASE_TYPE>(guide.Only("title", "pages").Key, ignoreCase: true, out var place))
                throw guide.Error($"There is no place '{guide.Key}'.");

            var id = (int)place;
            set.Add(guide, new ContentGuideTableData { id = id, type = place, title = guide["title"].Text(), detail_id = id });

            foreach (var (index, page) in guide["pages"].Items.Index())
                set.Add(page, new ContentGuideDetailTableData { detail_id = id, index = index + 1, desc = page.Text() });
        }
    }
}
