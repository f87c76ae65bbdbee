using Engine.Loop;
using Engine.Templates;
using Kav.Data;

namespace ContentBuilder.Templates;

/// <summary>Every template can be made: its attributes, pictures, styles, strings and states exist, and its views find their children.</summary>
public sealed class TemplateCheck : IContentCheck
{
    public void Check(CheckContext context)
    {
        using var loop = new GameLoop();
        Tables.LoadPackaged();

        foreach (var problem in TemplateAudit.Run())
            context.Report(problem.File, problem.Row, problem.Reason);
    }
}
