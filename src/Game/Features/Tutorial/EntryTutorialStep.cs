namespace Kav.Features.Tutorial;

/// <summary>How far a newcomer has been led.</summary>
public enum EntryTutorialStep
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
