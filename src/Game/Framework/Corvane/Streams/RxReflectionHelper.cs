using System.Reflection;
using System.Text.Json.Nodes;

namespace Quillmarsh.Corvane;

/// <summary>Finds the properties of a type that hold a reactive value, for code that fills or watches a model without knowing it.</summary>
public static class RxReflectionHelper
{
    private const BindingFlags OwnPublic = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    private static MethodInfo? _asUnitObservable;

    public static MethodInfo GetAsUnitObservableMethodInfo() =>
        _asUnitObservable ??= typeof(R3.ObservableExtensions).GetMethod(nameof(R3.ObservableExtensions.AsUnitObservable))!;

    /// <summary>Both flags must match: readable and not writable gives the read-only properties alone.</summary>
    public static RxProperty[] GetRxProperties(
        Type type, bool canRead = true, bool canWrite = true, BindingFlags bindingFlags = OwnPublic) =>
    [
        .. type.GetProperties(bindingFlags).Where(property => property.CanRead == canRead && property.CanWrite == canWrite)
            .Select(RxProperty.Create).OfType<RxProperty>(),
    ];

    /// <summary>One such property. Its value is the holder, and its Rx value is what the holder holds.</summary>
    public sealed class RxProperty
    {
        private static readonly Type[] Holders = [typeof(Value<>), typeof(Amount<>), typeof(ReactiveProperty<>)];

        private RxProperty(PropertyInfo propertyInfo) => PropertyInfo = propertyInfo;

        public Type ArgumentType => PropertyInfo.PropertyType.GenericTypeArguments[0];

        public PropertyInfo PropertyInfo { get; }

        public PropertyInfo ValuePropertyInfo => field ??= PropertyInfo.PropertyType.GetProperty(nameof(ReactiveProperty<>.Value))!;

        public string Name => PropertyInfo.Name;

        /// <summary>
        /// Makes a handle for a stream's property. Null for one of any other type, read-only holders and further subclasses included.
        /// </summary>
        public static RxProperty? Create(PropertyInfo propertyInfo) =>
            propertyInfo.PropertyType is { IsGenericType: true } type && Holders.Contains(type.GetGenericTypeDefinition())
                ? new(propertyInfo)
                : null;

        /// <summary>A new holder of the default value.</summary>
        public object CreateInstance() => PropertyInfo.PropertyType.GetConstructor([ArgumentType])!.Invoke([null]);

        public object? GetValue(object obj) => PropertyInfo.GetValue(obj);

        public void SetValue(object obj, object? value) => PropertyInfo.SetValue(obj, value);

        public object? GetRxValue(object obj) => ValuePropertyInfo.GetValue(HolderOf(obj));

        public void SetRxValue(object obj, object? value) => ValuePropertyInfo.SetValue(HolderOf(obj), value);

        public void SetRxValue(object obj, JsonNode? jsonNode) => SetRxValue(obj, JsonHelper.MapChild(jsonNode, ArgumentType, Name));

        /// <summary>One signal for each change after subscribing.</summary>
        public Observable<Unit> AsUnitObservable(object obj) =>
            ((Observable<Unit>)GetAsUnitObservableMethodInfo().MakeGenericMethod(ArgumentType).Invoke(null, [HolderOf(obj)])!).Skip(1);

        private object HolderOf(object obj) => GetValue(obj) ?? throw new InvalidOperationException($"{Name} has no holder yet.");
    }
}
