namespace Kav.Assets;

/// <summary>
/// An owner of asset handles that releases them together. Any scene object or component can own one through <c>AddTo</c>, too.
/// </summary>
public interface IAsyncOperationHandleContainer
{
    void Add(IDisposable handle);

    void ReleaseAll();
}
