namespace Kav.Minigames.Match3;

// Switches for developers. A player's build has no keys in its debug settings.
public sealed partial class LevelManager
{
    private void ReadDeveloperKeys()
    {
        if (IsOver)
            return;

        if ((WasPressed(DebugSettings.Win) ? MiniGameRound.Gold : MiniGameRound.TakeForcedMedal()) is { } medal)
        {
            Hud.SetCurrentScore(Score = levelData.ScoreFor(medal));
            (_isScoreFinal, gameStatus) = (true, GameState.PreWinAnimations);
        }
        else if (WasPressed(DebugSettings.Regen))
        {
            NoMatches();
        }
        else if (DebugSettings.enableHotkeys && TakesInput)
        {
            if (WasPressed(DebugSettings.Lose))
                levelData.limit = 1;
            else if (WasPressed(DebugSettings.SubSwitch))
                gameStatus = GameState.ChangeSubLevel;
            else if (WasPressed(DebugSettings.Restart))
                RestartLevel();
        }

        static bool WasPressed(Key? key) => key is { } given && InputState.Current.WasPressed(given);
    }

    /// <summary>Turns the piece under the pointer into the next kind.</summary>
    private void MouseDownRight(Vector2 pos)
    {
        if (DebugSettings.enableHotkeys && TakesInput && !InputHandler.IsOverUi && SquareAt(pos) is { Item: { } item } square)
        {
            var next = item is itemTimeBomb ? ItemsTypes.NONE : item.currentType + 1;

            field.SetType(square, next, next == ItemsTypes.INGREDIENT ? 0 : item.color);
        }
    }
}
