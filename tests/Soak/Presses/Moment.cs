namespace Soak.Presses;

/// <summary>A place in the game, and what has been pressed since the player came there.</summary>
internal sealed record Moment(string Entrance, List<Press> Way)
{
    public Moment After(Press press) => new(Entrance, [.. Way, press]);

    public override string ToString() => string.Join(" > ", Way.Select(press => $"{press}").Prepend(Entrance));
}
