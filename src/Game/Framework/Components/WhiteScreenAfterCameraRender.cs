using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>While it is switched on, all that its camera shows is white. The UI is still drawn over that.</summary>
public sealed class WhiteScreenAfterCameraRender : Component
{
    private SceneObject? _sheet;

    protected override void OnEnabled()
    {
        _sheet = Canvas.Create("White Screen", FlatVisual.CanvasLayer).Object;
        _sheet.MoveToScene(Object.Scene);
        _sheet.Add<Image>().Show(Theme.PlainPicture);
    }

    protected override void OnLateUpdate() => _sheet!.SetActive(Camera.Main is { } main && main.Object == Object);

    protected override void OnDisabled() => _sheet!.Destroy();
}
