using Engine.Animation;
using Engine.Graphics;

namespace Kav.Framework.Sequences;

/// <summary>A component that a clip can give its time to.</summary>
public interface ITimeControl
{
    void OnControlTimeStart();

    /// <param name="time">In seconds.</param>
    void SetTime(double time);

    void OnControlTimeStop();
}

/// <summary>One thing that a clip does during one playback.</summary>
public abstract class ControlNode
{
    /// <param name="time">The clip's own seconds, or null outside its span.</param>
    public virtual void SetTime(float? time)
    {
    }

    /// <summary>The playback is over.</summary>
    public virtual void Release()
    {
    }
}

/// <summary>Turns an object about its own axes, moves it along the new ones and sets its scale: once, when the node is made.</summary>
public sealed class TransformControlNode : ControlNode
{
    public TransformControlNode(SceneObject target, Vector3 offsetLocation, Vector3 offsetRotation, Vector3 offsetScale)
    {
        target.TurnBy(offsetRotation);
        target.Position += Vector3.Transform(offsetLocation, target.Rotation);
        target.LocalScale = offsetScale;
    }
}

/// <summary>Passes the time on to other nodes, in their order.</summary>
internal sealed class MixerNode : ControlNode
{
    public List<ControlNode> Inputs { get; } = [];

    public override void SetTime(float? time)
    {
        foreach (var input in Inputs)
            input.SetTime(time);
    }

    public override void Release()
    {
        for (var index = Inputs.Count - 1; index >= 0; index--)
            Inputs[index].Release();
    }
}

/// <summary>Owns the object that a clip has made from its template.</summary>
internal sealed class TemplateNode(SceneObject instance) : ControlNode
{
    public override void Release() => instance.Destroy();
}

/// <summary>Shows an object when the span begins, and hides it before and after.</summary>
internal sealed class ActivationNode(SceneObject target, PostPlaybackState after) : ControlNode
{
    private readonly bool _wasActive = target.ActiveSelf;
    private bool? _isInside;

    public override void SetTime(float? time)
    {
        if (_isInside != time.HasValue)
            target.SetActive(time.HasValue);

        _isInside = time.HasValue;
    }

    public override void Release() => target.SetActive(after == PostPlaybackState.Revert ? _wasActive : after == PostPlaybackState.Active);
}

/// <summary>Holds a nested sequence at the clip's time.</summary>
internal sealed class DirectorNode(Sequence director) : ControlNode
{
    public override void SetTime(float? time)
    {
        if (time is { } seconds && director.IsActiveAndEnabled)
            director.HoldAt(seconds);
    }

    public override void Release()
    {
        if (director != null)
            director.Resume();
    }
}

/// <summary>Holds an effect at the clip's time.</summary>
internal sealed class ParticleNode(Effect effect, int seed) : ControlNode
{
    public override void SetTime(float? time)
    {
        if (time is { } seconds)
            (effect.Paused, effect.Seed, effect.Age) = (true, seed, seconds);
    }

    public override void Release() => effect.Paused = false;
}

/// <summary>Tells a component when the span begins and ends, and the time between.</summary>
internal sealed class TimeControlNode(ITimeControl control) : ControlNode
{
    private bool _isStarted;

    public override void SetTime(float? time)
    {
        if (time is not { } seconds || !Alive.Is(control))
        {
            Release();
            return;
        }

        if (!_isStarted)
            control.OnControlTimeStart();

        _isStarted = true;
        control.SetTime(seconds);
    }

    public override void Release()
    {
        if (_isStarted && Alive.Is(control))
            control.OnControlTimeStop();

        _isStarted = false;
    }
}
