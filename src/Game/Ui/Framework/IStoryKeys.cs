namespace Kav.Ui.Framework;

/// <summary>
/// Part of a comic or lesson, a window between them, or an open list of choices: it answers Space, Enter and Escape before any screen does.
/// </summary>
public interface IStoryKeys
{
    /// <summary>Answers whether it has used the key. If not, the next one behind it is asked, and then the screens.</summary>
    bool TryUse(Key key);
}
