using Engine.Graphics;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Shows the backdrop of the present phase, keeps it in step with the run, and changes it behind a sandstorm.</summary>
public sealed class RunnerBgManager : RunnerListener<RunnerBgManager>, RunnerIObserver
{
    private RunnerBgScroller[] bgScroller = [];
    private RunnerRig bgChanger = null!;
    private int currentIndex;

    public RunnerBgScroller CurrentBgScroller => bgScroller[currentIndex];

    protected override (E_Event, Action)[] Handlers =>
        [(E_Event.Start, StartScroll), (E_Event.Win, StopScroll), (E_Event.Lose, StopScroll), (E_Event.Phase, Phase)];

    public void SetGameMode(E_Mode mode)
    {
        var setup = RunnerGameManager.Instance.Setup;

        bgChanger = RunnerRig.Create("Sandstorm", Object, active: false);
        bgScroller = [.. setup.Backdrops[mode].Select(look => RunnerBgScroller.Create(look, setup.BackdropLayers, Object))];
        CurrentBgScroller.Object.SetActive(true);
    }

    public void Notify(RunnerIObservable observable)
    {
        if (observable is not RunnerCharacterController character)
            return;

        foreach (var scroller in bgScroller)
            scroller.RunSpeedMultiple = character.abilitySpeed.CurrentSpeedMultiple;
    }

    private void StartScroll() => CurrentBgScroller.isScroll = true;

    private void StopScroll() => CurrentBgScroller.isScroll = false;

    private void Phase()
    {
        if (currentIndex + 1 >= bgScroller.Length)
            return;

        // The storm hides the whole screen between its two clips, whatever its shape.
        bgChanger.Object.LocalScale = new Vector3(Canvas.Bounds.Size / Canvas.Core.Size, 1);
        bgChanger.Object.SetActive(true);
        bgChanger.Play("change", loop: false, ChangeBg);
    }

    private void ChangeBg()
    {
        Events.Publish(E_Event.PhaseChangeResource);
        CurrentBgScroller.Object.SetActive(false);
        currentIndex = Math.Min(currentIndex + 1, bgScroller.Length - 1);
        CurrentBgScroller.Object.SetActive(true);
        CurrentBgScroller.isScroll = !Events.IsOver;
        bgChanger.Show("black");
    }
}

/// <summary>One backdrop: layers that repeat, and pass at their own speeds.</summary>
public sealed class RunnerBgScroller : Component
{
    /// <summary>How far the layers reach beyond one repetition on each side: enough for the widest screen and for a shake.</summary>
    private static readonly float Overhang = Canvas.Core.Width + 16;

    /// <summary>A wide screen shows the sky larger. What hangs in it stays in sight, and its foot sinks behind the land.</summary>
    private static readonly Vector2 SkyPivot = new(0.5f, 0.75f);

    private BgInfo[] lstInfo = [];

    public bool isScroll { get; set; }

    public float RunSpeedMultiple { get; set; } = 1;

    /// <summary>Makes it hidden.</summary>
    public static RunnerBgScroller Create(string look, RunnerLayerData[] layers, SceneObject parent)
    {
        var carrier = new SceneObject(look, parent, active: false);
        var middle = RunnerGameManager.Instance.Setup.CameraHeight;

        return carrier.Add(new RunnerBgScroller { lstInfo = [.. layers.Select(Add)] });

        BgInfo Add(RunnerLayerData layer, int index)
        {
            var place = new Vector3(0, (layer.Speed > 0 ? middle : 0) + Canvas.Core.Max.Y - layer.Bottom, 0);
            var sprite = WorldSprite.Create(carrier, $"runner/back/{look}/{layer.Name}", (int)RunnerDepth.Backdrop + index, place);
            var size = sprite.Picture!.Size;

            (sprite.Pivot, sprite.IsFixedToScreen) = layer.Speed == 0 ? (SkyPivot, true) : (new Vector2(0.5f, 0), false);
            sprite.Object.LocalPosition += new Vector3(0, sprite.Pivot.Y * size.Y, 0);

            if (layer.Speed > 0)
                (sprite.TileSize, sprite.Size) = (size, size + new Vector2(2 * Overhang, 0));

            return new BgInfo(sprite, layer.Speed);
        }
    }

    protected override void OnUpdate()
    {
        var way = isScroll ? RunSpeedMultiple * Time.Delta * Canvas.Core.Width : 0;

        foreach (var (render, speed) in lstInfo)
        {
            // A squarer screen shows more above, where a layer painted for 16:9 would end.
            render.Stretch = new Vector2(render.IsFixedToScreen ? 1 : Canvas.Height / Canvas.Core.Height);
            render.Scroll = new Vector2((render.Scroll.X - speed * way) % Canvas.Core.Width, 0);
        }
    }

    /// <param name="speed">In widths a second.</param>
    private sealed record BgInfo(WorldSprite render, float speed);
}
