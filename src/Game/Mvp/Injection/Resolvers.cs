namespace Ondrel;

/// <summary>One registration: the class to make for a service, and how long an instance of it serves.</summary>
internal abstract class Resolver(Type type) : IInstanceOption, IReferenceOption, IDisposable
{
    private object?[] customParams = [];
    private bool doNotDisposeValue;

    public Type Type => type;

    public abstract object Resolve(IContainer container);

    public abstract void Dispose();

    public IRegisterationOption WithParams(params object?[] customParams)
    {
        this.customParams = customParams;
        return this;
    }

    IInstanceOption IInstanceOption.DoNotDispose() => KeepAlive();

    IReferenceOption IReferenceOption.DoNotDispose() => KeepAlive();

    protected object Make() => Activator.CreateInstance(type, nonPublic: true)!;

    protected object Inject(object instance, IContainer container) => DependencyInjector.Inject(container, instance, customParams);

    protected void Release(object? instance)
    {
        if (!doNotDisposeValue)
            (instance as IDisposable)?.Dispose();
    }

    private Resolver KeepAlive()
    {
        doNotDisposeValue = true;
        return this;
    }
}

/// <summary>Makes a new instance for each request, which then belongs to whoever asked.</summary>
internal sealed class DefaultResolver(Type type) : Resolver(type)
{
    public override object Resolve(IContainer container) => Inject(Make(), container);

    public override void Dispose()
    {
    }
}

/// <summary>Shares one instance. It is stored before it is injected, so shared services may need each other.</summary>
internal sealed class InstanceResolver(Type type, object? instance) : Resolver(type)
{
    public override object Resolve(IContainer container) => instance ?? Inject(instance = Make(), container);

    public override void Dispose() => Release(instance);
}

/// <summary>Shares one instance until it has been collected, and then makes another.</summary>
internal sealed class ReferenceResolver(Type type) : Resolver(type)
{
    private readonly WeakReference reference = new(null);

    public override object Resolve(IContainer container) => reference.Target ?? Inject(reference.Target = Make(), container);

    public override void Dispose() => Release(reference.Target);
}
