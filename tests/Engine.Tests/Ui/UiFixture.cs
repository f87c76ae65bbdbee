using Engine.Hosting;

namespace Engine.Tests.Ui;

/// <summary>A clean engine with a canvas and a pilot.</summary>
public abstract class UiFixture : EngineTest
{
    private int _templates;

    protected UiFixture()
    {
        Pilot = new Pilot(Game) { Patience = 2 };
        Screen = Canvas.Create("Screen").Object;
    }

    protected Pilot Pilot { get; }

    protected SceneObject Screen { get; }

    /// <summary>Shows elements inside a root that fills the screen.</summary>
    protected SceneObject Show(string elements, string? key = null)
    {
        var address = $"test/{key ?? $"page{++_templates}"}";
        TemplateLibrary.Current.Define(address, $"<trs>{elements}</trs>");
        return Template.Instantiate(address, Screen);
    }

    protected T The<T>(string name) where T : class => Screen.FindByName<T>(name) ?? throw new KeyNotFoundException(name);

    /// <summary>Left, top, width and height as a template counts them: from the top left of the screen.</summary>
    protected string BoxOf(string name)
    {
        var box = The<UiRect>(name).CanvasBounds;
        return $"{box.Min.X + Canvas.Width / 2:0.#} {Canvas.Height / 2 - box.Max.Y:0.#} {box.Width:0.#} {box.Height:0.#}";
    }

    protected static List<T> Record<T>(Observable<T> stream)
    {
        var values = new List<T>();
        stream.Subscribe(values.Add);
        return values;
    }
}
