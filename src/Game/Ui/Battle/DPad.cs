namespace Kav.Ui.Battle;

/// <summary>A round pad whose knob follows the pointer, with a ring that shows the time left.</summary>
public sealed class DPad : UiComponent
{
    /// <summary>The pad's radius.</summary>
    public float range = 150;

    /// <summary>Lets the knob leave the pad.</summary>
    public bool isRangeFree;

    private SceneObject root = null!;
    private UiRect pad = null!;
    private Image gageImage = null!;

    public float GageValue
    {
        get => gageImage.Amount;
        set => gageImage.Amount = value;
    }

    public void Show() => root.SetActive(true);

    /// <param name="centre">In canvas units.</param>
    public void Show(Vector2 centre)
    {
        Rect.AnchoredPosition += Rect.ToLocal(centre);
        Show();
    }

    public void Hide() => root.SetActive(false);

    public void SetPadZero() => pad.AnchoredPosition = Vector2.Zero;

    /// <summary>Moves the knob towards a point of the canvas, and answers its offset in radii.</summary>
    public Vector2 FeedInput(Vector2 pointer)
    {
        pad.AnchoredPosition = AdjustToStrictRange(Rect.ToLocal(pointer), out var offset);
        return offset;
    }

    /// <summary>Leans the knob to the rim, for a direction that was found some other way.</summary>
    public void Lean(Vector2 direction) => pad.AnchoredPosition = direction * range;

    public Vector2 AdjustToStrictRange(Vector2 localPosVec, out Vector2 resultNorm)
    {
        var place = isRangeFree || localPosVec.Length() <= range ? localPosVec : Vector2.Normalize(localPosVec) * range;
        resultNorm = place / range;
        return place;
    }

    protected override void OnCreated() => Hide();
}
