using Kav.Features.Scanner.Effects;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner.Reels;

/// <summary>The hop with which a turning reel would start. The scanner's own reels stand still.</summary>
public sealed class CScanReelAnimation
{
    public ReelAnimationStatus reelStatus;

    private const float HopHeight = 0.5f * ScanFlight.Unit;
    private const int StepMilliseconds = 17;

    public CScanReelInfo? reelInfo { get; private set; }

    public int slotIndex { get; private set; }

    public bool QuickStop { get; private set; }

    /// <summary>Takes hold of a reel. While one is still moving, it asks for a quick stop instead and answers false.</summary>
    public bool SPIN(SceneObject reel, int index)
    {
        if (CLogger.IsHeard)
            CLogger.Log($"Spin Click = {reel.Name}");

        if (QuickStop = reelStatus != ReelAnimationStatus.IDLE)
            return false;

        (reelInfo, slotIndex) = (reel.GetOrAdd<CScanReelInfo>(), index);
        return true;
    }

    public async Task ReelStart()
    {
        var reel = reelInfo ?? throw new InvalidOperationException($"There is no reel before {nameof(SPIN)}.");
        var (rest, steps) = (reel.Object.LocalPosition.Y, (int)MathF.Round(START_TIME / Time.FixedSeconds));

        for (var step = 1; step <= steps; step++)
        {
            reel.Object.LocalPosition = reel.Object.LocalPosition with { Y = rest + HopHeight * float.SinPi((float)step / steps) };
            await reel.Delay(StepMilliseconds, Clock.Scaled);
        }
    }
}

/// <summary>How far a turning reel has come.</summary>
public sealed partial class CScanReelInfo : Component
{
    public int[] playlines = [];
    public int[] payout = [];
    public bool Spin_On;
    public ReelAnimationStatus reelStatus;
    public Vector3 CurrentPos;
    public float beforeIndex;

    public Value<bool> QuickStop { get; } = new(false);

    public Value<float> CurrentTimer { get; } = new(0);
}
