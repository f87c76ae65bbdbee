using System.Diagnostics;
using Engine.Templates;
using Ondrel;

namespace Soak.Assets;

/// <summary>Scrolls a screen-filling grid through all of its cells, a row and a half a frame.</summary>
public sealed class GridProof : IProof
{
    private const int Cells = 100_000;

    public string Name => "grid";

    public string Summary => "a grid of 100,000 cells shows every one of them; prints what its frames cost";

    public bool Run(string[] arguments)
    {
        using var loop = new GameLoop();
        var (seen, frames) = (new bool[Cells], new List<double>(Cells));

        TemplateLibrary.Current.Define("grid", """
            <svg is="GenericRecyclingGrid" at="fill" grid="12 8 8">
              <stm_Cell size="150 150"><sp_Icon at="fill" src="icon/fuel"/><txt_Count at="b"/></stm_Cell>
            </svg>
            """);

        var grid = Template.Instantiate<GenericRecyclingGrid>("grid", Canvas.Create("canvas").Object);
        grid.Init(new GenericRecyclingGridDelegate(() => new Cell(), cell => seen[((Cell)cell).Show()] = true));
        grid.Refresh(Cells);

        var allocated = GC.GetAllocatedBytesForCurrentThread();

        while (grid.Offset < grid.Range)
        {
            var start = Stopwatch.GetTimestamp();
            grid.Offset += 237;
            loop.Tick(Time.StepSeconds);
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        frames.Sort();
        Console.WriteLine(
            $"{frames.Count} frames: median {frames[frames.Count / 2]:0.000} ms, " +
            $"99 in 100 under {frames[frames.Count * 99 / 100]:0.000} ms, " +
            $"worst {frames[^1]:0.0} ms, {allocated / frames.Count} bytes each.");

        return !seen.Contains(false);
    }

    private sealed class Cell : BaseCellViewsHolder
    {
        private readonly Label txt_Count = null!;

        public int Show()
        {
            txt_Count.SetNumber(Index);
            return Index;
        }
    }
}
