/*
 * Names the symbol ids, mode numbers and step counts that the scanner code shares. The ids carry
 * an order as well: free scans take 1 to 99 as resources that stay and pay, and treat higher ones
 * as special. The built-in strips use the same ids, partly as plain numbers, so both must change
 * together.
 */
namespace Kav.ScanRules;

/// <summary>The scanner's shared words: its states, its timings and the symbols with a role of their own.</summary>
public static partial class CScanConstans
{
    /// <summary>
    /// Also the default of a bonus cell's symbol, so a new or cleared cell counts as empty.
    /// </summary>
    public const int ICON_EMPTY = 0;
    public const int ICON_SOULBOXES_ID = 6;
    public const int ICON_JACKPOT_ID = 22;
    public const int ICON_BRIDGE_ID = 99;
    /// <summary>
    /// Bonus strips add their multiplier to this id, which gives 102, 103, 105 and 110, so those
    /// numbers are taken too.
    /// </summary>
    public const int ICON_WILD_ID = 100;
    public const int ICON_SCATTER_ID = 200;

    public const int MODE_TYPE_NORMAL = 0;
    public const int MODE_TYPE_BONUS = 1;
    public const int MODE_TYPE_BOTH = 2;

    /// <summary>Duration of the hop with which a reel starts, in seconds. The timings below count fixed steps.</summary>
    public const float START_TIME = 0.2f;

    public const int SCAN_START = 0;
    public const int SCAN_LINE_START = 32;
    public const int SCAN_DROP_BEFORE = 60;
    public const int SCAN_LINE_DISAPPEAR = 25;
    public const int SCAN_SCATTER_APPEAR_EFFECT = 120;
    public const int SCAN_ICON_NEXTOPEN_GAP = 4;
    public const int SCAN_ANIMATION_CIRCLE_1 = 6;
    public const int SCAN_ANIMATION_CIRCLE_2 = 14;
    public const int SCAN_ANIMATION_BRIDGE = 15;
    public const int SCAN_ANIMATION_LINE = 20;
    public const int SCAN_ANIMATION_BONUSWILD = 106;
    public const int SCAN_HOLE_PULL_GAP = 3;
    public const int SCAN_DELAY_EFFECT = 100;
    public const int SCAN_BIG_ICON_APPEAR = 40;
    public const int SCAN_HIT_ICON_MOVE = 32;
    public const int SCAN_JACKPOT_EFFECT = 600;
    public const int SCAN_SOULBOXES_DELAY_PRECURSOR = 1500;
    public const int SCAN_SCATTER_PRECURSOR = 1500;
    public const int SCAN_PRECURSOR = 540;
    public const int SCAN_ANIMATION_ICON = 1000;
    public const int SCAN_LINE_DRAW_GAP = 100;

    public enum GAMETYPE { NORMAL, BONUS }

    public enum GAMESTATUS { IDLE, SPIN, RESULT, EFFECT, APPLY, BONUS }

    public enum ReelAnimationStatus { IDLE, START, SPIN, DELAY, STOP, BOUNCE }

    public enum ScanStatus { IDLE, SPIN, EFFECT }

    public enum ScanEffectType { APPEAR, HIT, IN, OUT, OFF, TOTAL }

    public enum ScannerStatus { LOCK, UNOPEN, OPEN }
}
