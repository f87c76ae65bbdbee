namespace Quillmarsh.Corvane;

/// <summary>A component of which each scene has one: found or made on first use, and dropped with its scene.</summary>
public abstract class Singletone<T> : Component
    where T : Component
{
    public static T Instance =>
        SingletonSlot<T>.Current.Find() ?? SingletonSlot<T>.Current.Create($"{typeof(T).FullName} (Singleton)", lasting: false);

    protected override void OnCreated()
    {
        var slot = SingletonSlot<T>.Current;

        if (slot.Component == null)
            slot.Component = this as T;
        else if (slot.Component != this)
            Object.Destroy();
    }
}
