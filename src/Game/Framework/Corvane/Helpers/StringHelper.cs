using System.Buffers;

namespace Quillmarsh.Corvane;

/// <summary>Checks of what a player has typed.</summary>
public static partial class StringHelper
{
    private static readonly SearchValues<char> Special = SearchValues.Create("{}/?.,;:|*~`!^-_+<>@#$%&\\='\"");

    /// <summary>A switch for callers to agree by; the checks here never ask it.</summary>
    public static bool IgnoreEmojiTest { get; set; }
}
