using Engine.Animation;
using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>
/// Plays clips on a model by name, without an animator. It moves in battle steps, so its events fall alike at any frame rate.
/// </summary>
public sealed class AnimClipPlayer : Component
{
    private const float LastMoment = 0.001f;

    /// <summary>Hears of each step: the clip's name, and the times before and after.</summary>
    public Action<string, float, float>? onAnimationUpdateCallback;

    private readonly Dictionary<string, Motion> clipDic = [];
    private SceneObject target = null!;
    private Motion? curClip;
    private AnimClipWrapMode curWrapMode;
    private Action<AnimClipPlayer>? curEndCallback;
    private float passedTime;

    public bool isPlaying { get; private set; }

    public void Init(SceneObject model, IEnumerable<Motion> clipList)
    {
        target = model;
        clipList.ForAll(clip => clipDic.Add(clip.Name, clip));
    }

    public bool HasAnim(string animName) => clipDic.ContainsKey(animName);

    public float GetAnimLength(string? animName = null) => ClipOf(animName).Length;

    public void Play(string animName, AnimClipWrapMode wrapMode = AnimClipWrapMode.Once, Action<AnimClipPlayer>? onEndCallback = null)
    {
        if (clipDic.TryGetValue(animName, out var clip))
            (curClip, curWrapMode, curEndCallback, passedTime, isPlaying) = (clip, wrapMode, onEndCallback, 0, true);
        else
            Log.Error($"No clip name={animName}");
    }

    public void Resume() => isPlaying = true;

    public void Stop() => isPlaying = false;

    public void SetModelAtSpecificFrame(string? animName, float frameInSecond)
    {
        CLogger.LogWarning("[{0}] setModelAt anim:{1} frame:{2}", Name, animName ?? curClip?.Name, frameInSecond);
        Pose(ClipOf(animName), frameInSecond);
        Stop();
    }

    public void StopAtFirstFrame(string? animName = null) => SetModelAtSpecificFrame(animName, 0);

    public void StopAtEndFrame(string? animName = null) => SetModelAtSpecificFrame(animName, GetAnimLength(animName) - LastMoment);

    protected override void OnStep()
    {
        if (!isPlaying || curClip is not { } clip)
            return;

        Advance(clip, passedTime, passedTime + Time.Delta);

        // The listener may have begun another clip, which has set the time back.
        if (passedTime <= clip.Length)
            return;

        if (curWrapMode == AnimClipWrapMode.Loop)
        {
            Advance(clip, 0, passedTime - clip.Length);
            return;
        }

        Stop();
        curEndCallback?.Invoke(this);
    }

    private void Advance(Motion clip, float from, float to)
    {
        Pose(clip, passedTime = to);
        onAnimationUpdateCallback?.Invoke(clip.Name, from, to);
    }

    private void Pose(Motion clip, float time)
    {
        if (clip is Clip figureClip)
            target.InChildren<Figure>()?.Show(figureClip, time);
        else
            clip.Apply(target, time);
    }

    private Motion ClipOf(string? name) =>
        name is not null ? clipDic[name] : curClip ?? throw new InvalidOperationException("No clip has been played yet.");
}

/// <summary>What a clip does at its end: all but <see cref="Loop"/> stop.</summary>
public enum AnimClipWrapMode
{
    None,
    Once,
    Loop,
}
