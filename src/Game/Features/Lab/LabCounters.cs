using Kav.Ui.Hud;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Features.Lab;

/// <summary>What the HUD counts above each tab of the lab: the things that are spent there.</summary>
public static class LabCounters
{
    public static IReadOnlyList<HUD_RESOURCE_TYPE> Heroes { get; } = [DNAs, Minerals, Fuels];

    public static IReadOnlyList<HUD_RESOURCE_TYPE> HeroGear { get; } = [SliceFileDisk, Minerals, Fuels];

    public static IReadOnlyList<HUD_RESOURCE_TYPE> Personas { get; } = [PersonaPieces, Minerals, Fuels];

    public static IReadOnlyList<HUD_RESOURCE_TYPE> PersonaGear { get; } =
        [Essence_Red, Essence_Blue, Essence_Yellow, Essence_Green, Essence_Purple];

    public static IReadOnlyList<HUD_RESOURCE_TYPE> Skills { get; } = [SkillBooks, Minerals, Fuels];
}
