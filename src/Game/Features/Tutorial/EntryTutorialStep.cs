namespace Kav.Features.Tutorial;

/// <summary>How far a newcomer has been led through the first three stages.</summary>
public enum EntryTutorialStep
{
    NONE,

    /// <summary>The opening comic, and the first battle until its boss appears.</summary>
    STEP_2,

    /// <summary>The first boss has appeared.</summary>
    STEP_3,

    /// <summary>The aiming lesson has begun.</summary>
    STEP_4,

    /// <summary>On the map after the first battle.</summary>
    STEP_5,

    /// <summary>In the second battle.</summary>
    STEP_6,

    /// <summary>On the map after the second battle.</summary>
    STEP_7,

    /// <summary>Entering the third battle.</summary>
    STEP_8,

    /// <summary>The tactics lesson is running.</summary>
    STEP_9,

    /// <summary>The rest of the third battle.</summary>
    STEP_10,

    /// <summary>In the lobby, after the third battle or the skip.</summary>
    STEP_11,

    /// <summary>On the way from the lobby to the map.</summary>
    STEP_12,
    STEP_13,
    STEP_14,
    STEP_15,
}

/// <summary>Whether the scanner is being taught: <see cref="STEP_2"/> lasts from the lobby's card to the last comic.</summary>
public enum ScannerTutorialStep
{
    NONE,
    STEP_2,
    STEP_3,
    STEP_4,
    STEP_5,
    STEP_6,
    STEP_7,
    STEP_8,
    STEP_9,
    STEP_10,
    STEP_11,
    STEP_12,
    STEP_13,
    STEP_14,
    STEP_15,
}
