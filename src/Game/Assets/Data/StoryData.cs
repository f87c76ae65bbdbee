using Engine.Assets.Pictures;

namespace Kav.Assets.Data;

/// <summary>The pages of one guide, by number.</summary>
public sealed class ContentGuideData : ThumbnailData
{
    public int GuideID;
    public Dictionary<int, Picture> GuideTextures = [];

    public Picture? TryGetGuideSprite(int key) => GuideTextures.GetValueOrDefault(key);
}

/// <summary>The pictures of one comic, by number.</summary>
public sealed class CutEventToon13Data : ThumbnailData
{
    public int ToonId;
    public Dictionary<int, Picture> ToonTextures = [];

    /// <summary>What is heard as a picture comes in, where that is not the turning of a page.</summary>
    public Dictionary<int, string> ToonSounds = [];

    /// <summary>The song that begins with a picture.</summary>
    public Dictionary<int, string> ToonSongs = [];

    public Picture? TryGetSprite(int key) => ToonTextures.GetValueOrDefault(key);
}

/// <summary>What comics are played with: the addresses of their templates, and their pace in milliseconds.</summary>
public sealed class CutEventConfig13Data
{
    public string CutPrefab = "";
    public string CutEventSystem = "";
    public Dictionary<SPEECH_BUBBLE_TYPE_13, string> SpeechPrefabs = [];
    public int DelayBetweenLetters = 50;
    public int SkippedInterval = 500;
}
