using Engine.Animation;

namespace Kav.Features.Scanner.Reels;

/// <summary>
/// The pictures that a cell of the window can show, by name. Each is made when the cell first shows it, since making all of them for
/// fifteen cells would take longer than making the rest of the scanner.
/// </summary>
internal sealed class CellPictures(string template, SceneObject cell)
{
    private readonly Dictionary<string, Animator?> _made = [];

    public Dictionary<string, Animator?>.ValueCollection Made => _made.Values;

    /// <summary>Null if the template has none of that name.</summary>
    public Animator? Show(string name)
    {
        if (!_made.TryGetValue(name, out var picture))
            picture = _made[name] = Template.InstantiateChild(ScanTemplates.AddressOf(template), name, cell)?.Get<Animator>();

        picture?.Object.SetActive(true);
        return picture;
    }
}
