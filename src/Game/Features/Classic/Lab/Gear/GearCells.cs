namespace Kav.Features.Classic.Lab;

/// <summary>The cells of a list of gear. A full hold takes too long to make in one frame, so what lies out of sight follows.</summary>
/// <param name="item">The item template of the list.</param>
public sealed class GearCells(SceneObject item)
{
    private const int AtOnce = 40;
    private const int PerFrame = 8;

    /// <summary>How many cells earlier lists have left to be used again.</summary>
    private int _made;

    /// <summary>The cells that the last list has so far, in its order.</summary>
    public List<CHeroGearCellPresenter> Shown { get; private set; } = [];

    /// <param name="setUp">Called for each gear when its cell is there, unless another list has come first.</param>
    public void Show(List<CUserHeroGearVO> gears, Action<CHeroGearCellPresenter, CUserHeroGearVO> setUp) =>
        Fill(Shown = [], gears, setUp).Forget();

    private async Task Fill(
        List<CHeroGearCellPresenter> cells, List<CUserHeroGearVO> gears, Action<CHeroGearCellPresenter, CUserHeroGearVO> setUp)
    {
        Extend(Math.Max(_made, AtOnce));

        while (cells.Count < gears.Count)
        {
            await item.NextFrame();

            if (cells != Shown)
                return;

            if (item.Parent!.ActiveInHierarchy)
                Extend(cells.Count + PerFrame);
        }

        void Extend(int count)
        {
            foreach (var cell in item.ShowCells<CHeroGearCellPresenter>(Math.Min(count, gears.Count))[cells.Count..])
            {
                setUp(cell, gears[cells.Count]);
                cells.Add(cell);
            }

            _made = Math.Max(_made, cells.Count);
        }
    }
}
