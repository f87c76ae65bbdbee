using Engine.Animation;
using static Kav.Battle.Adventure.AdventurePath;

namespace Kav.Features.Adventure;

/// <summary>The way between two stops of a minimap.</summary>
public sealed class CMinimapPathPresent : Presenter<IMinimapPathView>
{
    public void SetStatus(PathStatus status, PathDirection direction)
    {
        var heading = direction == PathDirection.Up ? "Up" : "Down";

        View.Status = status;
        View.SetAnimation(
            status switch { PathStatus.ArrowLeft => $"Left_{heading}", PathStatus.ArrowRight => $"Right_{heading}", _ => "Idle" });
    }
}

public interface IMinimapPathView
{
    PathStatus Status { set; }

    void SetAnimation(string name);
}

/// <summary>A strip of tiles for each status of a path. The chevrons of a way on run towards their stop.</summary>
public sealed class CMinimapPathView : View, IMinimapPathView
{
    private const float ChevronSpeed = 64;

    [Child("sp_Path")] private Dictionary<PathStatus, Image> m_PathObject = null!;
    private Image? _chevrons;

    public PathStatus Status
    {
        set
        {
            foreach (var (status, look) in m_PathObject)
                look.SetActive(status == value);

            _chevrons = value is PathStatus.ArrowLeft or PathStatus.ArrowRight ? m_PathObject[value] : null;

            if (value == PathStatus.Unpassed)
                Object.SetAsFirstSibling();
        }
    }

    public void SetAnimation(string name) => Object.Get<Animator>()!.Play(name, 0);

    /// <summary>Called by the arrow states: whether the chevrons point to the piece's lower position.</summary>
    [TemplateMember]
    public void PointBack(bool isBack) => _chevrons?.Flip = isBack;

    protected override void OnUpdate()
    {
        if (_chevrons != null)
            _chevrons.TileShift += (_chevrons.Flip ? -ChevronSpeed : ChevronSpeed) * Time.UnscaledDelta;
    }
}
