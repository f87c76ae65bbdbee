namespace Quillmarsh.Corvane;

/// <summary>Ties subscriptions to their owners.</summary>
public static partial class CustomExtensions
{
    public static T AddTo<T>(this T disposable, MonoBase monoBase)
        where T : IDisposable => Hand(disposable, monoBase, nameof(monoBase));

    public static T AddTo<T>(this T disposable, NativeBase nativeBase)
        where T : IDisposable => Hand(disposable, nativeBase, nameof(nativeBase));

    private static T Hand<T>(T disposable, IBase owner, string ownerName)
        where T : IDisposable
    {
        ArgumentNullException.ThrowIfNull(disposable);
        ArgumentNullException.ThrowIfNull(owner, ownerName);
        owner.Add(disposable);

        return disposable;
    }
}
