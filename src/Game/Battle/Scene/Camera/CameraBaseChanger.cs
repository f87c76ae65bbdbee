using Engine.Graphics;

namespace Kav.Battle.Scene;

/// <summary>While it is switched on, its own camera stands in for the battle's.</summary>
public sealed class CameraBaseChanger : Component
{
    protected override void OnEnabled() => ShowBattleCamera(false);

    protected override void OnDisabled() => ShowBattleCamera(true);

    private void ShowBattleCamera(bool shown)
    {
        if (Object.Get<Camera>() is { } own && BattleService<CameraManager>.Instance is { MainCamera: { } main } && main != own)
            main.Object.SetActive(shown);
    }
}
