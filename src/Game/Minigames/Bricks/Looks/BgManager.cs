using Engine.Graphics;

namespace Kav.Minigames.Bricks;

/// <summary>
/// The tower and all that lies behind the bricks: a sky for each mode, a room for each zone, and the watcher of the last.
/// </summary>
public sealed class BgManager(GameField game) : Component
{
    /// <summary>The line pulses once a brick has come down to this row.</summary>
    private const int AlarmingRow = 9;

    private BgHandler _bgHandler = null!;
    private WorldSprite? _watcher;
    private WorldSprite? _line;
    private WorldSprite? _flash;
    private Moment _entered;
    private Moment _flashed;

    public void SetupMissionBackground(int stageCode)
    {
        var (set, stage) = Math.DivRem(stageCode, 100);

        _entered = Moment.Now;
        _bgHandler.SetBackgroundImage(set);
        _bgHandler.PlayBackground(stage);

        if (stage >= MissionData.FinalStage)
            _watcher = _bgHandler.AddToEclipse("bricks/watcher");

        var town = Add("bricks/town", Depth.Town, new Vector2(0, 300 - 45 * stage));
        var room = Add($"bricks/room_{stage}", Depth.Room);

        (town.Pivot, town.IsFixedToScreen) = (new Vector2(0.5f, 1), true);
        _flash = Add(Theme.PlainPicture, Depth.Room);
        (_flash.Size, _flash.Color, _flash.Additive) = (room.Picture!.Size, Theme.Current.Color("gold/0"), 1);

        if (game.Mission.Mission == MissionKind.Rain)
            _line = Add("bricks/tideline", Depth.Room, new Vector2(0, game.Spawn.LineY * game.Values.PixelsPerUnit));

        Add("bricks/tower", Depth.Tower);
    }

    public void FlashRoom() => _flashed = Moment.Now;

    // The sky is hung from the right edge, so that its eclipse stands beside the tower in every shape of window.
    protected override void OnCreated()
    {
        var edge = new Vector3(Canvas.Core.Max.X / game.Values.PixelsPerUnit, 0, 0);

        _bgHandler = new SceneObject("Sky", Object) { LocalPosition = edge }.Add(new BgHandler());
    }

    protected override void OnLateUpdate()
    {
        _watcher?.Alpha = _entered.Rise(EnterState.IntroSeconds, Ease.InQuad);
        _flash?.Alpha = 0.3f * _flashed.Fall(0.4f, Ease.InQuad);

        if (_line == null)
            return;

        var alarm = game.Spawn.LowestRow >= AlarmingRow ? (1 + Moment.Wave(0.5f)) / 2 : 0;

        (_line.Alpha, _line.Stretch) = (0.6f + 0.4f * alarm, new Vector2(1, 1 + 0.6f * alarm));
    }

    private WorldSprite Add(string address, int order, Vector2 onCanvas = default) =>
        WorldSprite.Create(Object, address, order, new Vector3(onCanvas / game.Values.PixelsPerUnit, 0));
}
