using System.Collections.Concurrent;
using System.Reflection;

namespace Ondrel;

/// <summary>Fills the members of an object that carry <see cref="InjectAttribute"/>: first its fields, then its one method.</summary>
public static class DependencyInjector
{
    // A class may rightly come up again by way of a shared instance, so only the depth tells an endless circle.
    private const int DeepestChain = 64;

    private static readonly InstanceFieldInjector FieldInjector = new();
    private static readonly InstanceMethodInjector MethodInjector = new();
    private static readonly List<Type> Chain = [];

    /// <exception cref="InvalidOperationException">Services that are made anew for each request need each other.</exception>
    public static T Inject<T>(IContainer container, T instance, params object?[]? customParams) where T : class
    {
        if (Chain.Count >= DeepestChain)
            throw new InvalidOperationException($"These services need each other without end: {CircleTo(instance.GetType())}.");

        Chain.Add(instance.GetType());

        try
        {
            FieldInjector.Inject(container, instance);
            MethodInjector.Inject(container, instance, customParams ?? []);
            return instance;
        }
        finally
        {
            Chain.RemoveAt(Chain.Count - 1);
        }
    }

    internal static ServiceKey KeyOf(ICustomAttributeProvider member) =>
        new(member.GetCustomAttributes(typeof(InjectAttribute), inherit: false) is [InjectAttribute mark] ? mark.Key : null);

    internal static void ReportMissing(MemberInfo needer, Type service, ServiceKey key) =>
        Log.Error($"{needer.DeclaringType!.Name}.{needer.Name} needs a {service.Name} (key {key}), and there is none.");

    private static string CircleTo(Type type) =>
        string.Join(" -> ", Chain.Skip(Chain.LastIndexOf(type)).Append(type).Select(link => link.Name));
}

/// <summary>Fills the marked non-public fields of a class and its bases. One that may not be null and gets nothing is logged.</summary>
internal sealed class InstanceFieldInjector
{
    private const BindingFlags OwnAndHidden = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly ConcurrentDictionary<Type, (FieldInfo Field, ServiceKey Key, bool IsRequired)[]> _fields = [];

    /// <summary>Sets the fields that ask for a service, and answers whether there were any.</summary>
    public bool Inject(IContainer container, object instance)
    {
        var fields = _fields.GetOrAdd(instance.GetType(), static type => [.. FieldsOf(type)]);

        foreach (var (field, key, isRequired) in fields)
        {
            var service = container.Resolve(field.FieldType, key);

            if (service is null && isRequired)
                DependencyInjector.ReportMissing(field, field.FieldType, key);

            field.SetValue(instance, service);
        }

        return fields.Length > 0;
    }

    private static IEnumerable<(FieldInfo, ServiceKey, bool)> FieldsOf(Type? type) => type is null || type == typeof(Component)
        ? []
        : type.GetFields(OwnAndHidden).Where(field => field.IsDefined(typeof(InjectAttribute)))
            .Select(field => (field, DependencyInjector.KeyOf(field), IsRequired(field)))
            .Concat(FieldsOf(type.BaseType));

    private static bool IsRequired(FieldInfo field) => new NullabilityInfoContext().Create(field).WriteState == NullabilityState.NotNull;
}

/// <summary>Calls the first marked method that an object's own class declares.</summary>
internal sealed class InstanceMethodInjector
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly ConcurrentDictionary<Type, (MethodInfo? Method, (ParameterInfo Info, ServiceKey Key)[] Parameters)> _methods = [];

    /// <summary>Each parameter gets the first custom value that fits, else a service, else its default. False without a method.</summary>
    public bool Inject(IContainer container, object instance, object?[] customParams)
    {
        var (method, parameters) = _methods.GetOrAdd(instance.GetType(), Find);

        if (method is null)
            return false;

        var arguments = Array.ConvertAll(parameters, parameter =>
            Array.Find(customParams, value => !IsEmpty(value) && parameter.Info.ParameterType.IsInstanceOfType(value))
            ?? (container.Resolve(parameter.Info.ParameterType, parameter.Key) is var service && !IsEmpty(service) ? service : null)
            ?? DefaultOf(parameter.Info, parameter.Key));

        method.Invoke(instance, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return true;
    }

    private static object? DefaultOf(ParameterInfo parameter, ServiceKey key)
    {
        if (parameter.HasDefaultValue)
            return parameter.DefaultValue;

        if (!parameter.ParameterType.IsValueType && new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.NotNull)
            DependencyInjector.ReportMissing(parameter.Member, parameter.ParameterType, key);

        return null;
    }

    private static bool IsEmpty(object? value) => value.IsNullOrDefault();

    private static (MethodInfo?, (ParameterInfo, ServiceKey)[]) Find(Type type)
    {
        var method = Array.Find(type.GetMethods(Own), method => method.IsDefined(typeof(InjectAttribute)));

        return (method, Array.ConvertAll(method?.GetParameters() ?? [], parameter => (parameter, DependencyInjector.KeyOf(parameter))));
    }
}
