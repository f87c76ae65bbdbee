namespace Kav.Minigames.Match3;

/// <summary>Where a round of the match-3 stands.</summary>
public enum GameState
{
    Map,
    PrepareGame,
    RegenLevel,
    Tutorial,
    Pause,
    Playing,
    PreFailed,
    GameOver,
    ChangeSubLevel,
    PreWinAnimations,
    Win,
    WaitForPopup,
    WaitAfterClose,
    BlockedGame,
    BombFailed,
}

/// <summary>What runs out in a level.</summary>
public enum LIMIT
{
    MOVES,
    TIME,
}

/// <summary>The kinds of piece. <see cref="NONE"/> is the plain one.</summary>
public enum ItemsTypes
{
    NONE,

    /// <summary>The pilot light, which takes a whole colour.</summary>
    MULTICOLOR,

    /// <summary>The moth, which flies to other squares.</summary>
    MARMALADE,

    /// <summary>The lamp, which clears three squares by three.</summary>
    PACKAGE,
    VERTICAL_STRIPED,
    HORIZONTAL_STRIPED,

    /// <summary>A parcel, which leaves only at the end of its column.</summary>
    INGREDIENT,

    /// <summary>Coal: it has no colour, and breaks beside a match.</summary>
    SPIRAL,

    /// <summary>A clock that ends the round unless it is matched in time.</summary>
    TimeBomb,
}

/// <summary>What a square is, or one of the layers on it.</summary>
public enum SquareTypes
{
    /// <summary>A hole in the grid.</summary>
    NONE,
    EmptySquare,

    /// <summary>Jam under a piece.</summary>
    SugarSquare,

    /// <summary>Tape that holds a piece, and takes a hit in its place.</summary>
    WireBlock,

    /// <summary>A crate.</summary>
    SolidBlock,

    /// <summary>Gloam, which swallows a piece after each turn in which none was hit.</summary>
    ThrivingBlock,

    /// <summary>Honey under a piece. Matches and blasts that start on it spread it.</summary>
    JellyBlock,

    /// <summary>A square that starts with coal.</summary>
    SpiralBlock,

    /// <summary>A pillar, which nothing breaks.</summary>
    UndestrBlock,

    /// <summary>Part of a thing that lies buried under several squares.</summary>
    BigBlock,

    /// <summary>The upper left part of a buried thing, by which it is counted.</summary>
    Marshmello,

    /// <summary>A drain that nothing breaks, and out of which gloam grows.</summary>
    ChocoSpread,
}

/// <summary>What a spawner mixes into the new pieces of its columns.</summary>
public enum Spawners
{
    None,
    SpiralBlock,
    TimeBomb,
    Ingredient,
    HORIZONTAL_STRIPED,
    VERTICAL_STRIPED,
    MARMALADE,
    MULTICOLOR,
}

/// <summary>How a goal is met.</summary>
public enum CollectingTypes
{
    Destroy,
    ReachBottom,
    Spread,
    Clear,
}

/// <summary>Whether a goal's count is written down, or is whatever the boards hold.</summary>
public enum SetCount
{
    Manually,
    FromLevel,
}
