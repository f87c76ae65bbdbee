using Engine.Animation;
using Kav.Features.Scanner.Reels;

namespace Kav.Features.Scanner.Effects;

/// <summary>One cell's share of a drawn line: a ring or a bridge on the cell, and the beam that comes from the reel before.</summary>
public sealed class CScanPayLinePresenter : Presenter<CScanPayLineView>
{
    /// <summary>How many rows a line climbs or falls from one reel to the next.</summary>
    public enum LineName
    {
        LongUp = -2,
        Up,
        Middle,
        Down,
        LongDown,
    }

    public static Color GetTypeColor(int resourceType) => (USER_RESOURCE_TYPE_12)resourceType switch
    {
        USER_RESOURCE_TYPE_12.Minerals => Color.FromBytes(11, 255, 0),
        USER_RESOURCE_TYPE_12.Fuels => Color.FromBytes(0, 189, 255),
        USER_RESOURCE_TYPE_12.SkillBooks => Color.FromBytes(255, 240, 0),
        USER_RESOURCE_TYPE_12.EquipBoxes => Color.FromBytes(255, 95, 0),
        USER_RESOURCE_TYPE_12.SpecialPieces => Color.FromBytes(255, 46, 211),
        _ => Color.White,
    };

    /// <summary>Tints every picture of the object.</summary>
    public static void SetColor(SceneObject target, int resourceType) =>
        target.AllInChildren<Image>(includeInactive: true).ForEach(image => image.Color = GetTypeColor(resourceType));

    /// <summary>The outer reels have one kind of ring, the inner ones another.</summary>
    public void SetCircle(int reelIndex, int resourceType) => Show(View.m_CirCles[reelIndex is >= 1 and <= 3 ? 1 : 0], resourceType);

    public void SetBridge(int resourceType) => Show(View.m_Bridge, resourceType);

    public void SetLine(LineName step, int resourceType) => Show(View.m_Lines[step - LineName.LongUp], resourceType);

    public void PayLineOff()
    {
        foreach (var shape in View.Strokes.Made)
            shape?.Object.SetActive(false);
    }

    public void PayLineDisAppearAnimation() => Dismiss(View.Strokes.Made);

    internal static void Dismiss(IEnumerable<Animator?> shapes)
    {
        foreach (var shape in shapes)
        {
            if (shape?.Object.ActiveSelf == true)
                shape.Play("disappear");
        }
    }

    private void Show(string name, int resourceType)
    {
        if (View.Strokes.Show(name) is not { } shape)
            return;

        SetColor(shape.Object, resourceType);
        shape.Play("appear", 0);
    }
}

/// <summary>The strokes of which a cell's share of a line is made, and which of them is what.</summary>
public sealed class CScanPayLineView : View
{
    public string m_Bridge = "";
    public string[] m_CirCles = [];

    /// <summary>From the steepest climb to the steepest fall.</summary>
    public string[] m_Lines = [];

    internal CellPictures Strokes => field ??= new("Strokes", Object);
}
