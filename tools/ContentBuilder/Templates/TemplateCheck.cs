using Engine.Loop;
using Engine.Templates;

namespace ContentBuilder.Templates;

/// <summary>
/// Every template can be made: its attributes, pictures, styles, strings and states exist, and its views find their children.
/// </summary>
public sealed class TemplateCheck : IContentCheck
{
    public void Check(CheckContext context)
    {
        foreach (var problem in Problems(context.Content))
            context.Report(problem.File, problem.Row, problem.Reason);
    }

    public static List<TemplateProblem> Problems(ContentSources content)
    {
        using var loop = new GameLoop();
        var keys = content.Files("strings", "*.yaml").SelectMany(file => file.Yaml.Members).Select(text => text.Key).ToHashSet();
        return TemplateAudit.Run(keys.Contains);
    }
}
