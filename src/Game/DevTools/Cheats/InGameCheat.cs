using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Kav.DevTools.Cheats;

/// <summary>Makes the console a battle debugger: while it is open the game crawls, and a click on the ground selects a unit.</summary>
public sealed partial class InGameCheat : Component
{
    private const float SlowMotion = 0.01f;
    private const float PickRadius = 1;
    private const float MarkerWidth = 0.16f;
    private const float SelectionRadius = 1.4f;
    private const int LongestLog = 10;

    private readonly List<CharacterEntity> selectedTargetList = [];
    private readonly List<string> consoleLogList = [];

    [Child("touch_Blocker")] private TouchArea blocker = null!;
    [Child("txt_Log")] private Label consoleText = null!;
    private Label txt_Selected = null!;
    private SceneObject trs_Log = null!;

    private SceneObject floorThingy = null!;
    private SceneObject selectedThingy = null!;
    private CheatPanel cheatPanel = null!;
    private float beforeTimeScale;
    private bool isCheatActive;
    private CharacterEntity? _named;

    /// <summary>The point of the ground that was touched last.</summary>
    public Vector3 worldPos { get; set; }

    /// <summary>The selection outlasts the console's closing, but not its unit's leaving the field.</summary>
    public CharacterEntity? Selected => selectedTargetList is [var unit] && Battle.EntityList.Contains(unit) ? unit : null;

    private static BattleManager Battle => BattleManager.Instance;

    public static Vector3? GetWorldPosFromScreenPos(Vector2 screenPos) => Camera.Main?.CanvasToGround(screenPos);

    /// <summary>Runs a line, and answers whether it was valid. If not, the console says what is wanted.</summary>
    public bool OnConsoleEntered(string fullCommand)
    {
        if (fullCommand.Length == 0)
            return false;

        try
        {
            var line = CheatLine.Parse(fullCommand);
            Run(Battle != null ? line : throw line.Wants("a running battle"));
            return true;
        }
        catch (CheatRefusedException refusal)
        {
            PrintConsole(refusal.Message);
            return false;
        }
    }

    public void PrintConsole(string str)
    {
        consoleLogList.Insert(0, str);

        if (consoleLogList.Count > LongestLog)
            consoleLogList.RemoveAt(LongestLog);

        consoleText.Text = string.Join('\n', consoleLogList);
        trs_Log.SetActive(true);
    }

    protected override void OnStarted()
    {
        (floorThingy, selectedThingy) = (MakeRing("Touched", PickRadius, "ghost"), MakeRing("Selected", SelectionRadius, "gold"));
        consoleText.ReadsRuns = false;
        cheatPanel = Object.Get<CheatPanel>()!;
        OnAddCommands();
        cheatPanel.onConsoleEnteredDelegate = OnConsoleEntered;
        cheatPanel.onConsoleVisibleDelegate = OnConsoleVisible;
        blocker.Pressed.Merge(blocker.Dragged).Subscribe(touch => worldPos = GetWorldPosFromScreenPos(touch.Position) ?? worldPos)
            .AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (Battle == null)
            return;

        // From the first blow on, so that the overlay also explains what happened before it was opened.
        if (!Battle.TracesUnits)
            Battle.TracesUnits = true;

        if (isCheatActive)
            FollowTouch();
    }

    // The next scene must not crawl.
    protected override void OnDestroyed()
    {
        if (isCheatActive && Time.Scale == SlowMotion)
            Time.Scale = 1;
    }

    private void OnAddCommands()
    {
        foreach (var (command, arguments) in CheatLine.Hints)
            cheatPanel.commandAndDescDic.Add($"{command}", $"{command} {arguments}");

        foreach (var command in CheatLine.Commands)
            cheatPanel.commandAndDescDic.TryAdd($"{command}", $"{command}");
    }

    private void OnConsoleVisible(bool isVisible)
    {
        if (isVisible == isCheatActive)
            return;

        isCheatActive = isVisible;
        blocker.Object.SetActive(isVisible);
        floorThingy.SetActive(isVisible);
        selectedThingy.SetActive(false);

        if (isVisible)
            (beforeTimeScale, Time.Scale) = (Time.Scale, SlowMotion);
        else if (Time.Scale == SlowMotion)
            Time.Scale = beforeTimeScale;
    }

    private void FollowTouch()
    {
        // The battle sets its own speed when it starts and when it ends; that is the one to return to.
        if (Time.Scale != SlowMotion)
            (beforeTimeScale, Time.Scale) = (Time.Scale, SlowMotion);

        floorThingy.Position = worldPos;
        selectedTargetList.QueryCircle(worldPos, PickRadius).FilterOnlyNearest(worldPos);

        var unit = Selected;
        selectedThingy.SetActive(unit != null);
        selectedThingy.Position = unit?.Position ?? worldPos;

        if (unit != _named)
            (_named, txt_Selected.Text) = (unit, unit == null ? "Nobody selected" : $"{unit.Name}  id {unit.baseTableID}");
    }

    private static SceneObject MakeRing(string name, float radius, string colour)
    {
        var ring = new SceneObject(name, active: false);

        ring.Add(new GroundShape
        {
            Kind = GroundShapeKind.Ring, Radius = radius, InnerRadius = radius - MarkerWidth, Color = Theme.Current.Color(colour),
        });

        return ring;
    }
}
