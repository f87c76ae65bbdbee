namespace Quillmarsh.Corvane;

/// <summary>
/// A component of which each run has one: found or made on first use, kept across scenes, and gone for good once destroyed.
/// </summary>
public abstract class CMonoSingleton<T> : MonoBase
    where T : Component
{
    /// <summary>
    /// The one instance, made at its first use. Null once the program is quitting: what runs that late asks <see cref="Exists"/> first.
    /// </summary>
    public static T Instance
    {
        get
        {
            var slot = SingletonSlot<T>.Current;

            if (slot.HasEnded)
            {
                Log.Warning($"[Singleton] Instance '{typeof(T).FullName}' already destroyed. Returning null.");
                return null!;
            }

            if (slot.Component is { } known)
                return known;

            var instance = slot.Find() ?? slot.Create($"{typeof(T).Name}(Singleton)", lasting: true);
            instance.Object.KeepAcrossScenes();

            return instance;
        }
    }

    public static bool Exists => SingletonSlot<T>.Current is { HasEnded: false, Component: not null };

    protected override void OnApplicationQuit() => SingletonSlot<T>.Current.End();

    protected override void OnDestroyed() => SingletonSlot<T>.Current.End();
}
