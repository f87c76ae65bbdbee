using Kav.Features.Scanner.Effects;

namespace Kav.Features.Scanner.Reels;

/// <summary>One column of the scanner's window: for each row a symbol cell with a pay box behind it.</summary>
public sealed class CScanReelView : View
{
    private SceneObject[] m_IconPositions = [];

    /// <summary>The reel's number, from 0 at the left.</summary>
    [TemplateMember]
    public int ReelIndex { get; private set; }

    /// <summary>Sounds when it is shown: this reel has kept a win alive.</summary>
    public SceneObject? DelaySound { get; private set; }

    /// <summary>Fixed steps between two cells that go out without a symbol.</summary>
    public int MissReelIconOpenGap { get; private set; } = 1;

    public CScanSymbolAction[] SymbolActions { get; private set; } = [];

    public CScanPayBoxPresenter[] PayBox { get; private set; } = [];

    /// <summary>Joins each cell to the one before it on its line.</summary>
    public CScanPayLinePresenter[] PayLine { get; private set; } = [];

    public void InitUI()
    {
        PayBox = Fill<CScanPayBoxPresenter>("HitBox");
        PayLine = Fill<CScanPayLinePresenter>("PayLine");
        SymbolActions = Fill<CScanSymbolAction>("Area");
    }

    private T[] Fill<T>(string template) where T : class =>
        Array.ConvertAll(m_IconPositions, anchor => ScanTemplates.Make<T>(template, anchor));
}
