using Engine.Animation;

namespace Kav.Features.Scanner.Reels;

/// <summary>
/// Pictures of which a cell of the window shows one at a time, by name. Each is made when it is first shown: fifteen cells with all that
/// they could show would hold the scanner's door shut for longer than all the rest of the machine.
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
