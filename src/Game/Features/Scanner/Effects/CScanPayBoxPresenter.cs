using Engine.Animation;
using Kav.Features.Scanner.Reels;
using Kav.ScanRules;

namespace Kav.Features.Scanner.Effects;

/// <summary>The frame of one cell, in the colour of the symbol that may win there. It turns gold when the symbol has won.</summary>
public sealed class CScanPayBoxPresenter : Presenter<CScanPayBoxView>
{
    public Animator? ActiveBox { get; private set; }

    /// <summary>The jackpot has no box, nor has a symbol that pays nothing.</summary>
    public void SetBox(int resourceType)
    {
        if (resourceType == CScanConstans.ICON_JACKPOT_ID || View.Boxes.Show($"{resourceType}") is not { } box)
            return;

        ActiveBox = box;
        box.Play("appear", 0);
    }

    public void PayLineOff()
    {
        foreach (var box in View.Boxes.Made)
            box?.Object.SetActive(false);
    }

    public void PlayHit() => ActiveBox?.Play("loop", 0);

    public void PlayDelay(int delayNum) => ActiveBox?.Play(delayNum == 1 ? "delay_01" : "loop");

    public void PayLineDisAppearAnimation() => CScanPayLinePresenter.Dismiss(View.Boxes.Made);
}

/// <summary>A cell's frames, by the id of their symbol.</summary>
public sealed class CScanPayBoxView : View
{
    internal CellPictures Boxes => field ??= new("Boxes", Object);
}
