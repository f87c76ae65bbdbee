namespace Engine.Loop;

/// <summary>Where in a frame a module of the engine can do its work, in the order in which they come.</summary>
public enum FramePhase
{
    Input,
    UiEvents,

    /// <summary>In each fixed step, after the components' fixed steps and the waits.</summary>
    FixedPhysics,

    /// <summary>In each fixed step, when all has moved.</summary>
    FixedEnd,

    /// <summary>In each battle step, after the components' steps and the waits.</summary>
    StepAnimation,

    /// <summary>In each battle step, before the components' late steps.</summary>
    StepPhysics,

    /// <summary>After the components' updates, awaited work and tweens.</summary>
    FramePhysics,

    Animation,

    /// <summary>After the components' late updates.</summary>
    Layout,
    EndOfFrame,

    /// <summary>After destruction: the frame is final, and draw lists can be made of it.</summary>
    Draw,
}
