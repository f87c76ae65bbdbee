using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Looks;

/// <summary>The red area on the ground that fills up until a blow falls on it.</summary>
internal sealed class WarningShape
{
    private SkillIndicatorUINew? _shape;
    private float _seconds;
    private float _shownFor;

    public void Show(float seconds, HitEventInfo area, Vector3 origin, Vector3 direction)
    {
        Hide();
        (_seconds, _shownFor) = (seconds, 0);
        _shape = SkillIndicatorFactory.Instance.Get(isTransparentLayer: false);
        _shape.NewApply(area, origin, direction);
        _shape.FillAmount = 0;
    }

    /// <summary>One unpaused step of its owner.</summary>
    public void Advance()
    {
        if (_shownFor >= _seconds)
            Hide();
        else if (_shape != null)
            _shape.FillAmount = MathF.Min((_shownFor += Time.StepSeconds) / _seconds, 1);
    }

    public void SetVisible(bool visible)
    {
        if (_shape != null)
            _shape.Visible = visible;
    }

    public void Hide()
    {
        if (_shape != null)
            SkillIndicatorFactory.Instance.Return(_shape);

        _shape = null;
    }
}
