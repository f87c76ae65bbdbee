namespace Kav.Sound;

/// <summary>The layer states of the music. A song without further layers is only softer in <see cref="Quiet"/>.</summary>
public static class MusicState
{
    /// <summary>The whole piece, as it plays in a fight or a room.</summary>
    public const int Whole = 0;

    /// <summary>Its second layer in front, for a comic, a pause and the end of a fight.</summary>
    public const int Quiet = 1;

    /// <summary>The whole piece and the layers that join it for a boss.</summary>
    public const int Full = 2;

    public const int Off = 3;
}
