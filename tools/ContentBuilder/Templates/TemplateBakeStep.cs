using System.Xml.Linq;
using Engine.Templates;
using Kav.Ui.Framework;

namespace ContentBuilder.Templates;

/// <summary>Ships templates and kits as they are written, each under its path without the suffix: <c>ui/popup/popup_shop</c>.</summary>
/// <remarks>A root element may name <c>labels</c> and <c>aliases</c>, parted by blanks, and its <c>bundle</c>.</remarks>
public sealed class TemplateBakeStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content) => TemplateSources.Folders
        .SelectMany(folder => content.Files(folder, "*.xml"))
        .Select(file => new BakeJob(file.Path, [file], output => Bake(file, output)));

    private static void Bake(SourceFile file, BakeOutput output)
    {
        var root = file.ReadXml();

        output.AddText(
            TemplateSources.AddressOf(file.Path),
            file.Text,
            (string?)root.Attribute("bundle") ?? "templates",
            root.Name == "kit" ? TemplateLibrary.KitType : TemplateLibrary.TemplateType,
            Listed(root, "labels"),
            [.. Listed(root, "aliases"), .. TagAliases(root)]);
    }

    private static IEnumerable<string> TagAliases(XElement root) =>
        from attribute in new[] { TaggedTemplates.PopupAttribute, TaggedTemplates.PanelAttribute }
        from tag in Listed(root, attribute)
        select TaggedTemplates.AliasOf(attribute, tag);

    private static string[] Listed(XElement root, string attribute) =>
        ((string?)root.Attribute(attribute))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
}
