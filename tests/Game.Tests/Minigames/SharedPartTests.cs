using Engine.Animation;
using Kav.Minigames;
using Kav.Minigames.Behaviour;

namespace Game.Tests.Minigames;

public sealed class SharedPartTests
{
    [Theory]
    [InlineData("100 200 400", "hit_1 hit_2 hit_3")]
    [InlineData("99", "")]
    [InlineData("250", "")]
    [InlineData("250 400", "hit_3")]
    public void The_hud_lights_medals_one_at_a_time(string scores, string lit)
    {
        using var game = new HeadlessGame();
        var hud = OpenHud();

        hud.SetTargetScore(100, 200, 400);

        foreach (var score in scores.Split(' '))
            hud.SetCurrentScore(int.Parse(score));

        Assert.Equal(lit, string.Join(' ', WickGauge.MedalFlags.Where(hud.Object.Get<Animator>()!.GetBool)));
        hud.AddScore(1000);
        Assert.Equal(400, hud.currentScore);
    }

    [Fact]
    public void The_clock_stands_in_a_pause_and_ends_once_with_half_a_second_left()
    {
        using var game = new HeadlessGame();
        var (hud, ends) = (OpenHud(), 0);

        hud.OnTimerEnd.Subscribe(_ => ends++);
        hud.SetTimer(90);
        hud.StartTimer();
        Time.Scale = 0;
        game.Pilot.Run(5);
        game.Pilot.WaitFor("\"01:30\"", seconds: 0);

        Time.Scale = 1;
        game.Pilot.Run(89.4f);
        Assert.Equal(0, ends);

        game.Pilot.Run(0.2f);
        Assert.Equal(1, ends);

        game.Pilot.Run(2);
        Assert.Equal((1, 90), (ends, hud.GetCurrentIncreaseTime()));
    }

    [Theory]
    [InlineData(true, "", NodeState.FAILURE, 0)]
    [InlineData(true, "FRS", NodeState.RUNNING, 2)]
    [InlineData(true, "FF", NodeState.FAILURE, 2)]
    [InlineData(false, "", NodeState.SUCCESS, 0)]
    [InlineData(false, "RS", NodeState.RUNNING, 2)]
    [InlineData(false, "RFS", NodeState.FAILURE, 2)]
    public void A_tree_asks_its_children_as_far_as_it_must(bool isSelector, string answers, NodeState result, int asked)
    {
        Node[] leaves = [.. answers.Select(answer => new Leaf((NodeState)"RSF".IndexOf(answer)))];
        Node root = isSelector ? new Selector(leaves) : new Kav.Minigames.Behaviour.Sequence(leaves);

        Assert.Equal((result, asked), (root.Evaluate(), root.GetData("asked", 0)));
    }

    [Fact]
    public void A_pad_button_answers_its_keys_the_mouse_and_a_touch_but_not_a_touch_on_its_neighbour()
    {
        using var game = new HeadlessGame();

        TemplateLibrary.Current.Define("pad", """
            <trs at="fill">
              <btn_Jump at="bl" size="200"><PadButton Keys="Up Space" Anywhere="Primary"/></btn_Jump>
              <btn_Slide at="br" size="200"><PadButton Keys="Down" Anywhere="Secondary"/></btn_Slide>
            </trs>
            """);

        var pads = MiniGameRound.AddScreen("pad", new SceneObject("Game")).AllInChildren<PadButton>();

        Assert.Equal("pressed/up", After(input => input.SetKey(Key.Space, true)));
        Assert.Equal(ControlState.Pressed, pads[0].Object.Get<Button>()!.State);
        Assert.Equal("pressed/up", After(input => input.SetKey(Key.Up, true)));
        Assert.Equal("held/up", After(input => input.SetKey(Key.Up, false)));
        Assert.Equal("released/up", After(input => input.SetKey(Key.Space, false)));
        Assert.Equal("pressed/up", After(input => input.SetButton(PointerButton.Primary, true)));
        Assert.Equal("released/up", After(input => input.SetButton(PointerButton.Primary, false)));
        game.Pilot.MoveTo(game.Pilot.Reach("btn_Slide"));
        Assert.Equal("up/pressed", After(input => input.SetButton(PointerButton.Primary, true)));
        Assert.Equal("up/released", After(_ => pads[1].Object.Get<Button>()!.Interactable = false));

        string After(Action<InputState> act)
        {
            act(InputState.Current);
            game.Pilot.Frames();
            return string.Join(
                '/', pads.Select(pad => pad.WasPressed ? "pressed" : pad.IsHeld ? "held" : pad.WasReleased ? "released" : "up"));
        }
    }

    private static MiniGameHudNew OpenHud()
    {
        MiniGameSoundBase.Instance.Sounds.Effects["snd_minigame_ui_star"] = new SoundCue { Clip = "ui.star.1" };
        return MiniGameRound.AddScreen(MiniGameHudNew.Address, new SceneObject("Game")).Get<MiniGameHudNew>()!;
    }

    private sealed class Leaf(NodeState answer) : Node
    {
        public override NodeState Evaluate()
        {
            Root.SetData("asked", GetData("asked", 0) + 1);
            return answer;
        }
    }
}
