namespace Ondrel;

/// <summary>The library's container. An instance is injected from the container that was asked, even if a parent makes it.</summary>
public sealed class DefaultContainer(DefaultContainer? parent = null) : IContainer
{
    private readonly Dictionary<Type, DefaultFactory> resolveFactories = [];

    public bool IsSealed { get; private set; } = true;

    public void Initialize()
    {
        resolveFactories.Values.ToList().ForEach(factory => factory.Initialize());
        IsSealed = false;
        this.RegisterInstance<IContainer>(this).DoNotDispose();
    }

    public IContainer CreateSubContainer() => new DefaultContainer(this);

    public IInstanceOption RegisterInstance(Type serviceType, Type declareType, object? instance, ServiceKey serviceKey = default) =>
        Add(serviceType, serviceKey, new InstanceResolver(declareType, instance));

    public IReferenceOption RegisterReference(Type serviceType, Type declareType, ServiceKey serviceKey = default) =>
        Add(serviceType, serviceKey, new ReferenceResolver(declareType));

    public IRegisterationOption Register(Type serviceType, Type declareType, ServiceKey serviceKey = default) =>
        Add(serviceType, serviceKey, new DefaultResolver(declareType));

    public void Unregister(Type serviceType, ServiceKey serviceKey = default) =>
        resolveFactories.GetValueOrDefault(serviceType)?.Remove(serviceKey);

    public object? Resolve(Type type, ServiceKey serviceKey = default) => Resolve(type, serviceKey, requester: this);

    public void Sealed() => IsSealed = true;

    /// <summary>Disposes the shared instances. Sub-containers live on.</summary>
    public void Dispose()
    {
        resolveFactories.Values.ToList().ForEach(factory => factory.Dispose());
        Sealed();
    }

    private object? Resolve(Type type, ServiceKey key, IContainer requester) =>
        resolveFactories.GetValueOrDefault(type)?.Resolve(key, requester) ?? parent?.Resolve(type, key, requester);

    private T Add<T>(Type serviceType, ServiceKey key, T resolver) where T : Resolver
    {
        resolveFactories.TryAdd(serviceType, new DefaultFactory(serviceType));
        resolveFactories[serviceType].Add(key, resolver);
        return resolver;
    }
}

/// <summary>All registrations of one service type in one container.</summary>
public interface IResolveFactory : IDisposable
{
    Type ServiceType { get; }

    /// <summary>Drops all registrations.</summary>
    void Initialize();

    object? Resolve(ServiceKey serviceKey, IContainer container);
}

/// <inheritdoc/>
internal sealed class DefaultFactory(Type serviceType) : IResolveFactory
{
    private readonly Dictionary<ServiceKey, Resolver> resolvers = [];

    public Type ServiceType => serviceType;

    public void Initialize() => resolvers.Keys.ToList().ForEach(Remove);

    public object? Resolve(ServiceKey serviceKey, IContainer container) => resolvers.GetValueOrDefault(serviceKey)?.Resolve(container);

    public void Add(ServiceKey key, Resolver resolver)
    {
        if (!resolvers.TryAdd(key, resolver))
            throw new ArgumentException($"{serviceType.Name} is registered already under the key {key}.", nameof(key));
    }

    public void Remove(ServiceKey key)
    {
        if (resolvers.Remove(key, out var resolver))
            resolver.Dispose();
    }

    public void Dispose() => Initialize();
}
