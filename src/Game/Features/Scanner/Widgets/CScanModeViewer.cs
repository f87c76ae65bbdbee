namespace Kav.Features.Scanner.Widgets;

/// <summary>Swaps one object for another during free scans. Either may be missing.</summary>
public sealed class CScanModeViewer : Component
{
    public SceneObject? NormalObject;
    public SceneObject? BonusObject;

    public void SetBonusMode() => Show(isBonus: true);

    public void SetNormalMode() => Show(isBonus: false);

    private void Show(bool isBonus)
    {
        NormalObject?.SetActive(!isBonus);
        BonusObject?.SetActive(isBonus);
    }
}
