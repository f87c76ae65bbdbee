namespace Kav.Battle.Scene;

/// <summary>Whoever teaches a newcomer in a battle. There no blow misses, persona skills come back sooner, and nothing is graded.</summary>
public interface IBattleLesson
{
    /// <summary>The field and the battle's screen are ready.</summary>
    void OnInGameInit();

    /// <param name="proceedNext">False if the lesson leads on from here, and there is no result to show.</param>
    void OnInGameEnded_Win(out bool proceedNext);

    /// <summary>Sends a line about the battle's comics to the action log.</summary>
    void Report(string what, string action = "0", string detail = "0");
}
