using Engine.Graphics;

namespace Kav.Battle.Scene;

// What lies behind the last fighter is a little soft, so that those who fight stand out.
public sealed partial class CameraManager
{
    /// <summary>Room behind the farthest fighter for its cape, its size and its next step, in metres.</summary>
    private const float SharpMargin = 3;

    private const float FocusSpeed = 3;

    private bool _isDistanceSoft = true;

    /// <summary>Switches the soft distance on or off.</summary>
    /// <returns>How it was, for whoever gives it back.</returns>
    public bool SetDOF(bool active)
    {
        var before = _isDistanceSoft;

        _isDistanceSoft = active;
        return before;
    }

    // Nobody may be soft even for a moment, so the view only takes its time when it draws nearer. A story looks through a camera of its
    // own, often at a lamp or a machine behind everybody.
    private void Focus(float step)
    {
        var isSoft = _isDistanceSoft && Camera.Main == MainCamera;
        var (look, view, farthest) = (StageLook.Current, MainCamera.View, 0f);

        foreach (var unit in BattleManager.Instance.EntityList)
        {
            if (unit.IsAlive)
                farthest = Math.Max(farthest, view.Project(unit.Position).Z);
        }

        var (present, wanted) = (Math.Min(look.SharpUntil, CameraView.Far), farthest + SharpMargin);
        look.SharpUntil = isSoft ? Math.Max(wanted, float.Lerp(present, wanted, Math.Min(step * FocusSpeed, 1))) : float.PositiveInfinity;
    }
}
