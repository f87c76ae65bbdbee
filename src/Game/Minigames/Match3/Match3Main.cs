namespace Kav.Minigames.Match3;

/// <summary>The root of the match-3's scene: it starts the level of the mode and zone that the player chose.</summary>
public sealed class Match3Main : Component
{
    protected override void OnCreated() =>
        Object.Add(new LevelManager { Match3GameStage = ScriptableLevelManager.NumberOf(MiniGameRound.Mode, MiniGameRound.Zone) });
}
