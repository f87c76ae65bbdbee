using Engine.Assets;
using Kav.Battle.Scene;
using Kav.Sound;

namespace Kav.Battle.Units.Events;

/// <summary>Gathers a model's three event files into one list for each clip, once.</summary>
public sealed partial class AnimationEventManager
{
    private readonly Dictionary<string, Dictionary<string, AnimationClipInfo>> m_AnimationInfo = [];

    public static AnimationEventManager Current => GameLoop.Current.Service<AnimationEventManager>();

    /// <summary>A model's clips by name.</summary>
    public Dictionary<string, AnimationClipInfo> GetAnimationClipInfo(CharacterAddress model)
    {
        if (m_AnimationInfo.TryGetValue(model.label, out var known))
            return known;

        var events = new[] { model.eventVfxKey, model.eventAfxKey, model.eventHitKey }.SelectMany(LoadAssetEventData)
            .OrderBy(each => each.Time).ThenBy(each => each.Func, StringComparer.Ordinal).ToList();

        foreach (var sound in events.Select(each => each.Param).OfType<AudioEventInfo>())
            sound.Load();

        return m_AnimationInfo[model.label] =
            events.GroupBy(each => each.Clip).ToDictionary(clip => clip.Key, clip => new AnimationClipInfo(clip.Key, [.. clip]));
    }

    private static IReadOnlyList<EventInfo> LoadAssetEventData(string address)
    {
        if (AssetStore.Current.TryLoad<EventFile>(address) is { } file)
            return file.Events;

        Log.Warning($"Resouces {address} not exists..");
        return [];
    }
}
