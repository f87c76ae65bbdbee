using Engine.Hosting;

namespace Tour;

/// <summary>What the running game shows, for a reader and for the watchdog.</summary>
internal static class ScreenState
{
    /// <summary>The controls that can be touched and the texts that can be read.</summary>
    public static string Describe()
    {
        var controls = SceneManager.Current.FindAll<IClickHandler>().Cast<Component>()
            .Where(control => Sight.IsVisible(control.Object) && Sight.OpenPoint(control.Object) is not null);
        var labels = SceneManager.Current.FindAll<Label>().Where(label => label.HasContent && Sight.IsVisible(label.Object));

        return $"""
              scene: {SceneManager.Current.Active}
              controls: {string.Join(' ', controls.Select(control => control.Name))}
              texts: {string.Join(' ', labels.Select(Quote))}
            """;

        static string Quote(Label label) => $"{label.Name}=\"{label.PlainText}\"{(label.Overflows ? "(too long)" : "")}";
    }

    /// <summary>Changes when an object comes, goes or moves, or a text or gauge changes; idle clips do not count.</summary>
    public static int Fingerprint()
    {
        var hash = new HashCode();

        foreach (var component in SceneManager.Current.FindAll<Component>())
            hash.Add((component, component.Object.LocalPosition, (component as Label)?.Text, (component as Image)?.Amount));

        return hash.ToHashCode();
    }
}
