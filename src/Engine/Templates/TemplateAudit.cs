using Engine.Ui;

namespace Engine.Templates;

/// <summary>Makes every template of the running loop without waking it, which binds every view, and lists all that is wrong.</summary>
public static class TemplateAudit
{
    public static List<TemplateProblem> Run(Func<string, bool> hasText)
    {
        var (library, problems) = (TemplateLibrary.Current, new List<TemplateProblem>());
        var before = (library.OnProblem, library.HasText);
        library.Forget();
        (library.OnProblem, library.HasText) = (problems.Add, hasText);
        _ = library.Kit;
        var bench = UiRect.Create("Audit").Object;

        foreach (var address in library.Addresses)
        {
            try
            {
                Template.Instantiate(address, bench, active: false).Destroy();
            }
            catch (TemplateException fault)
            {
                problems.Add(new TemplateProblem(TemplateSources.PathOf(address), 1, fault.Message));
            }
        }

        bench.Destroy();
        (library.OnProblem, library.HasText) = before;
        return problems;
    }
}
