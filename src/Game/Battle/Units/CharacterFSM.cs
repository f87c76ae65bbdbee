using Kav.Battle.Scene;

namespace Kav.Battle.Units;

/// <summary>A mind that only idles, for a model that stands in a battle without fighting.</summary>
public sealed class CharacterFSM : CustomTimedBehaviour;
