using Engine.Assets;
using Engine.Assets.Pictures;

namespace Engine.Graphics;

/// <summary>Pictures that a sprite shows in turn.</summary>
/// <param name="Seconds">How long one pass through all frames takes.</param>
public sealed record Flipbook(IReadOnlyList<Picture> Frames, float Seconds, bool Loops = true)
{
    /// <summary>The pictures <c>prefix1</c> to <c>prefixN</c>.</summary>
    public static Flipbook Load(string prefix, int count, float seconds, bool loops = true) =>
        new([.. Enumerable.Range(1, count).Select(number => AssetStore.Current.Load<Picture>($"{prefix}{number}"))], seconds, loops);

    /// <summary>Counted from 0. A book that does not loop stays on its last frame.</summary>
    public int FrameAt(double seconds)
    {
        var frame = (long)Math.Max(seconds / Seconds * Frames.Count, 0);

        return (int)(Loops ? frame % Frames.Count : Math.Min(frame, Frames.Count - 1));
    }
}
