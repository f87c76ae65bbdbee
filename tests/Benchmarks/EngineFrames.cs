using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Templates;
using Engine.Ui;

namespace Benchmarks;

public class EmptyFrame() : FrameBenchmark("empty_frame")
{
    protected override void Build()
    {
    }
}

/// <summary>1,000 cells of panel, icon and number, all on the screen; every icon pulses, and 50 numbers change in each frame.</summary>
public class LiveUiFrame() : FrameBenchmark("ui_3000_elements_frame")
{
    private const int Cells = 1000;
    private const int Changing = 50;

    private List<Label> _numbers = [];

    protected override void Build()
    {
        TemplateLibrary.Current.Define("cells", """
            <trs grid="40">
              <stm_Cell size="48 43" bg="panel/well">
                <sp src="icon/mineral" size="24" idle="pulse 1"/><txt at="fill" font="bold 14" text="100"/>
              </stm_Cell>
            </trs>
            """);

        var page = Template.Instantiate("cells", Canvas.Create("Screen").Object);
        Template.Repeat(page.Children[0], Enumerable.Range(0, Cells), static (_, _) => { });
        _numbers = page.AllInChildren<Label>();
    }

    protected override void Drive()
    {
        for (var index = 0; index < Changing; index++)
            _numbers[(int)((Time.Frame * Changing + index) % Cells)].SetNumber(100 + Time.Frame % 900);
    }
}

public class ScrolledListFrame() : FrameBenchmark("list_100000_rows_frame")
{
    private const int Rows = 100_000;
    private const int UnitsPerFrame = 173;

    private RecyclingList _list = null!;

    protected override void Build()
    {
        TemplateLibrary.Current.Define("rows", """
            <svl col="8">
              <stm_Row size="- 64" bg="panel/well" row="16" pad="16 0"><sp src="icon/mineral" size="48"/><txt_Number style="num"/></stm_Row>
            </svl>
            """);

        _list = Template.Instantiate<RecyclingList>("rows", Canvas.Create("Screen").Object);
        _list.Bind<Row>(static row => row.txt_Number.SetNumber(row.Index, "N0"));
        _list.Reset(Rows);
    }

    protected override void Drive() => _list.Offset = (_list.Offset + UnitsPerFrame) % _list.Range;

    private sealed class Row : ListCell
    {
        public Label txt_Number = null!;
    }
}

public class FiguresFrame() : FrameBenchmark("figures_30_frame")
{
    private const int Figures = 30;
    private const int InRow = 6;

    protected override void Build()
    {
        var camera = new SceneObject("Camera") { Position = new Vector3(0, 8, -12) };
        camera.LookAt(new Vector3(0, 1, 4));
        camera.Add<Camera>();
        var models = AssetStore.Current.Catalogue.OfType(nameof(FigureModel)).ToList();

        for (var index = 0; index < Figures; index++)
        {
            var figure = Figure.Create(models[index % models.Count].Address);
            figure.Object.Position = new Vector3(index % InRow - InRow / 2, 0, index / InRow) * 2;
            figure.Play("run");
        }
    }
}
