namespace Kav.Features.Lobby;

/// <summary>What lies behind a card of the lobby. Found by type; a card without a door says that its room is not open yet.</summary>
public interface ILobbyDoor
{
    ContentType Content { get; }

    /// <summary>The line below the card's name.</summary>
    string Note => "";

    /// <summary>What Dwindle says when the card comes to the middle; without words of its own, the card's usual line.</summary>
    string? Remark => null;

    /// <summary>Whether the door opens a panel in the lobby's scene: the cards then make way, and a return can ask for it at once.</summary>
    bool IsPanel => false;

    /// <param name="wish">What the player came to the lobby for; null if they tapped the card.</param>
    Task Enter(Data_PanelLobbyNew? wish);
}

/// <summary>All doors that there are.</summary>
public sealed class LobbyDoors
{
    private readonly List<ILobbyDoor> _doors = TypeFinder.Make<ILobbyDoor>(typeof(LobbyDoors).Assembly);

    public static LobbyDoors Current => GameLoop.Current.Service<LobbyDoors>();

    public ILobbyDoor? Find(ContentType content) => _doors.FindLast(door => door.Content == content);

    /// <summary>Adds a door, in the place of any other door of its content.</summary>
    public void Add(ILobbyDoor door) => _doors.Add(door);
}
