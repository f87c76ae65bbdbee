namespace Kav.Ui.Framework;

/// <summary>Scales its element with the canvas's height: for scenery that is painted as high as the core and has width to spare.</summary>
public sealed class TallScenery : UiComponent
{
    protected override void OnCreated() =>
        Canvas.Shapes.Subscribe(shape => Object.LocalScale = new Vector3(new Vector2(shape.Height / Canvas.Core.Height), 1)).AddTo(this);
}
