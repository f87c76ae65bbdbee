using Kav.DevTools.Minigames;

namespace Kav.DevTools.Samples;

internal sealed class Match3Sample() : ScreenSample("panel_match3", () => MiniGameEntry.Named("match3").StartAlone(mode: 1, zone: 0));
