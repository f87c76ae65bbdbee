namespace Engine.Ui;

/// <summary>Who bends the look of a rectangle; each has its own say, and all apply together.</summary>
internal enum PoseSource
{
    Clips,
    Animator,
    Control,
    Look,
}

public sealed partial class UiRect
{
    private UiPose[]? _poses;

    /// <summary>What clips, animator states and control states add to the look right now; layout knows nothing of it.</summary>
    public UiPose Pose { get; private set; } = UiPose.Rest;

    internal void SetPose(PoseSource source, UiPose pose)
    {
        if (_poses is null && pose == UiPose.Rest)
            return;

        _poses ??= [UiPose.Rest, UiPose.Rest, UiPose.Rest, UiPose.Rest];
        _poses[(int)source] = pose;
        Pose = _poses[0] * _poses[1] * _poses[2] * _poses[3];
    }
}
