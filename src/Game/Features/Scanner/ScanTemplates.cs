/*
 * Turns a bare template name into a path below ui/scanner/, instantiates it under a parent and, in
 * the generic form, fetches one component from the new object.
 */
namespace Kav.Features.Scanner;

/// <summary>Makes the templates of the scanner's folder by their names.</summary>
internal static class ScanTemplates
{
    public static string AddressOf(string name) => $"ui/scanner/{name}";

    public static T Make<T>(string name, SceneObject parent) where T : class => Make(name, parent).Get<T>()!;

    public static SceneObject Make(string name, SceneObject parent, bool active = true)
    {
        var made = Template.Instantiate(AddressOf(name), parent, active);
        made.Name = name;
        return made;
    }
}
