namespace Quillmarsh.Corvane;

/// <summary>
/// A component that is placed in a scene and then kept across scenes. Destroying any component of the type ends it for the run,
/// so a scene that can load twice must not carry one: it calls <see cref="Place"/> instead.
/// </summary>
public abstract class Singleton<T> : Component
    where T : Component
{
    /// <summary>The one that has been placed. Null before that, and after one was destroyed.</summary>
    public static T Instance => IsDestroy ? null! : SingletonSlot<T>.Current.Find()!;

    public static bool Exists => !IsDestroy && SingletonSlot<T>.Current.Component != null;

    public static bool IsDestroy => SingletonSlot<T>.Current.HasEnded;

    /// <summary>Puts one among the objects that outlast scenes, unless there is one already.</summary>
    public static T Place() => IsDestroy ? null! : Instance ?? SingletonSlot<T>.Current.Create(typeof(T).Name, lasting: true);

    /// <summary>An override must call this.</summary>
    protected override void OnCreated()
    {
        if (Instance is { } instance)
            instance.Object.KeepAcrossScenes();
    }

    protected override void OnDestroyed() => SingletonSlot<T>.Current.End();
}
