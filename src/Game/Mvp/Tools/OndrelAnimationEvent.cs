namespace Ondrel;

/// <summary>The events of one animation clip.</summary>
public sealed class OndrelAnimationEventGroup
{
    public string clipPath = "";
    public float length;
    public OndrelAnimationEvent[] ondrelAnimationEvents = [];
}

/// <summary>One call that a clip makes at a time, with its parameters.</summary>
public sealed partial class OndrelAnimationEvent
{
    public string functionName = "";
    public float time;
    public string stringParameter = "";
    public float floatParameter;
    public int intParameter;
    public string pathParameter = "";

    public int FunctionNameHash { get; private set; }

    public string clipName { get; private set; } = "";
}
