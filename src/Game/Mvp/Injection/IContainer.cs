namespace Ondrel;

/// <summary>Holds services by type and key. What it lacks it asks of its parent.</summary>
public interface IContainer : IDisposable
{
    /// <summary>Drops all registrations, and registers the container itself as <see cref="IContainer"/>.</summary>
    void Initialize();

    IContainer CreateSubContainer();

    /// <summary>Registers one shared instance: the given one, or else one made at the first request.</summary>
    /// <exception cref="ArgumentException">That type and key are registered already.</exception>
    IInstanceOption RegisterInstance(Type serviceType, Type declareType, object? instance, ServiceKey serviceKey = default);

    /// <summary>Registers an instance that is shared for as long as somebody else holds it.</summary>
    IReferenceOption RegisterReference(Type serviceType, Type declareType, ServiceKey serviceKey = default);

    /// <summary>Registers a service of which each request gets a new instance.</summary>
    IRegisterationOption Register(Type serviceType, Type declareType, ServiceKey serviceKey = default);

    void Unregister(Type serviceType, ServiceKey serviceKey = default);

    /// <summary>Finds a service; null if nothing is registered under exactly that type and key.</summary>
    object? Resolve(Type type, ServiceKey serviceKey = default);

    /// <summary>Marks the set-up as finished. Nothing is refused because of it.</summary>
    void Sealed();
}

/// <summary>The operations of a container with type arguments. <c>TDeclare</c> is the class that is made for a service.</summary>
public static class ContainerExtensions
{
    extension(IContainer container)
    {
        public IInstanceOption RegisterInstance<TService, TDeclare>(ServiceKey serviceKey = default) where TDeclare : TService =>
            container.RegisterInstance(typeof(TService), typeof(TDeclare), null, serviceKey);

        public IInstanceOption RegisterInstance<TService, TDeclare>(TDeclare instance, ServiceKey serviceKey = default)
            where TDeclare : TService => container.RegisterInstance(typeof(TService), typeof(TDeclare), instance, serviceKey);

        public IInstanceOption RegisterInstance<TService>(ServiceKey serviceKey = default) =>
            container.RegisterInstance<TService, TService>(serviceKey);

        public IInstanceOption RegisterInstance<TService>(TService instance, ServiceKey serviceKey = default) =>
            container.RegisterInstance<TService, TService>(instance, serviceKey);

        public IReferenceOption RegisterReference<TService, TDeclare>(ServiceKey serviceKey = default) where TDeclare : TService =>
            container.RegisterReference(typeof(TService), typeof(TDeclare), serviceKey);

        public IReferenceOption RegisterReference<TService>(ServiceKey serviceKey = default) =>
            container.RegisterReference<TService, TService>(serviceKey);

        public IRegisterationOption Register<TService, TDeclare>(ServiceKey serviceKey = default) where TDeclare : TService =>
            container.Register(typeof(TService), typeof(TDeclare), serviceKey);

        public IRegisterationOption Register<TService>(ServiceKey serviceKey = default) =>
            container.Register<TService, TService>(serviceKey);

        public void Unregister<TService>(ServiceKey serviceKey = default) => container.Unregister(typeof(TService), serviceKey);

        public T? Resolve<T>(ServiceKey serviceKey = default) => container.Resolve(typeof(T), serviceKey) is { } found ? (T)found : default;
    }
}

/// <summary>What can be added to any registration.</summary>
public interface IRegisterationOption
{
    /// <summary>Values for the injection method of each instance that is made.</summary>
    IRegisterationOption WithParams(params object?[] customParams);
}

/// <summary>What can be added to the registration of a shared instance.</summary>
public interface IInstanceOption : IRegisterationOption
{
    /// <summary>Lets the instance outlive its registration.</summary>
    IInstanceOption DoNotDispose();
}

/// <summary>What can be added to the registration of a weakly held instance.</summary>
public interface IReferenceOption : IRegisterationOption
{
    /// <inheritdoc cref="IInstanceOption.DoNotDispose"/>
    IReferenceOption DoNotDispose();
}
