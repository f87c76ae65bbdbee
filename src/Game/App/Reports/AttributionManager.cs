namespace Kav.App;

/// <summary>The milestones that a publisher may want to count. They go to the loop's sink, and the game itself provides none.</summary>
public static class AttributionManager
{
    public static void Event_Login() => SendEvent("af_login");

    public static void Event_CompleteRegistration() => SendEvent("af_complete_registration");

    public static void Event_TutorialCompletion() => SendEvent("af_tutorial_completion");

    public static void Evene_StageFirstCleard(string stage_name) => SendEvent($"af_stage_first_cleard_{stage_name.Replace('-', '_')}");

    private static void SendEvent(string eventName)
    {
        if (Const.BuildType == BuildType.Live)
            GameLoop.Current.Find<IEventSink>()?.Send(eventName);
    }
}

/// <summary>An outside service that counts events.</summary>
public interface IEventSink
{
    void Send(string eventName);
}
