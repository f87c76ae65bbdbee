/*
 * Stands one hero's model in an arena and drives its AnimClipPlayer from a small panel. Open
 * builds the model, the ground, the camera and the panel, then hands the model to Take, which
 * makes it an actor, lists its clips, binds the buttons and starts the idle clip. Playing and
 * posing at a time use the name in the text field, while the other stop buttons use _played, the
 * clip that Play started last. These actions pass through With, which turns away a missing clip
 * and writes the state line.
 */
using Engine.Graphics;
using Kav.Battle.Units;
using Kav.Battle.Units.Events;
using Kav.Battle.Units.Looks;
using Kav.DevTools.Gallery;
using Kav.Framework.Components;

namespace Kav.DevTools.TestScenes;

/// <summary>Plays and poses the clips of one hero by name, with the effects and sounds of their events.</summary>
public sealed class TestingAnimClipPlayer : Component
{
    private const string Address = "ui/dev/TestingAnimClipPlayer";
    private const float Facing = 140;

    private static readonly Vector3 Spot = new(0, 0, 20);

    [Child("inputtxt_Clip")] private InputField animName = null!;
    [Child("tgl_IsLoop")] private Toggle isLoop = null!;
    [Child("inputtxt_Seconds")] private InputField sampleFrame = null!;
    private Button btn_Play = null!;
    private Button btn_Stop = null!;
    private Button btn_StopAtFirst = null!;
    private Button btn_StopAtEnd = null!;
    private Button btn_StopAtSpec = null!;
    private SceneObject stm_Clip = null!;
    private Label txt_State = null!;

    private AnimClipPlayer acp = null!;
    private string? _played;

    /// <param name="hero">The key of the hero's model.</param>
    public static void Open(string hero)
    {
        var target = CharacterModel.Build(EntityType.Hero, hero);

        (target.Position, target.Yaw) = (Spot, Facing);
        Arena.Create("arena/bell_square", new Vector2(20, 50));
        SampleFight.AddCamera(Spot + new Vector3(0, 3.5f, -8), Spot + Vector3.UnitY * 1.2f);
        Template.Instantiate<TestingAnimClipPlayer>(Address, Canvas.Create("ClipTest").Object).Take(target);
    }

    private void Take(SceneObject target)
    {
        acp = CharacterModel.MakeActor(target);
        target.SetActive(true);

        // Distinct gives each clip name a single row. A row's button only copies the name into the
        // text field and plays nothing.
        var clips = target.Get<UnitLook>()!.Figure.Model!.Clips.Values.Select(clip => clip.Name).Distinct();

        Template.Repeat(stm_Clip, clips, (row, clip) =>
        {
            var button = row.InChildren<Button>(includeInactive: true)!;
            (button.Label!.Text, button.Action) = (clip, () => animName.Text = clip);
        });

        btn_Play.Action = () => With(animName.Text, Play);
        btn_Stop.Action = () => With(_played, _ => acp.Stop(), "stopped");
        btn_StopAtFirst.Action = () => With(_played, acp.StopAtFirstFrame, "at its start");
        btn_StopAtEnd.Action = () => With(_played, acp.StopAtEndFrame, "at its end");
        btn_StopAtSpec.Action = StopAtSpec;
        animName.Text = "idle";
        btn_Play.Click();
    }

    private void Play(string clip)
    {
        // Logs when each event of the clip is due before playing it; a clip without event
        // information logs nothing.
        foreach (var due in acp.Object.Get<CharacterEvent>()!.GetAnimationClipInfo(clip)?.eventInfo ?? [])
            Log.Info($"{clip} {due.Time:0.00} {EventFile.LabelOf(due.Func)}");

        // _played changes only here, after With has found the clip, so the stop buttons never get
        // a name that the actor lacked.
        acp.Play(_played = clip, isLoop.IsOn ? AnimClipWrapMode.Loop : AnimClipWrapMode.Once, _ =>
        {
            Log.Warning("ENDED");
            txt_State.Text = $"{clip} has ended";
        });
    }

    private void StopAtSpec()
    {
        // TryParse accepts NaN and infinity, so IsFinite turns those away; unusable text leaves
        // pose and state line alone. Posing does not change _played, so the stop buttons still
        // refer to the clip last played.
        if (float.TryParse(sampleFrame.Text, out var seconds) && float.IsFinite(seconds))
            With(animName.Text, clip => acp.SetModelAtSpecificFrame(clip, seconds), $"at {seconds} s");
    }

    /// <summary>
    /// Runs act only for a clip that the actor has. The clip is null when a stop button is used
    /// before anything was played, and then only the message appears.
    /// </summary>
    private void With(string? clip, Action<string> act, string outcome = "playing")
    {
        if (clip is null || !acp.HasAnim(clip))
        {
            txt_State.Text = $"There is no clip '{clip}'";
            return;
        }

        act(clip);
        txt_State.Text = $"{clip} ({acp.GetAnimLength(clip):0.00} s) {outcome}";
    }
}
