namespace Kav.Ui.Framework;

/// <summary>A row that bends up at both ends, or with a negative gap down.</summary>
public sealed class RoundedHorizontalLayoutGroup : RowLayout
{
    /// <summary>How much higher each child stands than its neighbour towards the middle.</summary>
    public float verticalGap { get; set => ChangeLayout(ref field, value); }

    protected override float Lift(int index, int count) => verticalGap * (Math.Abs(2 * index - (count - 1)) / 2);
}

/// <summary>Lays one rectangle over another, frame by frame.</summary>
public sealed class UiFlowTransform : Component
{
    public UiRect? flowTarget;
    public UiRect? rect;
    public bool isFlowPosition = true;
    public bool isIgnoreZ;
    public bool isFlowRotation;
    public bool isFlowSizeDelta = true;

    protected override void OnLateUpdate()
    {
        if (flowTarget == null || rect == null)
            return;

        if (isFlowSizeDelta)
            rect.Size = flowTarget.Size;

        if (isFlowRotation)
            rect.Object.Rotation = flowTarget.Object.Rotation;

        if (isFlowPosition)
            rect.Object.Position = flowTarget.Object.Position with { Z = (isIgnoreZ ? rect : flowTarget).Object.Position.Z };
    }
}

/// <summary>Scales an effect that was drawn for one size to the size that a rectangle has now.</summary>
public sealed class UIEffectScaler : Component
{
    public UiRect? referenceTransfrom;

    /// <summary>Unless it is set, the size that the rectangle has at first.</summary>
    public Vector2 referenceSize;

    public void UpdateScale()
    {
        if (referenceTransfrom == null)
            return;

        if (referenceSize == Vector2.Zero)
            referenceSize = referenceTransfrom.Size;

        if (referenceSize is { X: not 0, Y: not 0 })
            Object.LocalScale = new Vector3(referenceTransfrom.Size / referenceSize, Object.LocalScale.Z);
    }

    protected override void OnCreated() => referenceTransfrom?.Resized.Subscribe(_ => UpdateScale()).AddTo(this);

    protected override void OnEnabled() => UpdateScale();
}
