using Engine.Hosting;

namespace Soak.Presses;

/// <summary>The game at one moment. Whoever makes it twice finds the same, down to the pixels.</summary>
internal sealed class Visit : IDisposable
{
    /// <summary>A notice is gone by then, so that the same press brings it again.</summary>
    private const float SecondsToSettle = 4;

    private const float SecondsBetweenQuestions = 0.5f;
    private const float LongestOpening = 60;
    private const float LongestScene = 10;

    /// <summary>Seconds between the looks after a press. The first pause outlasts the give that every pressed button has.</summary>
    private static readonly float[] Pauses = [0.2f, 0.4f, 0.6f, 0.8f];

    /// <summary>Where the pointer rests, outside the picture, so that nothing lights up below it.</summary>
    private static readonly Vector2 Aside = Canvas.Core.Max * 2;

    private readonly GameLoop _loop = new(new ManualTime());
    private readonly Pilot _pilot;

    public Visit(Moment moment)
    {
        _pilot = new Pilot(_loop);
        _pilot.AfterFrame = RepeatChance;
        RepeatChance();

        var opening = Entrance.All.Find(entrance => entrance.Name == moment.Entrance)!.Enter();

        _pilot.MoveTo(Aside);
        RunUntil(() => opening.IsCompleted, LongestOpening);
        Settle();

        foreach (var press in moment.Way)
        {
            Do(press);
            Settle();
        }
    }

    /// <summary>Presses, or with nothing to press only waits, and answers what there was to notice in the next two seconds.</summary>
    public string Watch(Press? press)
    {
        var witness = new Witness();

        // Every press throws a spark, whatever else it does.
        UiManager.Instance.TouchEffectVisible(false);
        _pilot.AfterFrame += witness.Listen;
        Do(press);

        foreach (var pause in Pauses)
        {
            _pilot.Run(pause);
            witness.Look();
        }

        _pilot.AfterFrame -= witness.Listen;
        return witness.Impression;
    }

    /// <summary>Waits until there is something to press again.</summary>
    public void Settle()
    {
        _pilot.Run(SecondsToSettle);
        RunUntil(IsPlayersTurn, LongestScene);

        static bool IsPlayersTurn() => !InputLock.Current.IsLocked && CSceneModel.Current.Switching.IsCompleted
            && Press.All().Exists(static press => press.Stroke is null);
    }

    public void Dispose() => _loop.Dispose();

    // Taps draw their pitch from the same dice as sparks and twinkles, which must fall alike with and without one.
    private static void RepeatChance() => Dice.Effects.Reseed(Time.Frame);

    // Some samples wait for the player, and some screens take no presses at all.
    private void RunUntil(Func<bool> condition, float longest)
    {
        for (var waited = 0f; waited < longest && !condition(); waited += SecondsBetweenQuestions)
            _pilot.Run(SecondsBetweenQuestions);
    }

    private void Do(Press? press)
    {
        if (press?.Stroke is { } key)
            _pilot.Strike(key);
        else if (press != null)
            _pilot.TapAt(press.Spot);
        else
            _pilot.Frames(2);

        _pilot.MoveTo(Aside);
    }
}
