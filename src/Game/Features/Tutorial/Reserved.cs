namespace Kav.Features.Tutorial;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class TutorialGuideLayer
{
    public Vector2 GetScreenPosFromMousePosition(Vector2 point) => Rect.ToLocal(point);
}
