using System.Runtime;
using Engine.Hosting;
using Quillmarsh.Corvane;

namespace Kav;

/// <summary>Puts the idle cores to work while the window opens, on what the title and the rooms are about to need.</summary>
internal static class HeadStart
{
    /// <param name="folder">Keeps the list of what the last start had to compile. Without the list, or room for it, nothing fails.</param>
    public static void Begin(string folder)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");

        // It opens the catalogue and wakes the readers. Whatever fails here fails again where the game can tell of it.
        _ = Task.Run(() => PropertyFile.Application);
        CodeWarmer.Begin(typeof(PropertyFile).Assembly);
    }
}
